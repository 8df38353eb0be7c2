/*
 * Serves a catalog of card packs, the contents of single packs and the files their cards use.
 * Packs live in a map that the routes read on each request, and summaries, revisions and card ids
 * are derived from them at that moment, so a change to a pack shows in the next answer. The
 * catalog also carries the `tests` and `extras` objects, which callers fill in place.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { packChapterId, PACKS, SECTIONS } from "../packs/packShelf";
import type { ShelfCard, ShelfPack } from "../packs/shelfPack";
import { refuse } from "../reply";
import { CONTENT_ROOT } from "../route";
import type { Handler, StandIn } from "../standIn";
import uploads, { sha256 } from "./uploads";

export const CATALOG_ROUTE = `GET ${CONTENT_ROOT}/card-packs` as const;
export const PACK_ROUTE = `GET ${CONTENT_ROOT}/card-packs/:id` as const;
export const PACK_CONTENT_ROUTE = `POST ${CONTENT_ROOT}/card-packs/:id/content` as const;
export const PACK_FILE_ROUTE = "GET /wp-content/uploads/vardel-card-packs/:name";

/** In no catalog; a link to it is refused for the region. */
export const FOREIGN_PACK_ID = "cp-9";

const FILES = join(__dirname, "../packs/files");

export default function cardPacks(server: StandIn) {
  const packs = new Map(PACKS.map((pack) => [`cp-${pack.number}`, pack]));
  /** Summaries of self tests, for their own service to fill. */
  const tests: object[] = [];
  /** Further fields of the catalog: `experiments`, `texts`. */
  const extras: Record<string, unknown> = {};
  let isRegionRefused = false;

  const putFile = (name: string, bytes: Buffer) =>
    server.service(uploads).add(`vardel-card-packs/${name}`, bytes);
  // Uploads the shared files once, when the service is created; `spoilFile` later overwrites them
  // under the same name.
  for (const name of readdirSync(FILES)) putFile(name, readFileSync(join(FILES, name)));

  const regionRefusal = () => refuse(403, "card_pack_region_unavailable");

  // Wraps the answer for one pack in the checks that both pack routes need. The region comes
  // before the lookup, so the foreign id gets 403 although no such pack is listed; another unknown
  // id gets 404.
  function aboutPack(answer: (pack: ShelfPack) => object): Handler {
    return ({ params }) => {
      if (isRegionRefused || params.id === FOREIGN_PACK_ID) return regionRefusal();
      const pack = packs.get(params.id!);
      return pack ? { schemaVersion: 1, ...answer(pack) } : refuse(404, "card_pack_not_found");
    };
  }

  server.on(CATALOG_ROUTE, () =>
    isRegionRefused
      ? regionRefusal()
      : { schemaVersion: 1, sections: SECTIONS, packs: [...packs.values()].map(summaryOf), tests, ...extras },
  );
  server.on(
    PACK_ROUTE,
    aboutPack((pack) => ({
      pack: summaryOf(pack),
      section: SECTIONS.find(({ id }) => id === pack.summary?.sectionId),
    })),
  );
  server.on(PACK_CONTENT_ROUTE, aboutPack(contentOf));

  // Stores a changed copy, so the pack objects of the shelf stay as they were. The id must be of a
  // pack in the map.
  function change(id: string, next: (pack: ShelfPack) => Partial<ShelfPack>) {
    const pack = packs.get(id)!;
    packs.set(id, { ...pack, ...next(pack) });
  }

  return {
    tests,
    extras,
    addPack: (pack: ShelfPack) => void packs.set(`cp-${pack.number}`, pack),
    removePack: (id: string) => void packs.delete(id),
    /** A new revision: cards join the first chapter, and those with the given fronts leave. */
    revise(id: string, { add = [], retire = [] }: { add?: ShelfCard[]; retire?: string[] }) {
      // Retired fronts leave every chapter, while added cards go to the end of the first one only.
      // With chapters of 5 and 4 cards, adding 2 and retiring 1 from the second gives 7 and 3.
      change(id, ({ chapters }) => ({
        chapters: Object.fromEntries(
          Object.entries(chapters).map(([title, cards], index) => [
            title,
            [...cards.filter(([front]) => !retire.includes(front)), ...(index === 0 ? add : [])],
          ]),
        ),
      }));
    },
    /** From now on no chapter of the pack comes without its cards. */
    deliverWhole: (id: string) => change(id, () => ({ withheld: [] })),
    refuseRegion: (on = true) => void (isRegionRefused = on),
    /** Adds a picture or clip under its true name, and answers its id. */
    addFile: (bytes: Buffer, extension: string) => putFile(`${sha256(bytes)}.${extension}`, bytes).sha256,
    /** Keeps the file's beginning, so that only its hash gives it away. */
    spoilFile: (name: string) => void putFile(name, readFileSync(join(FILES, name)).subarray(0, 64)),
  };
}

/**
 * The revision is a hash of the chapters alone: changing a card gives a new one, while changing
 * the pack's title or its withheld chapters does not.
 */
function headOf({ number, chapters }: ShelfPack) {
  return { id: `cp-${number}`, revision: sha256(JSON.stringify(chapters)).slice(0, 16) };
}

function chaptersOf({ number, chapters }: ShelfPack) {
  return Object.entries(chapters).map(([title, cards], index) => ({
    head: { id: packChapterId(number, index + 1), title, free: true },
    cards,
  }));
}

/**
 * Counts include the cards of withheld chapters. The pack's own summary is spread last, so its
 * fields win over the derived ones.
 */
function summaryOf(pack: ShelfPack) {
  return {
    ...headOf(pack),
    title: pack.title,
    cardCount: Object.values(pack.chapters).flat().length,
    shareUrl: `https://rooms.test/cards/${pack.number}/`,
    chapters: chaptersOf(pack).map(({ head, cards }) => ({ ...head, cardCount: cards.length })),
    ...pack.summary,
  };
}

function contentOf(pack: ShelfPack) {
  // The id comes from the pack number and the front, so a card keeps it when its back changes or
  // it moves to another chapter, but a new front makes a new card.
  const toCard = ([front, back = "", more]: ShelfCard) => ({
    id: `k-${sha256(`${pack.number}:${front}`).slice(0, 12)}`,
    kind: front.includes("{{") ? "cloze" : "basic",
    front,
    back,
    ...more,
  });
  // A withheld chapter is still listed, with null for its cards, which tells it from an empty
  // chapter.
  const chapters = chaptersOf(pack).map(({ head, cards }) => ({
    ...head,
    cards: pack.withheld?.includes(head.title) ? null : cards.map(toCard),
  }));
  return { ...headOf(pack), premium: "none", chapters };
}
