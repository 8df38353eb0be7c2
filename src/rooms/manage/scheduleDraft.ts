import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import { addDays, type LocalDayKey, startOfDay, toLocalDayKey } from "@/core/time/days";
import type { RoomSchedule } from "@/rooms/contract/schedule";
import { minutesOfDay, weeklyHere } from "@/rooms/labels/scheduleLabel";

const texts = focusRoomsStrings.manage.schedule;
const EVENING = 20 * 60;

/** A room's schedule as its form has it, by the device's own clock. */
export interface ScheduleDraft {
  kind: "none" | RoomSchedule["kind"];
  days: readonly number[];
  date: LocalDayKey;
  everyMinutes: number;
  /** The minute of the day at which a session starts. */
  minutes: number;
}

export function draftSchedule(
  schedule: RoomSchedule | null,
  nextAt: number | null,
  now: number,
): ScheduleDraft {
  const today = toLocalDayKey(now);
  const fresh: ScheduleDraft = {
    kind: schedule?.kind ?? "none",
    days: [new Date(now).getDay()],
    date: minutesOfDay(now) < EVENING ? today : addDays(today, 1),
    everyMinutes: 180,
    minutes: EVENING,
  };
  if (schedule?.kind === "weekly") return { ...fresh, ...weeklyHere(schedule, nextAt) };
  if (schedule?.kind === "once") {
    const { startsAt } = schedule;
    return { ...fresh, date: toLocalDayKey(startsAt), minutes: minutesOfDay(startsAt) };
  }
  if (schedule?.kind === "interval") {
    const { everyMinutes, offsetMinutes } = schedule;
    return { ...fresh, everyMinutes, minutes: nextAt === null ? offsetMinutes : minutesOfDay(nextAt) };
  }
  return fresh;
}

/** On a day that has no such time the clock goes on by itself. */
function startOf({ date, minutes }: ScheduleDraft): number {
  return new Date(startOfDay(date)).setHours(0, minutes);
}

/** What keeps the draft from being saved, in words. */
export function scheduleFault(draft: ScheduleDraft, now: number): string | null {
  if (draft.kind === "weekly" && draft.days.length === 0) return texts.noDays;
  return draft.kind === "once" && startOf(draft) <= now ? texts.past : null;
}

export function toSchedule(draft: ScheduleDraft, timeZone: string): RoomSchedule | null {
  const { kind, days, everyMinutes, minutes } = draft;
  if (kind === "once") return { kind, startsAt: startOf(draft) };
  if (kind === "weekly") return { kind, days: [...new Set(days)].sort(), minutes, timeZone };
  if (kind === "interval") return { kind, everyMinutes, offsetMinutes: minutes % everyMinutes, timeZone };
  return null;
}
