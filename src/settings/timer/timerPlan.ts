import { getStructuredCycleDurationMinutes, type VererazuSettings } from "@/core/preferences/timerSettings";
import { toLocalDayKey } from "@/core/time/days";

export interface TimerPlanSummary {
  /** To the end of the last round: the long break is no work to plan for. */
  durationMinutes: number;
  endHour: number;
  endMinute: number;
  endsTomorrow: boolean;
}

/** Null for the open timer, which has no end. */
export function getTimerPlanSummary(settings: VererazuSettings, startMs: number): TimerPlanSummary | null {
  if (settings.timerKind === "open") return null;
  const durationMinutes = getStructuredCycleDurationMinutes(settings) - settings.longBreakMinutes;
  const end = new Date(startMs + durationMinutes * 60_000);
  return {
    durationMinutes,
    endHour: end.getHours(),
    endMinute: end.getMinutes(),
    endsTomorrow: toLocalDayKey(end.getTime()) !== toLocalDayKey(startMs),
  };
}
