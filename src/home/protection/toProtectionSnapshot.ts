import type { ProtectionTimerSnapshot } from "@/protection/model/protectionSession";
import type { TimerView } from "@/timer/engine/vererazuTimer";

type Timer = Pick<
  TimerView,
  "isReady" | "hasRestoreError" | "phase" | "status" | "isCycleInProgress" | "phaseEndsAt"
>;

/** Null until the timer is restored: before that it reads as idle, which would end a commitment. */
export function toProtectionSnapshot(timer: Timer): ProtectionTimerSnapshot | null {
  const { phase, status, isCycleInProgress: cycleInProgress, phaseEndsAt: endsAt } = timer;
  return timer.isReady && !timer.hasRestoreError ? { phase, status, cycleInProgress, endsAt } : null;
}
