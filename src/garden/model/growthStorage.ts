import { asArray, asFields, asInteger } from "@/core/parse";
import type { KeyValueStore } from "@/platform/keyValue";
import type { GrowthState } from "./growthState";
import { parseGrowthState, parseGrowthValue } from "./parseGrowthState";

export const GROWTH_STORAGE_KEY = "@vererazu/focus-growth/v4";
/** The whole garden as one text. */
export const LEGACY_GROWTH_STORAGE_KEY = "@vererazu/focus-growth/v3";
export const GROWTH_PIECE_PLANTS = 250;
export const GROWTH_PIECE_CYCLES = 500;
/** A damaged count must not make us ask for billions of keys. */
const MAX_PIECES = 10_000;
const INVALID_HEAD = "Invalid focus growth head";

/** The storage answered, and what it holds is no garden. */
export class DamagedGrowthError extends Error {}

type Pieces = readonly (readonly unknown[])[];

export function growthPieceKey(index: number): string {
  return `${GROWTH_STORAGE_KEY}/plants/${index}`;
}

export function cyclePieceKey(index: number): string {
  return `${GROWTH_STORAGE_KEY}/cycles/${index}`;
}

/**
 * The garden as a head and pieces, so that a change writes little however large it has grown.
 * The head keeps only the newest cycles: ten busy years of them would near the 2 MB that Android can read.
 */
export function createGrowthStorage(storage: KeyValueStore) {
  let written: Pieces = [];
  let writtenCycles: Pieces = [];

  async function readPieces<Piece>(
    count: number,
    keyOf: (index: number) => string,
    asPiece: (value: unknown) => Piece | null,
  ): Promise<Piece[]> {
    if (count === 0) return [];
    const keys = Array.from({ length: count }, (_, index) => keyOf(index));
    const texts = await storage.multiGet(keys);
    return keys.map((key) => {
      const text = texts.get(key) ?? null;
      if (text === null) throw new DamagedGrowthError("Missing focus growth piece");
      const piece = asPiece(parsing(() => JSON.parse(text)));
      if (!piece) throw new DamagedGrowthError("Invalid focus growth piece");
      return piece;
    });
  }

  return {
    /** `isLegacy`: it has still to be written in pieces. */
    async read(): Promise<{ state: GrowthState; isLegacy: boolean }> {
      const text = await storage.getItem(GROWTH_STORAGE_KEY);
      if (text === null) {
        const legacy = await storage.getItem(LEGACY_GROWTH_STORAGE_KEY);
        return { state: parsing(() => parseGrowthState(legacy)), isLegacy: legacy !== null };
      }
      const head = asFields(parsing(() => JSON.parse(text)));
      const count = asInteger(head?.pieces, 0, MAX_PIECES);
      const cycleCount = asInteger(head?.cyclePieces ?? 0, 0, MAX_PIECES);
      const rest = asFields(head?.state);
      // A newer app's garden is sound, and no repair may touch it.
      if (asInteger(head?.layout, 2) || asInteger(rest?.version, 4)) throw new Error(INVALID_HEAD);
      if (head?.layout !== 1 || count === null || cycleCount === null || !rest) {
        throw new DamagedGrowthError(INVALID_HEAD);
      }
      const pieces = await readPieces(count, growthPieceKey, asArray);
      const older = await readPieces(cycleCount, cyclePieceKey, asFields);
      const newest = asFields(rest.cycles);
      const cycles = newest && Object.assign({}, ...older, newest);
      const state = parsing(() => parseGrowthValue({ ...rest, cycles, plants: pieces.flat() }));
      written = pieces;
      writtenCycles = older.map((piece) => Object.values(piece));
      return { state, isLegacy: false };
    },

    /** In one write: a restore moves flowers into new pieces, which the old head would not count. */
    async write({ plants, ...state }: GrowthState): Promise<void> {
      const pieces = cutIntoPieces(plants, GROWTH_PIECE_PLANTS);
      const older = cutIntoPieces(Object.entries(state.cycles), GROWTH_PIECE_CYCLES);
      const newest = older.pop() ?? [];
      const memories = older.map((piece) => piece.map(([, memory]) => memory));
      const head = {
        layout: 1,
        pieces: pieces.length,
        ...(older.length > 0 && { cyclePieces: older.length }),
        state: { ...state, cycles: Object.fromEntries(newest) },
      };
      const entries: [string, unknown][] = [];
      for (const at of findChanged(pieces, written)) entries.push([growthPieceKey(at), pieces[at]]);
      for (const at of findChanged(memories, writtenCycles)) {
        entries.push([cyclePieceKey(at), Object.fromEntries(older[at]!)]);
      }
      entries.push([GROWTH_STORAGE_KEY, head]);
      await storage.multiSet(entries.map(([key, value]) => [key, JSON.stringify(value)]));
      written = pieces;
      writtenCycles = memories;
    },
  };
}

function parsing<T>(parse: () => T): T {
  try {
    return parse();
  } catch (error) {
    throw new DamagedGrowthError((error as Error).message, { cause: error });
  }
}

function cutIntoPieces<Item>(items: readonly Item[], size: number): Item[][] {
  return Array.from({ length: Math.ceil(items.length / size) }, (_, index) =>
    items.slice(index * size, (index + 1) * size),
  );
}

/** The pieces that don't hold the very same records as before. */
function findChanged(pieces: Pieces, before: Pieces): number[] {
  return pieces.flatMap((piece, index) => {
    const old = before[index];
    return piece.length === old?.length && piece.every((item, at) => item === old[at]) ? [] : [index];
  });
}
