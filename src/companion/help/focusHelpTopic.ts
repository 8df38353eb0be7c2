/*
 * Picks the help topic for the timer page from its state; the first test that fits wins, and null
 * means no help.
 */
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";
import type { WylaHelpCue } from "./helpCues";

interface TimerPage {
  phase: TimerPhase;
  status: TimerStatus;
  intention: string;
  reviewing: boolean;
  canAdjustDuration: boolean;
}

export function focusHelpTopic(page: TimerPage): WylaHelpCue | null {
  // Outside the focus phase this is null, which also ends in null below unless a session is being
  // reviewed.
  const round = page.phase === "focus" ? page.status : null;
  if (round === "running") return null;
  if (page.reviewing) return "focus_session_completed";
  if (round === "paused") return "focus_session_paused";
  if (round !== "idle") return null;
  if (page.intention.trim() === "") return "focus_empty_intention";
  return page.canAdjustDuration ? "focus_ready_to_start" : null;
}
