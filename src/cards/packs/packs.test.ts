/*
 * Checks the pack rules on plain data, from raw server records to what a screen shows or a sync
 * writes. Small builders make a valid record, and a test overrides just the field it is about.
 * Catalog tests go through catalogOf and content tests through parsePackContent, so the unit,
 * sample and sync checks run on parsed data rather than on handmade results. The sync tests
 * compare stored cards with fresh content at a fixed time of 100.
 */
import { testCard } from "@/cards/content/testCards";
import type { Card, CardPackLink, Deck } from "@/cards/content/types";
import {
  asksSubjects,
  findUnit,
  hasOtherExams,
  otherExamNames,
  packDemoCard,
  packUnit,
  rankedUnitPacks,
  sectionUnits,
  startPacks,
} from "./examUnits";
import { type PackCatalog, parsePackCatalog, parsePackSummary } from "./packCatalog";
import { type PackContent, parsePackContent } from "./packContent";
import { experimentHalf, parsePackExperiments } from "./packExperiments";
import { planPackSync } from "./packSync";
import { parseWelcomeTexts, welcomeText } from "./welcomeTexts";

const REVISION = "0123456789abcdef";
const CHAPTER = "ch-0000000a";
/**
 * Pads the number to twelve digits, so card 1 is k-000000000001.
 */
const cardId = (n: number) => `k-${String(n).padStart(12, "0")}`;
const chapter = { id: CHAPTER, title: "فصل", free: true, cardCount: 2 };
const pack = (id: number, rest = {}) => ({
  id: `cp-${id}`,
  revision: REVISION,
  title: `امتحان: مادة ${id}`,
  cardCount: 2,
  shareUrl: "https://app.example/cards/1",
  chapters: [chapter],
  sectionId: "s-1",
  ...rest,
});
const section = { id: "s-1", title: "الثانوية", order: 1, local: true };
/**
 * The cast hides a null, so use this only with input that the parser accepts as a catalog; single
 * bad packs or sections may be in it.
 */
const catalogOf = (packs: unknown[], sections: unknown[] = [section]) =>
  parsePackCatalog({ schemaVersion: 1, sections, packs }) as PackCatalog;

// Each row spoils one thing in a pack that is otherwise accepted. One bad chapter costs the whole
// pack, even beside a good one.
test.each([
  ["no chapters", { chapters: [] }],
  ["a chapter twice", { chapters: [chapter, chapter] }],
  ["one bad chapter", { chapters: [chapter, { ...chapter, id: "x" }] }],
  ["an address that is not safe", { shareUrl: "http://app.example" }],
  ["a long title", { title: "ا".repeat(81) }],
])("a pack with %s is left out", (_, rest) => expect(parsePackSummary(pack(1, rest))).toBeNull());

test("a catalog keeps what can be read, in order", () => {
  const sections = [
    { ...section, order: 2 },
    { id: "s-2", title: "ب" },
    { id: "s-3", title: "أ" },
    { id: "x" },
  ];
  const catalog = catalogOf(
    [pack(1, { revision: "" }), pack(1, { packKind: "comprehensive", shelfOrder: 0 }), 5],
    sections,
  );
  // The two sections without an order come before the one with order 2, and the later s-3 goes
  // ahead of s-2 by its title. The entry with id x is gone.
  expect(catalog.sections.map(({ id }) => id)).toEqual(["s-3", "s-2", "s-1"]);
  expect(catalog.packs).toHaveLength(1);
  expect(Object.keys(catalog.packs[0]!)).not.toEqual(expect.arrayContaining(["kind", "shelfOrder"]));
  // Another schemaVersion refuses the catalog as a whole, unlike a bad entry inside it.
  expect(parsePackCatalog({ schemaVersion: 2, sections: [], packs: [] })).toBeNull();
});

