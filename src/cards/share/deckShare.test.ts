/*
 * Checks shared deck files from both ends: what is written and read back, which files are refused
 * and with which code, and how file names, size bounds and picked copies are handled. Fakes stand
 * in for files, pickers and sharing.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import { files } from "@/platform/files.fake";
import { pickers } from "@/platform/pickers.fake";
import { sharedFiles } from "@/platform/share.fake";
import { createDeckShare, deckShareFileName, parseDeckShare } from "./deckShare";
import { pickDeckFile, shareDeckFile } from "./deckShareFile";

/**
 * `rest` is spread last, so each case overrides just the fields it names in a file that is
 * otherwise valid.
 */
const file = (rest: object) =>
  JSON.stringify({
    format: "ostrel-cards",
    version: 1,
    title: "t",
    cards: [{ front: "a", back: "b" }],
    ...rest,
  });

test("a deck comes back with its chapters; what is only a picture is skipped", () => {
  const deck = testDeck("d", { title: "أحياء", chapters: [{ id: "ch-00000001", title: "الخلية" }] });
  // The second card names a chapter that the deck lacks and comes back with null. The third has no
  // front and counts as skipped; the fourth belongs to another deck and is not counted at all.
  const cards = [
    testCard("1", "d", { front: "س", back: "ج", hint: "ت", chapterId: "ch-00000001" }),
    testCard("2", "d", { kind: "cloze", front: "{{x}}", back: "", chapterId: "ch-0000000f" }),
    testCard("3", "d", { front: "" }),
    testCard("4", "other"),
  ];
  expect(parseDeckShare(createDeckShare(deck, cards))).toEqual({
    status: "ok",
    skipped: 1,
    deck: {
      title: "أحياء",
      chapters: ["الخلية"],
      cards: [
        { kind: "basic", front: "س", back: "ج", hint: "ت", chapter: 0 },
        { kind: "cloze", front: "{{x}}", back: "", hint: "", chapter: null },
      ],
    },
  });
});

// The order of the checks shows here: a foreign format is refused as such even with version 2, and
// a newer version is reported although the cards are missing.
test.each([
  ["invalid-file", "[1"],
  ["invalid-file", file({ format: "other", version: 2 })],
  ["invalid-file", file({ version: "1" })],
  ["newer-version", file({ version: 2, cards: undefined })],
  ["too-large", file({ cards: Array.from({ length: 10_001 }) })],
  ["empty", file({ cards: [{ kind: "cloze", front: "no gap", back: "" }, 7] })],
])("a file is refused as %s", (code, text) => {
  expect(parseDeckShare(text)).toEqual({ status: "error", code });
});

test("one bad chapter drops them all", () => {
  // The blank second title voids the list, so even the card that pointed to the sound first
  // chapter loses it.
  const read = parseDeckShare(file({ chapters: ["a", " "], cards: [{ front: "a", back: "b", chapter: 0 }] }));
  expect(read).toMatchObject({ deck: { chapters: [], cards: [{ chapter: null }] } });
});

test("a file name holds no path and no half emoji", () => {
  expect(deckShareFileName("../a: b")).toBe(".. a b.qelcards");
  expect(deckShareFileName("/?")).toBe("cards.qelcards");
  // The emoji takes two UTF-16 units, places 60 and 61, so a cut after 60 would leave half of it.
  expect(deckShareFileName(`${"a".repeat(59)}😀`)).toBe(`${"a".repeat(59)}.qelcards`);
});

test("what no receiver would take is not shared", async () => {
  // This letter takes two bytes in UTF-8, which makes 8,400,000 bytes.
  await expect(shareDeckFile("س".repeat(4_200_000), "a.qelcards", "")).rejects.toThrow("too-large");
  expect(sharedFiles).toEqual([]);
});

test("a picked copy is deleted whether it is read or refused", async () => {
  const uri = files.uri("cache", "picked");
  // The second size is one byte more than 8 × 1024 × 1024. It is only what the picker reports, as
  // the file itself holds two bytes both times.
  for (const size of [2, 8_388_609]) {
    await files.write(uri, "{}");
    pickers.document = { uri, size, name: "picked", mimeType: null };
    expect(await pickDeckFile().catch((error: Error) => error.message)).toBe(size === 2 ? "{}" : "too-large");
    expect(await files.size(uri)).toBeNull();
  }
});
