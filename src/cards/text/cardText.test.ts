/*
 * Checks how Arabic text with Latin words, numbers and formulas is marked for drawing, cut into
 * blocks and searched. The expected strings show the invisible marks as visible signs.
 */
import { cardSearch } from "./cardSearch";
import { cardTextBlocks, displayCardText, isolateClozeText, isolateLeftToRight } from "./displayCardText";
import { cardTextDirection, firstStrongDirection } from "./textDirection";

/**
 * "~" stands for the right-to-left mark, "«" for the start of an isolated left-to-right run and
 * "»" for its end.
 */
const visible = (text: string) =>
  text.replaceAll("\u200F", "~").replaceAll("\u2066", "«").replaceAll("\u2069", "»");

// Unpaired brackets stay outside a run, a line that already has its marks gets no second pair, and
// "5 × 3" counts as left-to-right, so it stays bare.
test.each([
  ["العدد 125 هنا", "~العدد «125» هنا"],
  ["الحد (x+1 هنا", "~الحد («x+1» هنا"],
  ["قيمة f(x)) هنا", "~قيمة «f(x)») هنا"],
  ["القيمة (−3) هنا", "~القيمة «(−3)» هنا"],
  ["قيمة - 5 هنا", "~قيمة - «5» هنا"],
  ["القيمة 50% تقريبا", "~القيمة «50%» تقريبا"],
  ["قال: hello world.", "~قال: «hello world»."],
  ["الجواب… نعم", "~الجواب… نعم"],
  ["الدالة f(x) = x² + 1 متصلة", "~الدالة «f(x) = x² + 1» متصلة"],
  ["مرحبا\n  Hello; world  ", "~مرحبا\n~«  Hello; world  »"],
  ["مرحبا\n\u200F\u2066Hello; world\u2069", "~مرحبا\n~«Hello; world»"],
  ["125", "~«125»"],
  ["", "~"],
  ["5 × 3", "5 × 3"],
])("%j is drawn as %j", (text, drawn) => {
  expect(visible(displayCardText(text).text)).toBe(drawn);
});

test("English sentences get a block of their own, formulas do not", () => {
  const blocks = (text: string) => cardTextBlocks(text).map((b) => `${b.direction} ${visible(b.text)}`);
  expect(blocks("ما معناها؟\nThe cat sat.\nIt was happy.\nقطة")).toEqual([
    "rtl ~ما معناها؟",
    "ltr The cat sat.\nIt was happy.",
    "rtl ~قطة",
  ]);
  // The signs + and = rule out a sentence in the first line; in "a cat" only "cat" counts as a
  // word, as one needs two letters.
  expect(blocks("مرحبا\nab + bc = cd\na cat")).toEqual(["rtl ~مرحبا\n~«ab + bc = cd»\n~«a cat»"]);
});

test("a run crosses the pieces of a text with gaps", () => {
  const same = (parts: string[]) => isolateClozeText(parts, parts).map(visible);
  expect(same(["حل ", "x", " + 2 = 5"])).toEqual(["حل ", "«x", " + 2 = 5»"]);
  expect(same(["أول\n", "The cat", "; on"])).toEqual(["أول\n", "~«The cat", "; on»"]);
  expect(isolateLeftToRight(["abc", "", "def ghi"]).map(visible)).toEqual(["«abc", "", "def ghi»"]);
  // The run is found in the displayed text, so it opens before the placeholder and closes in the
  // next piece.
  expect(isolateClozeText(["حل ", "x", " + 2"], ["حل ", "[…]", " + 2"]).map(visible)).toEqual([
    "حل ",
    "«[…]",
    " + 2»",
  ]);
});

// Western digits are skipped in the search for the first letter, while Arabic-Indic ones already
// count as right-to-left.
test("the first letter and the whole text may disagree on the direction", () => {
  expect(firstStrongDirection("123 abc مرحبا")).toBe("ltr");
  expect(cardTextDirection("123 abc مرحبا")).toBe("rtl");
  expect(firstStrongDirection("١٢٣ abc")).toBe("rtl");
});

test("search overlooks vowel signs, hamzas, case and gaps, but never joins two sides", () => {
  const card = { front: "زار  أَحمد {{Paris}}", back: "مـحـمـد", hint: "" };
  // The blank query becomes empty and matches. "paris محمد" fails because its words stand on
  // different sides, which a line feed keeps apart in the key.
  const found = ["احمد paris", "محمد", " ", "paris محمد", "علي"].map((query) => cardSearch(query)(card));
  expect(found).toEqual([true, true, true, false, false]);
});
