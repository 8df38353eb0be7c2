import { RELAXED_READING_CHARS_PER_SECOND, transcriptTimeline } from "@/companion/speech/transcript";
import { clamp } from "@/core/clamp";
import { growthStrings } from "@/core/texts/growthStrings";
import type { TimerPhase } from "@/timer/engine/timerState";
import type { WylaFocusTone } from "./focusCompanionSettings";

/** After this much focus the plant of an open timer blooms. */
export const OPEN_BLOOM_SECONDS = 900;
/** How long the words about the plant outlast their sound. */
export const POT_LINGER_MS = 1500;

export type PlantStatus = "sprout" | "growing" | "nearBloom" | "bloomed" | "skipped";

export function plantStatus(stage: number, phase: TimerPhase = "focus"): PlantStatus {
  if (stage >= 4) return "bloomed";
  if (phase !== "focus") return "skipped";
  return stage === 3 ? "nearBloom" : stage === 2 ? "growing" : "sprout";
}

interface GrowingRound {
  phase: TimerPhase;
  duration: number | null;
  elapsed: number;
  stage: number;
  plantElapsed?: number;
  /** It is the second plant of a round that was taken up again. */
  continuing?: boolean;
}

/** 0 is less than a minute; null when no bloom is on its way. */
export function plantMinutesLeft(round: GrowingRound): number | null {
  const { phase, duration, elapsed, stage, plantElapsed = elapsed, continuing = false } = round;
  if (phase !== "focus" || stage >= 4) return null;
  const ofRound = (duration ?? OPEN_BLOOM_SECONDS) - elapsed;
  const seconds =
    continuing && duration !== null ? Math.max(OPEN_BLOOM_SECONDS - plantElapsed, ofRound) : ofRound;
  if (seconds <= 0) return null;
  return seconds < 60 ? 0 : Math.ceil(seconds / 60);
}

export function plantLineIndex(count: number): 0 | 1 {
  return count % 2 === 0 ? 0 : 1;
}

export function plantStatusText(
  tone: WylaFocusTone,
  stage: number,
  minutesLeft: number | null,
  count: number,
  phase: TimerPhase = "focus",
): string {
  const status = plantStatus(stage, phase);
  const line = growthStrings.potStatus[tone][status][plantLineIndex(count)]!;
  const isGrowing = status !== "skipped" && status !== "bloomed";
  return isGrowing && minutesLeft !== null ? `${line} ${growthStrings.bloomsIn(minutesLeft)}.` : line;
}

export function potAnswerMs(text: string, minimumSeconds: number): number {
  const { total } = transcriptTimeline(text, minimumSeconds, RELAXED_READING_CHARS_PER_SECOND);
  return clamp(total + 1000, 3000, 10_000);
}
