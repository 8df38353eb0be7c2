import { asArray, asFields, asInteger, parseJson } from "@/core/parse";
import { createStrictRecord } from "@/core/storage/record";
import type { KeyValueStore } from "@/platform/keyValue";
import { parseConfig, type RoomsConfig } from "@/rooms/contract/config";
import { MEMBER_ID, STORED_ROOM_CODE } from "@/rooms/contract/identifiers";
import { parseProfile, type RoomProfile } from "@/rooms/contract/profile";
import { overlooking } from "./overlooking";

export interface RoomReminder {
  code: string;
  id: string;
  name: string;
  startsAt: number;
}

export interface RoomDeviceRecord {
  /** 0 to 99, drawn once: rooms are offered while it lies below the rollout's percentage. */
  bucket: number;
  config: RoomsConfig | null;
  /** The members whom the user has hidden, by room code. */
  hidden: Record<string, string[]>;
  profile: RoomProfile | null;
  reminders: RoomReminder[];
  version: 1;
}

const MOST_HIDDEN = 200;
const MOST_REMINDERS = 20;

function freshRecord(): RoomDeviceRecord {
  const bucket = Math.floor(Math.random() * 100);
  return { bucket, config: null, hidden: {}, profile: null, reminders: [], version: 1 };
}

function orNull<T>(parse: () => T): T | null {
  try {
    return parse();
  } catch {
    return null;
  }
}

function parseHidden(value: unknown): RoomDeviceRecord["hidden"] {
  const hidden: RoomDeviceRecord["hidden"] = {};
  for (const [code, pids] of Object.entries(asFields(value) ?? {})) {
    if (!STORED_ROOM_CODE.test(code) || !Array.isArray(pids)) continue;
    hidden[code] = pids.filter((pid) => typeof pid === "string" && MEMBER_ID.test(pid)).slice(0, MOST_HIDDEN);
  }
  return hidden;
}

function isReminder(value: unknown): value is RoomReminder {
  const { code, id, name, startsAt } = asFields(value) ?? {};
  return [code, id, name].every((field) => typeof field === "string") && Number.isInteger(startsAt);
}

export function parseRoomDeviceRecord(value: unknown): RoomDeviceRecord | null {
  const fields = asFields(value);
  const bucket = asInteger(fields?.bucket, 0, 99);
  if (fields?.version !== 1 || bucket === null) return null;
  const config = asFields(fields.config);
  return {
    bucket,
    // It is kept in its parsed form, in which one field has another name.
    config:
      config && orNull(() => parseConfig({ ...config, watching: config.arrivalAlerts ?? config.watching })),
    hidden: parseHidden(fields.hidden),
    profile: orNull(() => parseProfile(fields.profile)),
    reminders: (asArray(fields.reminders) ?? []).filter(isReminder).slice(0, MOST_REMINDERS),
    version: 1,
  };
}

export function withHiddenMember(record: RoomDeviceRecord, roomCode: string, pid: string): RoomDeviceRecord {
  const pids = record.hidden[roomCode] ?? [];
  if (pids.includes(pid)) return record;
  return { ...record, hidden: { ...record.hidden, [roomCode]: [...pids, pid].slice(-MOST_HIDDEN) } };
}

/** Damage gives a fresh record; one of a newer app fails every read and is never written over. */
export function createDeviceRecord(keyValue: KeyValueStore) {
  const record = createStrictRecord({
    key: "@ostrel/focus-rooms/v1",
    invalidCode: "Unsupported focus room device record",
    empty: freshRecord,
    parse(stored) {
      const version = asFields(stored)?.version;
      if (typeof version === "number" && version > 1) return null;
      return parseRoomDeviceRecord(stored) ?? freshRecord();
    },
    storage: overlooking(keyValue, (text) => parseJson(text) === undefined),
  });
  return {
    load: record.read,
    /** Writes even when nothing changes: a fresh record's bucket would otherwise be drawn anew at every start. */
    update: (change: (current: RoomDeviceRecord) => RoomDeviceRecord) =>
      record.update((current) => ({ ...change(current) })),
  };
}
