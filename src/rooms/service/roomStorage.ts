/*
 * Gathers all that the device stores for the rooms behind one object. The identity token goes to
 * the secret store, the rest to the key-value store, each under a key of its own. The records hand
 * what they read to a parser, since it may be damaged or come from another version of the app; the
 * marks are mere flags. Both stores are passed in, so that tests can bring their own.
 */
import { asArray, asInteger, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import * as secureStore from "@/platform/secureStore";
import { parseTableSession, type TableSession } from "@/rooms/table/ownTable";
import { createDeviceRecord } from "./deviceRecord";
import { createEntryDraft } from "./entryDraft";
import { EMPTY_INVITE_RECORD, parseInviteRecord } from "./inviteRecord";
import { parseLakeModeRecord, SOLO_RECORD } from "./lakeMode";
import { parseStoredPresence, type StoredPresence } from "./storedPresence";

/**
 * With another key, a token that is already stored would no longer be found, and the device would
 * seem to have no identity.
 */
const TOKEN_KEY = "focus-rooms.identity.v1";

type Secrets = Pick<typeof secureStore, "readSecret" | "writeSecret" | "deleteSecret">;

export type RoomStorage = ReturnType<typeof createRoomStorage>;

/** What one device keeps of the rooms. */
export function createRoomStorage(keyValue: KeyValueStore, secrets: Secrets) {
  // A flag is the text "1" or no entry at all; any other text reads as unset. A failed read is
  // passed on, so the caller chooses what it means.
  const createMark = (key: string) => ({
    load: async () => (await keyValue.getItem(key)) === "1",
    save: (isSet: boolean) => (isSet ? keyValue.setItem(key, "1") : keyValue.removeItem(key)),
  });

  return {
    keyValue,
    device: createDeviceRecord(keyValue),
    draft: createEntryDraft(keyValue),
    token: {
      /** A failed read must fail: taken for "none", it would replace the identity and cost a host their rooms. */
      read: () => secrets.readSecret(TOKEN_KEY),
      save: (token: string) => secrets.writeSecret(TOKEN_KEY, token, "whileUnlocked"),
      clear: () => secrets.deleteSecret(TOKEN_KEY),
    },
    lakeMode: createRecord({
      key: "@ostrel/focus-rooms/lake-mode-v1",
      empty: () => SOLO_RECORD,
      parse: parseLakeModeRecord,
      storage: keyValue,
    }),
    presence: createRecord<StoredPresence | null>({
      key: "@ostrel/focus-rooms/presence-v1",
      empty: () => null,
      parse: parseStoredPresence,
      // Null is a proper value here and means that no session is running.
      isEmpty: (session) => session === null,
      storage: keyValue,
    }),
    invite: createRecord({
      key: "@ostrel/focus-rooms/invite-v1",
      empty: () => EMPTY_INVITE_RECORD,
      parse: parseInviteRecord,
      storage: keyValue,
    }),
    /** When a preview ends that was begun with a key. */
    previewUntil: createRecord<number | null>({
      key: "@ostrel/focus-rooms/preview-v1",
      empty: () => null,
      // Wrapped, so that `asInteger` gets the stored value alone and not a further argument as its
      // limit.
      parse: (stored) => asInteger(stored),
      isEmpty: (until) => until === null,
      storage: keyValue,
    }),
    /** At which the user sits. */
    table: createRecord<TableSession | null>({
      key: "@ostrel/focus-rooms/table-v1",
      empty: () => null,
      parse: parseTableSession,
      isEmpty: (session) => session === null,
      storage: keyValue,
    }),
    /** The codes of the rooms that the user follows. */
    watched: createRecord<string[]>({
      key: "@ostrel/focus-rooms/watched-v1",
      empty: () => [],
      // Entries that are not texts are left out and the rest is kept: ["A", 3] becomes ["A"]. A
      // value that is no array gives null.
      parse: (stored) => asArray(stored)?.flatMap((code) => asString(code) ?? []) ?? null,
      isEmpty: (codes) => codes.length === 0,
      storage: keyValue,
    }),
    appearanceConfirmed: createMark("@ostrel/focus-rooms/appearance-confirmed-v1"),
    /** Set while the user's data are being deleted. */
    deletionBegun: createMark("@ostrel/focus-rooms/deletion-begun-v1"),
  };
}

/**
 * The one instance on the real stores, which the landing, the reminders and the focus rooms store
 * share.
 */
export const roomStorage = createRoomStorage(keyValueStore, secureStore);
