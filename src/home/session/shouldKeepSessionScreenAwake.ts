import type { TimerStatus } from "@/timer/engine/timerState";

interface Session {
  enabled: boolean;
  /** The home screen is in front. */
  focused: boolean;
  status: TimerStatus;
  simplifiedVisible: boolean;
  awaitingNextRound?: boolean;
}

/** A paused session keeps the screen on only in the simplified view; nothing does between rounds. */
export function shouldKeepSessionScreenAwake(session: Session): boolean {
  const { enabled, focused, status, simplifiedVisible, awaitingNextRound = false } = session;
  return enabled && focused && !awaitingNextRound && (status === "running" || simplifiedVisible);
}
