/*
 * Pins down the boundaries of three pure helpers for making cards: turning typed fields into
 * material or a refusal text, finding a video link within a message, and writing a video's cards
 * into one bounded memory text. Nothing is mocked or shared between tests. Refusals are compared
 * with the app's own strings, so rewording one does not break a case.
 */
import type { PickedPdf } from "@/companion/cards/pdfPages";
import { appStrings } from "@/core/texts/appStrings";
import { cardsTaskMaterial } from "./cardsTask";
import { videoCardsMemory } from "./videoCardsMemory";
import { youTubeLinkIn } from "./youTubeLinkIn";

const texts = appStrings.smartWyla.tools;
const pdf = { name: "كتاب", pageCount: 12 } as PickedPdf;
const pages = (from: string, to: string) => ({ source: "pdf", pdf, from, to }) as const;

// The lower text limit counts trimmed characters, the upper one counts them untrimmed: 50 letters
// and a space make 51 and are refused. Page ranges include both ends, so 8 to 12 is five pages and
// passes, while 1 to 6 is six. An empty end page becomes 0 through Number.
test.each([
  [{ source: "text", text: ` ${"س".repeat(39)} ` }, texts.shortText],
  [
    { source: "text", text: ` ${"س".repeat(40)} ` },
    { kind: "text", text: "س".repeat(40) },
  ],
  [{ source: "text", text: `${"س".repeat(50)} ` }, texts.longText(50)],
  [
    { source: "youtube", text: " abcdefghijk " },
    { kind: "video", videoId: "abcdefghijk" },
  ],
  [{ source: "youtube", text: "شاهد youtu.be/abcdefghijk" }, texts.invalidLink],
  [pages("8", "12"), { kind: "pdf", pdf, from: 8, to: 12 }],
  [pages("1", "6"), texts.invalidPages(5)],
  [pages("0", "2"), texts.invalidPages(5)],
  [pages("1.5", "2"), texts.invalidPages(5)],
  [pages("1", ""), texts.invalidPages(5)],
  [pages("12", "13"), texts.invalidPages(5)],
  [{ source: "photo", material: { kind: "text", text: "من مصدر سابق" } }, texts.sourceNeeded],
] as const)("the material of %j", (fields, material) => {
  expect(cardsTaskMaterial({ text: "", from: "1", to: "", ...fields }, 5, 50)).toEqual(material);
});

test.each([
  ["انظر HTTPS://M.YouTube.com/watch?v=abcdefghijk&t=9 الآن", "HTTPS://M.YouTube.com/watch?v=abcdefghijk&t=9"],
  ["youtube.com/@teacher ثم <youtu.be/abcdefghijk>", "youtu.be/abcdefghijk"],
  ["abcdefghijk", null],
])("the video in %s", (text, link) => {
  expect(youTubeLinkIn(text)).toBe(link);
});

test("a video's memory lists its cards up to the first that does not fit", () => {
  // The 1900-letter card overflows once the heading is added, and the loop stops there, so the
  // short card after it is left out although it would fit.
  const cards = [
    { front: "عاصمة  مصر\n{{القاهرة}}", back: " " },
    { front: "نفسه", back: "نفسه" },
    { front: "سؤال", back: "جواب" },
    { front: "س".repeat(1900), back: "" },
    { front: "قصير", back: "" },
  ];
  expect(videoCardsMemory(" مصر ", cards).split("\n")).toEqual([
    appStrings.smartWyla.videoCardsMemory("مصر"),
    "- عاصمة مصر القاهرة",
    "- نفسه",
    "- سؤال — جواب",
  ]);
});
