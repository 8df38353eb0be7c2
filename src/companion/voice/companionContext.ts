import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

export type CompanionContext = "running" | "paused" | "loading" | "vault" | "break" | "start";

interface Snapshot {
  focusRunning: boolean;
  phase?: TimerPhase | null;
  /** Absent without a session. */
  status?: TimerStatus | null;
  ready: boolean;
  reviewRequested: boolean;
  thoughtCount: number;
}

/** Where the user stands on coming to the exercises; all but "running" and "loading" have a line of that name. */
export function companionContext(snapshot: Snapshot): CompanionContext {
  const { focusRunning, phase, status, ready, reviewRequested, thoughtCount } = snapshot;
  if (focusRunning || (phase === "focus" && status === "running")) return "running";
  if (phase === "focus" && status === "paused") return "paused";
  if (!ready) return "loading";
  if (reviewRequested && thoughtCount > 0) return "vault";
  return status ? "break" : "start";
}
