/*
 * Holds the timetable of each mood's minute and the pure functions that read it. Given a mood and
 * the elapsed time, they tell how large and visible the ring is, how many inhales have begun and
 * which line is due. Nothing here keeps time or state, so the same inputs give the same answer
 * after a pause. Sound cues get their times as shares of the minute, the rest in milliseconds.
 */
import { clamp } from "@/core/clamp";
import type { RemoteMediaKey } from "@/core/media/remoteMediaCatalog";
import { easeBreath } from "@/readiness/visual/visualFocusCurves";

/**
 * The plans' times are absolute, so changing this would shift the shares but not stretch the
 * plans.
 */
export const QUICK_READINESS_DURATION_MS = 60_000;
export const QUICK_MOODS = ["anxious", "scattered", "lowEnergy"] as const;
/** The level at which the ring has shrunk nearly to a point. */
export const QUICK_RING_POINT = -0.485;
/** The ring follows the spoken word a little late. */
export const QUICK_RING_DELAY_MS = 150;
export const QUICK_ENDING_MEDIA = {
  general: "quickEndingGeneral",
  intention: "quickEndingIntention",
} as const;

export type QuickMood = (typeof QUICK_MOODS)[number];

type Span = readonly [start: number, end: number];
/** A level of 0 is the ring at rest, 1 a full breath. */
type RingMove = readonly [start: number, end: number, from: number, to: number];

/** All times are counted from the start of the minute. */
export interface QuickMoodPlan {
  film: RemoteMediaKey;
  voice: RemoteMediaKey;
  endingAtMs: number;
  bowlAtMs: { general: number; intention: number };
  /**
   * Moves stand in order of time, and each begins at the level where the one before ended;
   * otherwise the ring would jump. The fades enclose them.
   */
  ring: { fadeIn: Span; fadeOut: Span; moves: readonly RingMove[] };
  /**
   * One time for each of the mood's text lines, rising. The ending is not among them.
   */
  linesAtMs: readonly number[];
}

export const QUICK_MOOD_PLANS: Record<QuickMood, QuickMoodPlan> = {
  anxious: {
    film: "quickFilmAnxious",
    voice: "quickVoiceAnxious",
    endingAtMs: 51_200,
    bowlAtMs: { general: 55_400, intention: 57_000 },
    ring: {
      fadeIn: [16_400, 17_400],
      fadeOut: [43_100, 44_100],
      moves: [
        [20_500, 24_500, 0, 1],
        [25_150, 31_150, 1, 0],
        [32_200, 34_100, 0, 0.8],
        [34_650, 35_400, 0.8, 1],
        [37_050, 43_050, 1, 0],
      ],
    },
    linesAtMs: [1500, 6300, 11_900, 16_600, 24_500, 31_400, 35_500, 43_500],
  },
  scattered: {
    film: "quickFilmScattered",
    voice: "quickVoiceScattered",
    endingAtMs: 51_300,
    bowlAtMs: { general: 55_700, intention: 57_000 },
    ring: {
      fadeIn: [27_000, 27_800],
      fadeOut: [45_700, 46_600],
      moves: [
        [31_950, 35_950, 0, 1],
        [36_560, 40_200, 1, QUICK_RING_POINT],
      ],
    },
    linesAtMs: [1500, 7300, 13_600, 18_000, 23_400, 27_000, 36_000, 40_700, 46_200],
  },
  lowEnergy: {
    film: "quickFilmLowEnergy",
    voice: "quickVoiceLowEnergy",
    endingAtMs: 51_000,
    bowlAtMs: { general: 55_200, intention: 56_900 },
    ring: {
      fadeIn: [18_300, 19_100],
      fadeOut: [39_400, 40_200],
      moves: [
        [22_500, 24_500, 0, 1],
        [25_250, 26_750, 1, 0],
        [28_600, 30_300, 0, 1],
        [31_200, 32_500, 1, 0],
        [34_000, 36_500, 0, 1.15],
        [37_350, 39_350, 1.15, 0],
      ],
    },
    linesAtMs: [1500, 8000, 12_000, 17_300, 19_000, 24_600, 27_000, 30_400, 32_600, 36_600, 40_400, 44_000],
  },
};

