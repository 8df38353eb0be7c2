/*
 * Words a room's meeting days and time, preferring the next start in local time over the stored
 * minutes of the day.
 */
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeRoomDaily } from "@/rooms/contract/lake";

const texts = focusRoomsStrings.invites;

/** When a room meets; with its next start, at the device's own time. */
export function dailyLabel(daily: LakeRoomDaily | null, nextAt: number | null): string {
  if (!daily) return texts.now;
  const names = texts.dayNames.filter((_, day) => daily.days.includes(day));
  // No days and all seven both read as every day.
  const days = names.length % 7 === 0 ? texts.everyDay : texts.joinDays(names);
  if (nextAt === null) {
    // 570 minutes become 9 and 30.
    return texts.when(days, texts.clock(Math.floor(daily.minutes / 60), daily.minutes % 60));
  }
  const next = new Date(nextAt);
  return texts.when(days, texts.clock(next.getHours(), next.getMinutes()));
}
