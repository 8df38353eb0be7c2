import { asFields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import type { KeyValueStore } from "@/platform/keyValue";
import { normalizeRoomCode } from "@/rooms/contract/identifiers";

export const ROOM_ENTRY_DRAFT_LIMIT = 44;
const KEY = "@ostrel/focus-rooms/entry-draft-v1";

/** What the user has typed as a room's code. An empty draft stays stored: it tells that the entry was used. */
export function createEntryDraft(keyValue: KeyValueStore) {
  const draft = createRecord<string>({
    key: KEY,
    empty: () => "",
    parse(stored) {
      const { version, code } = asFields(stored) ?? {};
      return version === 1 && typeof code === "string" ? code.slice(0, ROOM_ENTRY_DRAFT_LIMIT) : null;
    },
    serialize: (code) => ({ code: code.slice(0, ROOM_ENTRY_DRAFT_LIMIT), version: 1 }),
    storage: keyValue,
  });
  return {
    load: draft.read,
    save: draft.write,
    async exists() {
      // Waits for the writes that are queued.
      await draft.read();
      return (await keyValue.getItem(KEY)) !== null;
    },
    async clearEntered(code: string) {
      await draft.update((typed) => (normalizeRoomCode(typed) === code ? "" : typed));
    },
  };
}