export function isQuickMood(value: unknown): value is QuickMood {
  // The cast only satisfies the type checker; includes compares strictly, so a value of another
  // type gives false.
  return QUICK_MOODS.includes(value as QuickMood);
}

export function quickMoodMediaKeys(mood: QuickMood): RemoteMediaKey[] {
  const { film, voice } = QUICK_MOOD_PLANS[mood];
  // Both endings are included, as either may be needed, depending on whether there is an
  // intention.
  return [film, voice, QUICK_ENDING_MEDIA.general, QUICK_ENDING_MEDIA.intention];
}

export function quickRingLevel(mood: QuickMood, elapsedMs: number): number {
  "worklet";
  const time = elapsedMs - QUICK_RING_DELAY_MS;
  let level = 0;
  // Finished moves overwrite the level and a current one returns at once, so a gap holds the last
  // level reached. For anxious at 24,800 ms the delayed time is 24,650, between two moves, and the
  // ring stays at 1.
  for (const [start, end, from, to] of QUICK_MOOD_PLANS[mood].ring.moves) {
    if (time >= end) level = to;
    else if (time >= start) return from + (to - from) * easeBreath((time - start) / (end - start));
  }
  return level;
}

export function quickRingOpacity(mood: QuickMood, elapsedMs: number): number {
  "worklet";
  const { fadeIn, fadeOut } = QUICK_MOOD_PLANS[mood].ring;
  // The shares run below 0 and above 1 outside the fade, so this relies on easeBreath holding 0
  // and 1 there. The fades use the plain time, without the ring's delay.
  const shown = easeBreath((elapsedMs - fadeIn[0]) / (fadeIn[1] - fadeIn[0]));
  // Fading out subtracts from the finished fade-in: for anxious at 43,600 ms, 1 minus 0.5 leaves
  // 0.5.
  return shown - easeBreath((elapsedMs - fadeOut[0]) / (fadeOut[1] - fadeOut[0]));
}

/** The in-breaths begun so far. */
export function quickInhaleCount(mood: QuickMood, elapsedMs: number): number {
  const { moves } = QUICK_MOOD_PLANS[mood].ring;
  // Any rising move counts, so the top-up from 0.8 to 1 in the anxious plan is an inhale of its
  // own. The delay is added so that the count changes as the ring starts to grow.
  return moves.filter(([start, , from, to]) => to > from && start + QUICK_RING_DELAY_MS <= elapsedMs).length;
}

/** The shares of the minute at which the voice, the ending and the bowl begin. */
export function quickGuidanceThresholds(mood: QuickMood, hasIntention: boolean): [number, number, number] {
  const { endingAtMs, bowlAtMs } = QUICK_MOOD_PLANS[mood];
  const bowl = hasIntention ? bowlAtMs.intention : bowlAtMs.general;
  // For anxious with an intention this gives 0, about 0.853 and 0.95.
  return [0, endingAtMs / QUICK_READINESS_DURATION_MS, bowl / QUICK_READINESS_DURATION_MS];
}

/** -1 before the first line; one past the last during the ending. */
export function quickLineIndex(mood: QuickMood, elapsedMs: number): number {
  const { endingAtMs, linesAtMs } = QUICK_MOOD_PLANS[mood];
  // For anxious, 20,000 ms gives 3, as 16,600 is the latest time passed, and from 51,200 on it
  // gives 8.
  return elapsedMs >= endingAtMs ? linesAtMs.length : linesAtMs.findLastIndex((at) => at <= elapsedMs);
}

export function quickIntentionRevealMs(mood: QuickMood): number {
  return QUICK_MOOD_PLANS[mood].endingAtMs;
}

/** A download that still runs never shows 100. */
export function quickFilmPercent(fraction: number): number {
  // Rounding down alone would still give 100 for a fraction of 1, so the upper bound is 99.
  return clamp(Math.floor(fraction * 100), 0, 99);
}