test("an exam with subjects has a unit for each, and the horizon ranks their packs", () => {
  const catalog = catalogOf(
    [
      pack(1, { subject: "math", shelfOrder: 1 }),
      pack(2, { subject: "art" }),
      pack(3, { subject: "math", packKind: "final" }),
      pack(4),
      pack(5, { subject: "math", packKind: "tricks", shelfOrder: 2 }),
      pack(6, { sectionId: "s-6" }),
    ],
    [
      { ...section, examKind: "subjects" },
      { ...section, id: "s-6" },
    ],
  );
  const units = sectionUnits(
    catalog,
    catalog.sections.find(({ id }) => id === "s-1")!,
  );
  // Packs 1, 3 and 5 share the math unit, which takes its title from pack 1 without the part
  // before the colon. Pack 4 has no subject and gets a unit under its own id.
  expect(units.map(({ id, title, packIds }) => [id, title, packIds.length])).toEqual([
    ["s-1:math", "مادة 1", 3],
    ["s-1:art", "مادة 2", 1],
    ["s-1:cp-4", "مادة 4", 1],
  ]);
  // Section s-6 has no examKind, so it asks nothing alone; one section with subjects among those
  // given is enough.
  expect([asksSubjects(catalog, ["s-6"]), asksSubjects(catalog, ["s-6", "s-1"])]).toEqual([false, true]);
  const math = packUnit(catalog, "cp-3")!;
  // With the exam soon, the final comes first, then the tricks, then the pack without a packKind;
  // with weeks left, that last one is the start.
  expect(rankedUnitPacks(catalog, math, "soon").map(({ id }) => id)).toEqual(["cp-3", "cp-5", "cp-1"]);
  expect(startPacks(catalog, math, "weeks").map(({ id }) => id)).toEqual(["cp-1"]);
  // A section without subjects is found by its bare id, and an unknown part after the colon finds
  // nothing.
  expect([findUnit(catalog, "s-6"), findUnit(catalog, "s-6:x")]).toEqual([
    expect.objectContaining({ id: "s-6" }),
    null,
  ]);
});

test("the other exams are told by name, and a further subject of the same one counts too", () => {
  const exams = [1, 2, 3, 4, 5].map((id) => ({ ...section, id: `s-${id}`, title: `م${id}` }));
  const abroad = { ...section, id: "s-6", local: false };
  const catalog = catalogOf(
    [1, 2, 3, 4, 5, 6].map((id) => pack(id, { sectionId: `s-${id}` })),
    [...exams, abroad],
  );
  const first = packUnit(catalog, "cp-1")!;
  // Four other local exams remain besides the first: three are named, and the fourth only sets
  // more.
  expect(otherExamNames(catalog, first)).toEqual({ names: ["م2", "م3", "م4"], more: true });
  expect(hasOtherExams(catalog, first)).toBe(true);

  const single = catalogOf(
    [pack(1, { subject: "math" }), pack(2, { subject: "art" })],
    [{ ...section, examKind: "subjects" }, abroad],
  );
  const math = packUnit(single, "cp-1")!;
  // The other section has no pack here, so there is no exam to name, yet the art pack still counts
  // as something further.
  expect([otherExamNames(single, math), hasOtherExams(single, math)]).toEqual([null, true]);
  // Once the unit holds the art pack too, nothing is left outside it.
  expect(hasOtherExams(single, { ...math, packIds: ["cp-1", "cp-2"] })).toBe(false);
});

const content = (cards: unknown[] | null, rest = {}) => ({
  schemaVersion: 1,
  id: "cp-1",
  revision: REVISION,
  premium: "none",
  chapters: [{ id: CHAPTER, title: "فصل", free: true, cards }],
  ...rest,
});
const given = (n: number, rest = {}) => ({ id: cardId(n), front: `س${n}`, back: `ج${n}`, ...rest });

test("content is refused whole or loses single cards", () => {
  // A repeated id, a broken image or an unusable back loses that card alone, which leaves cards 1
  // and 4.
  const cards = [given(1), given(1), given(2, { frontImage: { id: "x" } }), given(3, { back: "" }), given(4)];
  expect(parsePackContent(content(cards), "cp-1")?.chapters[0]?.cards?.map(({ id }) => id)).toEqual([
    cardId(1),
    cardId(4),
  ]);
  // A pack id other than the one asked for, or a premium value outside the known states, refuses
  // everything.
  expect(parsePackContent(content(cards), "cp-2")).toBeNull();
  expect(parsePackContent(content(cards, { premium: "free" }), "cp-1")).toBeNull();
  const many = (count: number) => Array.from({ length: count }, (_, n) => given(n));
  // The limit is inclusive, and one card more refuses the content instead of cutting it short.
  expect(parsePackContent(content(many(10_000)), "cp-1")).not.toBeNull();
  expect(parsePackContent(content(many(10_001)), "cp-1")).toBeNull();
});

