/*
 * Holds the spoken lines of the stillness and the rules for which one is due. The functions are
 * pure: a moment of the run and the record of used clips go in, nextDisconnectClip answers a
 * choice, and markDisconnectClip gives the record that has to be passed in next time. Unless the
 * caller stores that new record, the same clip is chosen again.
 */
import { type Clip, createClip } from "@/companion/voice/clip";
import { stillnessCaptions } from "@/core/texts/app/readinessVoice";
import type { DisconnectDuration, DisconnectPhase } from "./disconnectState";

export type DisconnectClip = keyof typeof stillnessCaptions;

/**
 * The length in seconds travels with the clip, and the caption doubles as its text, so the words
 * shown and the words spoken cannot drift apart.
 */
const clip = (name: DisconnectClip, file: string, seconds: number) =>
  createClip(`readiness/disconnect_${file}`, seconds, stillnessCaptions[name]);

export const disconnectClips: Record<DisconnectClip, Clip> = {
  hold: clip("hold", "00_hold", 5.6),
  letGo: clip("letGo", "01_let_go", 11.4),
  settle: clip("settle", "02_settle", 11.1),
  contrast: clip("contrast", "03_contrast", 13.2),
  urgeNotice: clip("urgeNotice", "04_urge_notice", 12.4),
  urgeWave: clip("urgeWave", "05_urge_wave", 11.926),
  urgeStillness: clip("urgeStillness", "06_urge_stillness", 12.9),
  firstStep: clip("firstStep", "07_first_step", 14.4),
  endA: clip("endA", "08_end_a", 7.9),
  endB: clip("endB", "09_end_b", 7.5),
};

export interface DisconnectCue {
  cue: DisconnectClip;
  atSeconds: number;
}

/** The clips that the run has used: a clip counts from the moment it is chosen. */
export interface DisconnectGuidanceProgress {
  hold: boolean;
  letGo: boolean;
  end: boolean;
  /**
   * Index into the schedule of the run, -1 before its first cue. It is meaningful just for the
   * same duration and variant.
   */
  lastCue: number;
}

export interface DisconnectClipChoice {
  clip: DisconnectClip;
  /** Only for a cue of the schedule. */
  cueIndex?: number;
}

export const FRESH_DISCONNECT_GUIDANCE: DisconnectGuidanceProgress = {
  hold: false,
  letGo: false,
  end: false,
  lastCue: -1,
};

/** The variant, 0 or 1, keeps two runs in a row from sounding the same. */
export function disconnectSchedule(durationSeconds: DisconnectDuration, variant: number): DisconnectCue[] {
  // The times must rise within each plan, since Object.entries keeps the written order and
  // dueCueIndex relies on it. The variant matters here for 180 seconds alone: 0 puts urgeWave at
  // 104, 1 puts urgeStillness there. The plan for 60 has neither, and the one for 300 has both.
  const secondsByCue = {
    60: { settle: 1, urgeNotice: 19, firstStep: 39 },
    180: {
      settle: 4,
      contrast: 30,
      urgeNotice: 66,
      [variant === 0 ? "urgeWave" : "urgeStillness"]: 104,
      firstStep: 150,
    },
    300: { settle: 6, contrast: 42, urgeNotice: 92, urgeWave: 146, urgeStillness: 206, firstStep: 262 },
  }[durationSeconds];
  return Object.entries(secondsByCue).map(([cue, atSeconds]) => ({ cue: cue as DisconnectClip, atSeconds }));
}

/**
 * Answers -1 before the first cue. In the plan for 180 seconds, 69 elapsed gives index 2,
 * urgeNotice, because 66 has passed and 104 has not.
 */
export function dueCueIndex(schedule: readonly DisconnectCue[], elapsedSeconds: number): number {
  return schedule.findLastIndex(({ atSeconds }) => atSeconds <= elapsedSeconds);
}

export interface DisconnectMoment {
  phase: DisconnectPhase;
  /** The user has pressed the prepare button. */
  configured: boolean;
  durationSeconds: DisconnectDuration;
  elapsedSeconds: number;
}

/** Of several cues that have come due, only the latest is said. */
export function nextDisconnectClip(
  run: DisconnectMoment & { variant: number; progress: DisconnectGuidanceProgress },
): DisconnectClipChoice | null {
  const { phase, progress, variant } = run;
  if (phase === "complete") return progress.end ? null : { clip: variant === 0 ? "endA" : "endB" };
  if (phase === "setup") return run.configured && !progress.hold ? { clip: "hold" } : null;
  if (phase !== "running") return null;
  // The opening line goes before the schedule, even if a cue has already come due; that cue is
  // chosen on a later call.
  if (!progress.letGo) return { clip: "letGo" };
  const schedule = disconnectSchedule(run.durationSeconds, variant);
  const cueIndex = dueCueIndex(schedule, run.elapsedSeconds);
  // Skipped cues stay unsaid. After settle, index 0, a call at 69 seconds answers index 2, and
  // contrast at index 1 is then below lastCue for good. Since lastCue is at least -1, an index of
  // -1 never passes the comparison, so the lookup finds an entry.
  return cueIndex > progress.lastCue ? { clip: schedule[cueIndex]!.cue, cueIndex } : null;
}

export function isClosingClip(name: DisconnectClip | null): name is "endA" | "endB" {
  return name === "endA" || name === "endB";
}

/**
 * Flags just turn on and lastCue just grows. A choice outside the schedule counts as -1 and so
 * leaves lastCue alone. The result is a new object, which keeps the shared
 * FRESH_DISCONNECT_GUIDANCE unchanged for the next run.
 */
export function markDisconnectClip(
  progress: DisconnectGuidanceProgress,
  { clip: name, cueIndex = -1 }: DisconnectClipChoice,
): DisconnectGuidanceProgress {
  return {
    hold: progress.hold || name === "hold",
    letGo: progress.letGo || name === "letGo",
    end: progress.end || isClosingClip(name),
    lastCue: Math.max(progress.lastCue, cueIndex),
  };
}
