/*
 * Remembers pack covers between runs as one JSON record behind a quiet key, so a failed read gives
 * no covers instead of an error.
 */
import { asFields, parseJson } from "@/core/parse";
import { type PackCatalog, type PackCoverImage, parsePackCover } from "./packCatalog";
import { createQuietKey } from "./quietKey";

export const PACK_COVERS_KEY = "@ostrel/cards/pack-covers/v1";

/** By pack id. A deck keeps its cover when its pack leaves the catalog. */
export type PackCovers = Readonly<Record<string, PackCoverImage>>;

const stored = createQuietKey(PACK_COVERS_KEY);

export function parsePackCovers(text: string | null): PackCovers {
  const entries = Object.entries(asFields(parseJson(text ?? "")) ?? {});
  return Object.fromEntries(
    entries.flatMap(([packId, value]) => {
      // An unreadable cover is dropped alone, and the others stay.
      const cover = parsePackCover(value);
      return cover ? [[packId, cover]] : [];
    }),
  );
}

export const loadPackCovers = (): Promise<PackCovers> => stored.read().then(parsePackCovers);
export const savePackCovers = (covers: PackCovers): Promise<void> => stored.write(covers);

export function mergePackCovers(known: PackCovers, catalog: PackCatalog): PackCovers {
  // Works on a copy: the session compares the result with known to decide whether to save, and
  // changing known itself would hide the difference.
  const covers = { ...known };
  for (const { id, cover } of catalog.packs) {
    if (cover) covers[id] = cover;
    else delete covers[id];
  }
  return covers;
}
