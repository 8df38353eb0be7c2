import { createQueue } from "@/core/async/queue";
import { asFields, asInteger, parseJson } from "@/core/parse";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { putAside } from "./putAside";
import { noteReadable, noteUnreadable, UnreadableRecordError } from "./unreadableRecords";

export interface RecordOptions<T> {
  /** The key that is written. */
  key: string;
  /** Keys of earlier versions, newest first; each is read once and rewritten under `key`. */
  olderKeys?: readonly string[];
  /** Leaves an older key in place after its value was rewritten, for a way back to an earlier app. */
  keepsOlderKeys?: boolean;
  /** What stands for a missing record. */
  empty: () => T;
  /** Turns stored JSON into a value field by field; null or an error when nothing in it can be used. */
  parse: (stored: unknown, fromKey: string) => T | null;
  /** The stored form, where it differs from the value. */
  serialize?: (value: T) => unknown;
  /** A value that needs no record: writing it removes the key. */
  isEmpty?: (value: T) => boolean;
  /**
   * A text that can't be used is put aside under another key, and not just written over. One of a
   * newer app stays, and fails every read.
   */
  keepsDamaged?: true;
  /** Comes before a text is put aside by itself; when it fails, the text stays. */
  beforePutAside?: () => Promise<void>;
  storage?: Pick<KeyValueStore, "multiGet" | "setItem" | "removeItem">;
}

interface StrictRecordOptions<T> extends RecordOptions<T> {
  /** The message of the failure for a text that is no JSON, or for which the parser gives null. */
  invalidCode: string;
  /** The newest version that this app writes, 1 by default. A text of a later one is no damaged text. */
  version?: number;
  /** Nobody would miss it: a damaged text counts as a missing record, and the next write replaces it. */
  isExpendable?: true;
  /** The user's backup carries it, so a backup from before the damage must not be replaced unasked. */
  isInBackup?: true;
}

export interface StoredRecord<T> {
  /** Rejects when the storage cannot be read; the stored text stays untouched. */
  read(): Promise<T>;
  write(value: T): Promise<void>;
  /**
   * Changes the newest value; rejects without writing when that could not be read. A change that
   * gives the same value back writes nothing.
   */
  update(change: (current: T) => T): Promise<T>;
  remove(): Promise<void>;
  /** Hears every value after it was written. */
  subscribe(listener: (value: T) => void): () => void;
}

export interface StrictRecord<T> extends StoredRecord<T> {
  /**
   * Only when the user asks for it: puts a damaged text aside under another key, and tells the
   * listeners of the empty record. Rejects, and touches nothing, when the storage cannot be read or
   * the text comes from a newer app. A sound record stays as it is.
   */
  beginAnew(): Promise<void>;
}

/**
 * One versioned JSON record in the key-value store. All its reads and writes run in
 * order on one queue, so a later write never overtakes an earlier one. Damaged data reads as empty.
 */
export function createRecord<T>(options: RecordOptions<T>): StoredRecord<T> {
  return openRecord(options);
}

/**
 * A record for what the user cannot get back. Damaged or newer data fails `read`, `write` and
 * `update` alike, with the parser's own message or else `invalidCode`, and stays as it is. The way
 * out is `beginAnew`, which `UnreadableNotice` offers to the user.
 */
export function createStrictRecord<T>(options: StrictRecordOptions<T>): StrictRecord<T> {
  return openRecord(options, options);
}

function openRecord<T>(options: RecordOptions<T>, strict?: StrictRecordOptions<T>): StrictRecord<T> {
  const { key, olderKeys = [], keepsOlderKeys = false, empty, parse, serialize = (value) => value } = options;
  const storage = options.storage ?? keyValueStore;
  const queue = createQueue();
  const listeners = new Set<(value: T) => void>();

  async function store(value: T) {
    // Without the newest key, a kept older one would be read again.
    if (!keepsOlderKeys && options.isEmpty?.(value)) await storage.removeItem(key);
    else await storage.setItem(key, JSON.stringify(serialize(value)));
    tell(value);
  }

  function tell(value: T) {
    for (const listener of [...listeners]) listener(value);
  }

  async function load(): Promise<T> {
    const candidates = [key, ...olderKeys];
    const texts = await storage.multiGet(candidates);
    for (const candidate of candidates) {
      const text = texts.get(candidate);
      if (text == null) continue;
      const value = parseText(text, candidate);
      if (value === null) {
        if (options.keepsDamaged) {
          await options.beforePutAside?.();
          await putAside(storage, candidate);
        }
        continue;
      }
      if (candidate !== key) {
        await storage.setItem(key, JSON.stringify(serialize(value)));
        if (!keepsOlderKeys) await storage.removeItem(candidate);
      }
      noteReadable(key);
      return value;
    }
    noteReadable(key);
    return empty();
  }

  function parseText(text: string, fromKey: string): T | null {
    const stored = parseJson(text);
    const isGuarded = strict !== undefined || options.keepsDamaged === true;
    const isNewer = isGuarded && isFromNewerApp(stored, strict?.version);
    let fault: string | undefined;
    if (stored !== undefined && !isNewer) {
      try {
        const value = parse(stored, fromKey);
        if (value !== null) return value;
      } catch (error) {
        fault = (error as Error).message;
      }
    }
    if (!isNewer && (!strict || strict.isExpendable)) return null;
    noteUnreadable(key, { isNewer, isInBackup: strict?.isInBackup ?? false, beginAnew });
    throw new UnreadableRecordError(fault ?? strict?.invalidCode ?? "newer_record", fromKey, isNewer);
  }

  const beginAnew = () =>
    queue(async () => {
      // An older key may be damaged as well.
      for (let isSound = false; !isSound;) {
        try {
          tell(await load());
          isSound = true;
        } catch (error) {
          if (!(error instanceof UnreadableRecordError) || error.isNewer) throw error;
          await putAside(storage, error.key);
        }
      }
    });

  return {
    read: () => queue(load),
    write: (value) =>
      queue(async () => {
        if (strict) await load();
        await store(value);
      }),
    update: (change) =>
      queue(async () => {
        const current = await load();
        const next = change(current);
        if (!Object.is(next, current)) await store(next);
        return next;
      }),
    beginAnew,
    remove: () =>
      queue(async () => {
        if (keepsOlderKeys) for (const older of olderKeys) await storage.removeItem(older);
        await storage.removeItem(key);
      }),
    subscribe(listener) {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}

function isFromNewerApp(stored: unknown, newest = 1): boolean {
  const fields = asFields(stored);
  return [fields?.version, fields?.layout].some((version) => asInteger(version, newest + 1) !== null);
}
