/*
 * Checks how card texts are cleaned and cut, and which contents normalizeCardContent accepts. The
 * cases start from one valid basic card and change only the fields they are about.
 */
import { cleanText, normalizeCardContent } from "./cardContent";

const image = { id: "a".repeat(64), width: 1600, height: 900 };
const content = { kind: "basic", front: "ما العاصمة؟", back: "عمّان", hint: "" };

// Blanks go before a line end but stay at the start of the next line. The emoji takes two code
// units, so a limit of 3 would split it and drops it whole, while 4 keeps it.
test.each([
  ["line ends", " a \t\r\n b\rc ", 20, "a\n b\nc"],
  ["a cut after a blank", "ab cd", 3, "ab "],
  ["an emoji at the cut", "ab😀", 3, "ab"],
  ["an emoji that fits", "ab😀", 4, "ab😀"],
])("cleaning a text with %s", (_case, text, max, cleaned) => {
  expect(cleanText(text, max)).toBe(cleaned);
});

// The run has no line end behind it, the case in which a pattern that retries from each blank
// takes time that grows with the square of the length.
test("a long run of blanks in a shared deck does not hold up the app", () => {
  const start = performance.now();
  expect(cleanText(`a${" ".repeat(200_000)}b`, 1)).toBe("a");
  expect(performance.now() - start).toBeLessThan(2000);
});

// In the last case 495 letters and the 8 characters of the mark make 503. The cut at 500 leaves an
// opening without its closing braces, so nothing is hidden.
test.each([
  ["a basic card without an answer", { back: " " }, false],
  ["an answer that is a picture", { back: "", backImage: image }, true],
  ["a picture too wide", { frontImage: { ...image, width: 1601 } }, false],
  ["a question that is a picture", { front: "", frontImage: image }, true],
  ["a cloze without a mark", { kind: "cloze" }, false],
  ["a cloze whose only mark is blank", { kind: "cloze", front: "في {{ }} شيء" }, false],
  ["a cloze without a back", { kind: "cloze", front: "{{عمّان}} عاصمة", back: "" }, true],
  ["a mark that the limit cuts", { kind: "cloze", front: `${"a".repeat(495)}{{word}}` }, false],
])("%s", (_case, change, valid) => {
  expect(normalizeCardContent({ ...content, ...change }) !== null).toBe(valid);
});

test("a removed picture is told from one that was never mentioned", () => {
  expect(normalizeCardContent({ ...content, frontImage: null })).toEqual({ ...content, frontImage: null });
  // Checked by property, because toEqual treats a key that is undefined like one that is absent.
  expect(normalizeCardContent(content)).not.toHaveProperty("frontImage");
});
