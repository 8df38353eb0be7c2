import { asFields, asInteger } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { isLocalDayKey, type LocalDayKey, toLocalDayKey } from "@/core/time/days";

export const DUE_CARDS_SEEN_KEY = "@ostrel/smart-wyla/due-cards-seen/v1";

/** How many due cards the chat last told of on that day. */
export interface DueCardsSeenRecord {
  day: LocalDayKey;
  count: number;
}

const record = createRecord<DueCardsSeenRecord | null>({
  key: DUE_CARDS_SEEN_KEY,
  empty: () => null,
  parse(stored) {
    const day = asFields(stored)?.day;
    const count = asInteger(asFields(stored)?.count, 0);
    return isLocalDayKey(day) && count !== null ? { day, count } : null;
  },
});

export const readDueCardsSeen = () => record.read().catch(() => null);
export const writeDueCardsSeen = (seen: DueCardsSeenRecord) => record.write(seen).catch(() => undefined);

export function dueCardsSeen(count: number, now: number): DueCardsSeenRecord {
  return { day: toLocalDayKey(now), count };
}

export function offersDueCards(due: number, seen: DueCardsSeenRecord | null, now: number): boolean {
  return due > (seen?.day === toLocalDayKey(now) ? seen.count : 0);
}

/** After reviews the mark sinks with the count, so that a later rise is told of again. */
export function lowerDueCardsSeen(due: number, seen: DueCardsSeenRecord | null, now: number) {
  return seen?.day === toLocalDayKey(now) && due < seen.count ? dueCardsSeen(due, now) : null;
}
