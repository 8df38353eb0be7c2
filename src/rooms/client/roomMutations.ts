/*
 * Keeps a stored history of operations, so that one repeated with the same source, path and body
 * gets the id it was given first. `roomMutationId` finds or adds the entry within a single history
 * update, and `clearRoomMutation` removes it, after which the same operation gets a new id.
 */
import { asArray, asFields } from "@/core/parse";
import { persistedApiSource, sameApiSource } from "@/core/requests/apiSource";
import { createStrictRecord } from "@/core/storage/record";
import type { KeyValueStore } from "@/platform/keyValue";
import { overlooking } from "@/rooms/service/overlooking";
import type { Clock } from "./clock";

export const ROOM_MUTATION_RETENTION_MS = 23 * 3_600_000;
const MOST_AHEAD_MS = 3_600_000;
const MOST_ENTRIES = 20;

interface RoomOperationEntry {
  source: string;
  path: string;
  body: string;
  id: string;
  at: number;
}

function isEntry(value: unknown): value is RoomOperationEntry {
  const { source, path, body, id, at } = asFields(value) ?? {};
  return [source, path, body, id].every((field) => typeof field === "string") && Number.isSafeInteger(at);
}

const randomDigits = () => Math.random().toString(36).slice(2);

export type RoomMutations = ReturnType<typeof createRoomMutations>;

/** The keys by which the server knows an operation that is repeated because its answer was lost. */
export function createRoomMutations(keyValue: KeyValueStore, clock: Clock) {
  const history = createStrictRecord<RoomOperationEntry[]>({
    key: "@ostrel/focus-rooms/mutations-v1",
    invalidCode: "Invalid room mutation history",
    isExpendable: true,
    empty: () => [],
    parse: (stored) => asArray(stored)?.filter(isEntry) ?? null,
    storage: overlooking(keyValue, (text) => text === ""),
  });

  function live(entries: RoomOperationEntry[]) {
    // Entries dated up to an hour ahead survive a clock that was set back; those further ahead go,
    // or they would outlive the retention by as much.
    const now = clock.now();
    return entries.filter(({ at }) => now - at < ROOM_MUTATION_RETENTION_MS && at - now <= MOST_AHEAD_MS);
  }

  return {
    async roomMutationId(source: string, path: string, body: string): Promise<string> {
      // Set inside the update and returned only after it has finished, so a new id is not handed
      // out before its entry is stored.
      let id = "";
      await history.update((entries) => {
        const kept = live(entries);
        const at = clock.now();
        const earlier = kept.find(
          (entry) => sameApiSource(entry.source, source) && entry.path === path && entry.body === body,
        );
        id = earlier?.id ?? `roomop-${at}-${randomDigits()}-${randomDigits()}`;
        // The entry keeps its first `at`: repeating an operation does not prolong its retention.
        if (earlier) return entries;
        // Refuses instead of evicting, since a live entry that was dropped would get a different
        // id on its repeat.
        if (kept.length >= MOST_ENTRIES) throw new Error("Room operation history full");
        return [...kept, { source: persistedApiSource(source), path, body, id, at }];
      });
      return id;
    },

    async clearRoomMutation(id: string): Promise<void> {
      await history.update((entries) => live(entries).filter((entry) => entry.id !== id));
    },
  };
}
