/*
 * Asks for what a room has gathered since the last four o'clock on the device's clock. A failed
 * request and a malformed answer both end as null, so callers have one case to handle.
 */
import { asFields } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import type { RoomHarvest } from "@/rooms/contract/roomView";

const DAY_BEGINS_AT = 4;

/** A harvest's day begins at four, so that a late night belongs to its evening. */
export function harvestSince(now: number): number {
  const date = new Date(now);
  // At 02:30 on 1 March this steps back to the last day of February; `setDate` accepts 0 and rolls
  // over the month.
  if (date.getHours() < DAY_BEGINS_AT) date.setDate(date.getDate() - 1);
  return date.setHours(DAY_BEGINS_AT, 0, 0, 0);
}

export function parseHarvest(value: unknown): RoomHarvest | null {
  const { name, people, focusedSeconds } = asFields(value) ?? {};
  // Rejects fractions, negative numbers, NaN and numerals sent as strings.
  const isCount = (count: unknown): count is number => Number.isSafeInteger(count) && (count as number) >= 0;
  if (typeof name !== "string" || !name.trim() || !isCount(people) || !isCount(focusedSeconds)) return null;
  return { name: cutText(name.trim(), 80), people, focusedSeconds };
}

export function fetchRoomHarvest(code: string, now = Date.now()): Promise<RoomHarvest | null> {
  return focusRoomsApi.harvest(code, harvestSince(now)).then(parseHarvest, () => null);
}