describe("a sync", () => {
  // The cast is enough because the plan reads the id of an existing deck, copies its other fields
  // and replaces its pack.
  const deck = { id: "d-cp-1", title: "حزمتي" } as Deck;
  const parse = (cards: unknown[] | null) => parsePackContent(content(cards), "cp-1") as PackContent;
  const link = (n: number, rest: Partial<CardPackLink> = {}): CardPackLink => ({
    cardId: cardId(n),
    chapterId: CHAPTER,
    free: true,
    retired: false,
    syncedVersion: 1,
    ...rest,
  });
  // Stored cards match given(n) in words and are at version 1, equal to syncedVersion, so they
  // count as unedited unless a test raises the version.
  const stored = (n: number, rest: Partial<Card> = {}) =>
    testCard(`c-${cardId(n)}`, deck.id, { front: `س${n}`, back: `ج${n}`, pack: link(n), ...rest });
  const plan = (cards: Card[], fresh: unknown[] | null) =>
    planPackSync({ deck, title: "", sortOrder: 0, cards, content: parse(fresh), now: 100 });

  test("writes nothing for what is the same, and never touches the user's words", () => {
    // Version 2 over syncedVersion 1 marks both cards as edited: one has new words in the pack,
    // the other has left it.
    const edited = stored(2, { front: "كلماتي", version: 2 });
    const dropped = stored(4, { front: "كلماتي", version: 2 });
    const { updates, inserts } = plan(
      [stored(1), edited, dropped],
      [given(1), given(2, { front: "جديد" }), given(3)],
    );
    expect(updates).toEqual([]);
    expect(inserts).toMatchObject([{ id: `c-${cardId(3)}`, createdAt: 103, version: 1 }]);
  });

  test("changes, retires and brings back", () => {
    const back = stored(3, { pack: link(3, { retired: true }) });
    // Card 1 has a new back, card 2 is missing from the content, and card 3 returns after being
    // retired.
    const changes = plan([stored(1), stored(2), back], [given(1, { back: "أدق" }), given(3)]);
    expect(changes).toMatchObject({
      added: 0,
      retired: 1,
      deck: { title: "حزمتي", pack: { complete: true } },
    });
    // Updates follow the content first and then the cards that left it. Only card 1 goes to
    // version 2, since the others change in their link alone.
    expect(changes.updates.map(({ card }) => [card.version, card.back, card.pack!.retired])).toEqual([
      [2, "أدق", false],
      [1, "ج3", false],
      [1, "ج2", true],
    ]);
  });

  test("keeps the cards of a chapter that came without them", () => {
    // Null cards mean a chapter that has not arrived, so card 1 is not taken for dropped and the
    // deck stays incomplete.
    const { updates, deck: next } = plan([stored(1)], null);
    expect([updates, next.pack?.complete]).toEqual([[], false]);
  });
});

test("a card shows as a sample only when it reads well on one line", () => {
  const sample = (card: object) => packDemoCard(parsePackContent(content([given(1, card)]), "cp-1")!, "حزمة");
  // The line break in the question becomes a space, while the answer is cut to its first line with
  // text.
  expect(sample({ front: "ما\n العاصمة؟", back: "\nالقاهرة\nمصر" })).toEqual({
    question: "ما العاصمة؟",
    answer: "القاهرة",
    source: "حزمة",
  });
  expect([sample({ front: "ا".repeat(57) }), sample({ front: "**ما**" }), sample({ front: "س…" })]).toEqual([
    null,
    null,
    null,
  ]);
});

test("the server's texts may only fill in their own words", () => {
  // The same placeholder is kept in studySubtitle and refused in examHint, and a refused text does
  // not take the others with it.
  const texts = parseWelcomeTexts({
    studySubtitle: "{exam}: {count}",
    examHint: "{exam}",
    openingTitleExams: "<b>",
  });
  expect(texts).toEqual({ studySubtitle: "{exam}: {count}" });
  expect(welcomeText(texts, "studySubtitle", { exam: "الثانوية", count: "0" })).toBe("الثانوية: 0");
  // A placeholder without a value gives null, so a half-filled text is not shown.
  expect(welcomeText(texts, "studySubtitle", { exam: "الثانوية" })).toBeNull();
});

test("unknown arms fall back, and an installation keeps its half", () => {
  expect(parsePackExperiments({ welcomeV2: "ALL" })?.welcomeV2).toBe("off");
  // Twenty seeds must reach both halves; how evenly they split is not checked.
  const halves = new Set(Array.from({ length: 20 }, (_, seed) => experimentHalf(String(seed), "welcome_v2")));
  expect(halves.size).toBe(2);
});
