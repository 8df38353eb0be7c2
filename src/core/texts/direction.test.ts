/*
 * Checks how Latin pieces are marked inside Arabic lines, and how the joining helpers keep words
 * and parts from being split. Results that may carry invisible characters pass through visible
 * first, so that a failure can be read.
 */
import { mixedTitle, rightToLeftLines, rightToLeftText } from "./direction";
import {
  joinCardLine,
  joinWholeParts,
  keepLastWordsTogether,
  keepNumbersWithUnits,
  otherExamsPhrase,
} from "./joining";

/** Marks made visible: ‹ › around a left-to-right run, ¶ at a right-to-left start. */
function visible(text: string): string {
  // The "_" stands for a no-break space. A first-strong isolate has no sign here and would stay
  // invisible.
  return text
    .replaceAll("\u200F", "¶")
    .replaceAll("\u2066", "‹")
    .replaceAll("\u2069", "›")
    .replaceAll("\u00A0", "_");
}

// A run ends at its last letter, digit or closing bracket, so the colon after "Unit 1" stays
// outside. The last title is already isolated and comes back unchanged, without a ¶.
test.each([
  ["الفصل 3", "الفصل 3"],
  ["Biology", "¶‹Biology›"],
  ["أحياء Chapter 2 (A)", "¶أحياء ‹Chapter 2 (A)›"],
  ["Unit 1: الخلية", "¶‹Unit 1›: الخلية"],
  ["مراجعة C++ غدًا", "¶مراجعة ‹C++› غدًا"],
  ["é", "¶‹é›"],
  ["خلية A و B.", "¶خلية ‹A› و ‹B›."],
  ["\u2066Biology\u2069", "‹Biology›"],
])("the title %s", (title, shown) => expect(visible(mixedTitle(title))).toBe(shown));

test("a line is marked once", () => expect(visible(rightToLeftText(rightToLeftText("Hi")))).toBe("¶Hi"));

test("every line of a text starts at the right where its pieces could change places", () => {
  // "12 / 30" has spaces and no Arabic start, so it is marked; "25:00" has neither a space nor
  // Arabic and is left alone.
  expect(visible(rightToLeftLines("Math: الفصل\nالفصل B\n12 / 30\n25:00"))).toBe(
    "¶Math: الفصل\nالفصل B\n¶12 / 30\n25:00",
  );
});

test("numbers stay with their units, last words and whole parts together", () => {
  expect(visible(keepNumbersWithUnits("بعد 5 دقائق 5  دقائق 5 "))).toBe("بعد 5_دقائق 5  دقائق 5 ");
  expect(visible(keepLastWordsTogether("راجع بطاقاتك اليوم"))).toBe("راجع بطاقاتك_اليوم");
  expect(visible(joinCardLine(["", "أ", null, "ب"]))).toBe("أ_· ب");
  expect(visible(joinWholeParts(["5 دقائق اليوم"]))).toBe("5_دقائق اليوم");
  // With two parts, each is bound into a whole, and the plain space after the dot is the one place
  // left to break.
  expect(visible(joinWholeParts(["5 دقائق اليوم", "لم تبدأ"]))).toBe("5_دقائق_اليوم_· لم_تبدأ");
});

test("other exams are named, or told as all of them", () => {
  expect(otherExamsPhrase({ names: ["أ", "ب"], more: true })).toBe("أ وب وغيرها");
  expect(otherExamsPhrase({ names: [], more: true })).toBe("كل امتحاناتك الأخرى");
});
