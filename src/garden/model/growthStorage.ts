import { asArray, asFields, asInteger } from "@/core/parse";
import type { KeyValueStore } from "@/platform/keyValue";
import type { GrowthPlant } from "./growthPlant";
import type { GrowthState } from "./growthState";
import { parseGrowthState, parseGrowthValue } from "./parseGrowthState";

export const GROWTH_STORAGE_KEY = "@vererazu/focus-growth/v4";
/** The whole garden as one text. */
export const LEGACY_GROWTH_STORAGE_KEY = "@vererazu/focus-growth/v3";
export const GROWTH_PIECE_PLANTS = 250;

export function growthPieceKey(index: number): string {
  return `${GROWTH_STORAGE_KEY}/plants/${index}`;
}

/** The garden as a head and pieces of flowers, so that a change writes little however large it has grown. */
export function createGrowthStorage(storage: KeyValueStore) {
  let written: readonly (readonly unknown[])[] = [];

  async function readPieces(count: number) {
    if (count === 0) return [];
    const keys = Array.from({ length: count }, (_, index) => growthPieceKey(index));
    const texts = await storage.multiGet(keys);
    return keys.map((key) => {
      const text = texts.get(key) ?? null;
      if (text === null) throw new Error("Missing focus growth piece");
      const piece = asArray(JSON.parse(text));
      if (!piece) throw new Error("Invalid focus growth piece");
      return piece;
    });
  }

  return {
    /** `isLegacy`: it has still to be written in pieces. */
    async read(): Promise<{ state: GrowthState; isLegacy: boolean }> {
      const text = await storage.getItem(GROWTH_STORAGE_KEY);
      if (text === null) {
        const legacy = await storage.getItem(LEGACY_GROWTH_STORAGE_KEY);
        return { state: parseGrowthState(legacy), isLegacy: legacy !== null };
      }
      const head = asFields(JSON.parse(text));
      const count = asInteger(head?.pieces, 0);
      const rest = asFields(head?.state);
      if (head?.layout !== 1 || count === null || !rest) throw new Error("Invalid focus growth head");
      const pieces = await readPieces(count);
      const state = parseGrowthValue({ ...rest, plants: pieces.flat() });
      written = pieces;
      return { state, isLegacy: false };
    },

    /** In one write: a restore moves flowers into new pieces, which the old head would not count. */
    async write({ plants, ...state }: GrowthState): Promise<void> {
      const pieces = cutIntoPieces(plants);
      const changed = pieces.flatMap((piece, index): [string, string][] =>
        isSamePiece(piece, written[index]) ? [] : [[growthPieceKey(index), JSON.stringify(piece)]],
      );
      const head = JSON.stringify({ layout: 1, pieces: pieces.length, state });
      await storage.multiSet([...changed, [GROWTH_STORAGE_KEY, head]]);
      written = pieces;
    },
  };
}

function cutIntoPieces(plants: readonly GrowthPlant[]): GrowthPlant[][] {
  return Array.from({ length: Math.ceil(plants.length / GROWTH_PIECE_PLANTS) }, (_, index) =>
    plants.slice(index * GROWTH_PIECE_PLANTS, (index + 1) * GROWTH_PIECE_PLANTS),
  );
}

function isSamePiece(piece: readonly unknown[], before: readonly unknown[] | undefined): boolean {
  return piece.length === before?.length && piece.every((plant, index) => plant === before[index]);
}
