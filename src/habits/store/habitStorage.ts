import { asFields, asInteger, parseJson } from "@/core/parse";
import { EMPTY_HABITS_DATA, type HabitsData } from "@/habits/records/habit";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";
import { createLock } from "@/platform/lock";
import { serializeHabits } from "./serializeHabits";

// The data is one text, too long for one value on Android. Each write stores its pieces under a new
// generation and then the head that names them: until that moment the old generation is the data.

export const HABITS_STORAGE_KEY = "@vererazu/habits-v2";
/** The whole text in one value. It stays after its move, and is never read again. */
export const LEGACY_HABITS_STORAGE_KEY = "@vererazu/habits-v1";
export const HABITS_PIECE_CHARS = 262_144;

/** The storage answered, and what it holds cannot be read as it is. */
export class DamagedHabitsError extends Error {
  constructor(fault: string) {
    super(`${fault}; preserve the original data`);
  }
}

interface HabitsStorageHead {
  layout: 1;
  generation: number;
  pieces: number;
  length: number;
}

/**
 * Held round every use of the stored habits. It outlives a store: a second tab, or the store of a
 * retried start, would otherwise remove pieces that a head is about to name.
 */
export const withHabitStorageLock = createLock("habits");

export function habitsPieceKey(generation: number, index: number): string {
  return `${HABITS_STORAGE_KEY}/${generation}/${index}`;
}

/** Never between the halves of a surrogate pair, which a store would not keep. */
export function splitHabitsText(text: string, size = HABITS_PIECE_CHARS): string[] {
  if (size < 2) throw new RangeError("Invalid habits piece size");
  const pieces: string[] = [];
  for (let start = 0; start < text.length;) {
    const end = Math.min(start + size, text.length);
    const cut = end < text.length && /[\uD800-\uDBFF]/.test(text.charAt(end - 1)) ? end - 1 : end;
    pieces.push(text.slice(start, cut));
    start = cut;
  }
  return pieces;
}

function pieceKeys(head: HabitsStorageHead): string[] {
  return Array.from({ length: head.pieces }, (_, index) => habitsPieceKey(head.generation, index));
}

async function readHead(storage: KeyValueStore): Promise<HabitsStorageHead | null> {
  const text = await storage.getItem(HABITS_STORAGE_KEY);
  if (text === null) return null;
  const fields = asFields(parseJson(text)) ?? {};
  const generation = asInteger(fields.generation, 1);
  const pieces = asInteger(fields.pieces, 0);
  const length = asInteger(fields.length, 0);
  // A newer app's habits are sound, and no repair may touch them.
  if (asInteger(fields.layout, 2)) throw new Error("Invalid habits head; preserve the original data");
  if (fields.layout !== 1 || generation === null || pieces === null || length === null) {
    throw new DamagedHabitsError("Invalid habits head");
  }
  return { layout: 1, generation, pieces, length };
}

/** The text is null when nothing is stored. */
export async function readHabitsText(storage = keyValueStore) {
  const head = await readHead(storage);
  if (!head) return { text: await storage.getItem(LEGACY_HABITS_STORAGE_KEY), legacy: true, head };
  const incomplete = "Incomplete habits pieces";
  // A damaged count must not make us ask for billions of keys.
  if (head.pieces > head.length) throw new DamagedHabitsError(incomplete);
  const keys = pieceKeys(head);
  const stored = keys.length > 0 ? await storage.multiGet(keys) : undefined;
  const pieces = keys.map((key) => stored?.get(key));
  if (pieces.some((piece) => typeof piece !== "string")) {
    throw new DamagedHabitsError("Missing habits piece");
  }
  const text = pieces.join("");
  if (text.length !== head.length) throw new DamagedHabitsError(incomplete);
  return { text, legacy: false, head };
}

/** Whether any habit is stored. It changes nothing, and fails on data that cannot be read. */
export function hasSavedHabitActivity(storage = keyValueStore): Promise<boolean> {
  return withHabitStorageLock(async () => {
    const { text } = await readHabitsText(storage);
    if (text === null) return false;
    const data = parseHabitsData(JSON.parse(text));
    if (!data) throw new Error("Invalid stored habits");
    return data.habits.length > 0;
  });
}

/** One store's view of the stored habits. Its caller holds the lock. */
export function createHabitStorage(storage = keyValueStore) {
  /** The head of the data that this store holds. Data that was refused leaves it as it was. */
  let known: HabitsStorageHead | null = null;

  async function loadHabits(): Promise<HabitsData> {
    const { text, legacy, head } = await readHabitsText(storage);
    if (text === null) {
      known = null;
      return { ...EMPTY_HABITS_DATA, habits: [] };
    }
    const stored = parseJson(text);
    const data = parseHabitsData(stored);
    if (!data) {
      const fault = "Invalid stored habits";
      const isNewer = asInteger(asFields(stored)?.version, EMPTY_HABITS_DATA.version + 1) !== null;
      throw isNewer ? new Error(`${fault}; preserve the original data`) : new DamagedHabitsError(fault);
    }
    if (legacy || !head || asFields(stored)?.version !== data.version) {
      await write(JSON.stringify(data), head);
    } else {
      known = head;
      await removeStalePieces(head).catch(() => undefined);
    }
    return data;
  }

  async function write(text: string, previous: HabitsStorageHead | null): Promise<void> {
    const pieces = splitHabitsText(text);
    const generation = (previous?.generation ?? 0) + 1;
    const head: HabitsStorageHead = { layout: 1, generation, pieces: pieces.length, length: text.length };
    await storage.multiSet(pieces.map((piece, index) => [habitsPieceKey(generation, index), piece]));
    await storage.setItem(HABITS_STORAGE_KEY, JSON.stringify(head));
    known = head;
    if (previous) await storage.multiRemove(pieceKeys(previous)).catch(() => undefined);
  }

  async function removeStalePieces(head: HabitsStorageHead): Promise<void> {
    const own = new Set(pieceKeys(head));
    const stale = (await storage.allKeys()).filter(
      (key) => key.startsWith(`${HABITS_STORAGE_KEY}/`) && !own.has(key),
    );
    if (stale.length > 0) await storage.multiRemove(stale);
  }

  return {
    loadHabits,
    /** What somebody else has stored since this store last read or wrote; null when nobody has. */
    async loadNewerHabits(): Promise<HabitsData | null> {
      return JSON.stringify(await readHead(storage)) === JSON.stringify(known) ? null : loadHabits();
    },
    async persistHabits(data: HabitsData): Promise<void> {
      await write(serializeHabits(data), known ?? (await readHead(storage)));
    },
    /** Puts what `salvage` reads in the place of damaged data. */
    async replaceHabits(
      salvage: (storage: KeyValueStore) => Promise<{ data: HabitsData; generation: number }>,
    ): Promise<void> {
      const { data, generation } = await salvage(storage);
      await write(serializeHabits(data), { layout: 1, generation, pieces: 0, length: 0 });
    },
  };
}
