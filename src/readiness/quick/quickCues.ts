/*
 * Pairs what is heard during the minute with the moments at which it begins, either from
 * recordings or from the device's speech. Captions draw on the same list of lines as the speech,
 * so both have the same words.
 */
import { appStrings } from "@/core/texts/appStrings";
import { completionBowl } from "@/readiness/guidance/completionBowl";
import type { GuidanceCues } from "@/readiness/guidance/exerciseGuidance";
import {
  QUICK_MOOD_PLANS,
  QUICK_READINESS_DURATION_MS,
  quickGuidanceThresholds,
  quickLineIndex,
  type QuickMood,
} from "./quickMoodPlans";

const { lines, ending } = appStrings.mentalExercises.quick;

const linesOf = (mood: QuickMood, hasIntention: boolean) => [
  ...lines[mood],
  hasIntention ? ending.intention : ending.general,
];

/**
 * The ending is the list's last entry, which is where the index points once the ending begins.
 * Before the first line the index is -1, which finds nothing and gives null.
 */
export function quickCaption(mood: QuickMood, elapsedMs: number, hasIntention: boolean): string | null {
  return linesOf(mood, hasIntention)[quickLineIndex(mood, elapsedMs)] ?? null;
}

/** The downloaded voice, its ending and the bowl. */
export function recordedQuickCues(
  mood: QuickMood,
  hasIntention: boolean,
  voice: string,
  close: string,
): GuidanceCues {
  return {
    sources: [voice, close, completionBowl.source],
    thresholds: quickGuidanceThresholds(mood, hasIntention),
  };
}

/** Without a content server: the device says each line at its time. */
export function spokenQuickCues(mood: QuickMood, hasIntention: boolean): GuidanceCues {
  // Drops the recorded voice's start at 0, since each line brings its own time. For anxious, eight
  // line times plus ending and bowl make ten thresholds for ten sources, in the same order.
  const [, ...closing] = quickGuidanceThresholds(mood, hasIntention);
  return {
    sources: [...linesOf(mood, hasIntention).map((speak) => ({ speak })), completionBowl.source],
    thresholds: [
      ...QUICK_MOOD_PLANS[mood].linesAtMs.map((at) => at / QUICK_READINESS_DURATION_MS),
      ...closing,
    ],
  };
}
