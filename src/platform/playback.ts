/**
 * One player for every sound of the app. Nothing here rejects because a browser wants a touch
 * first: such a start is kept and carried out at the first touch.
 */
export type AudioPhase =
  | "idle"
  | "loading"
  | "buffering"
  | "ready"
  | "playing"
  | "paused"
  | "ended"
  | "failed";

export interface AudioStatus {
  /** "failed" stays until a new source is set. */
  phase: AudioPhase;
  /** Seconds. */
  position: number;
  /** Null for a live stream and while unknown. */
  duration: number | null;
  /** True in the one status that reports the end. */
  justFinished: boolean;
  /** The system paused it (a call, another app); null where the device does not tell. */
  systemPause: boolean | null;
  /** A start that waits for the first touch. */
  waitsForTouch: boolean;
  error: string | null;
}

/** What a phone's player reports; the fields that are read. */
export interface PlayerReport {
  currentTime: number;
  duration: number;
  playing: boolean;
  isLoaded: boolean;
  isBuffering: boolean;
  isLive: boolean;
  didJustFinish: boolean;
  error: string | null;
}

/**
 * The player carries out "play" and "pause" a moment later, and reports from before that
 * moment must not undo them. "starting" and "stopping" last until a report agrees.
 */
type Motion = "still" | "starting" | "running" | "stopping";

export interface Playback {
  status: AudioStatus;
  motion: Motion;
}

export const SILENT: AudioStatus = {
  phase: "idle",
  position: 0,
  duration: null,
  justFinished: false,
  systemPause: null,
  waitsForTouch: false,
  error: null,
};

export const NO_SOURCE: Playback = { motion: "still", status: SILENT };

export const NEW_SOURCE: Playback = { motion: "still", status: { ...SILENT, phase: "loading" } };

export function startPlayback(playback: Playback): Playback {
  if (playback.motion === "running") return playback;
  return { motion: "starting", status: { ...playback.status, phase: "buffering", justFinished: false } };
}

export function pausePlayback(playback: Playback): Playback {
  if (playback.motion === "still" || playback.motion === "stopping") return playback;
  const motion = playback.motion === "running" ? "stopping" : "still";
  return { motion, status: { ...playback.status, phase: "paused", justFinished: false } };
}

/** The device reports the new place only a moment later. */
export function seekPlayback({ motion, status }: Playback, position: number): Playback {
  const phase = status.phase === "ended" ? "paused" : status.phase;
  return { motion, status: { ...status, phase, position, justFinished: false } };
}

export function followReport(playback: Playback, report: PlayerReport): Playback {
  const { status } = playback;
  // After an error the player goes on reporting "not playing", which must not pass for a pause.
  if (status.phase === "idle" || status.phase === "failed") return playback;
  if (report.error) return { motion: "still", status: { ...status, phase: "failed", error: report.error } };

  const [motion, phase] = step(playback, report);
  return {
    motion,
    status: {
      ...status,
      phase,
      position: report.currentTime,
      duration: !report.isLive && report.duration > 0 ? report.duration : null,
      justFinished: report.didJustFinish,
    },
  };
}

function step({ motion, status: { phase } }: Playback, report: PlayerReport): [Motion, AudioPhase] {
  if (report.didJustFinish) return ["still", "ended"];
  if (report.isBuffering || !report.isLoaded) {
    return [motion, motion === "starting" || motion === "running" ? "buffering" : phase];
  }
  if (report.playing) return motion === "stopping" ? [motion, phase] : ["running", "playing"];
  if (motion === "starting") return [motion, "buffering"];
  if (motion === "running") return ["still", "paused"];
  return ["still", phase === "loading" ? "ready" : phase];
}
