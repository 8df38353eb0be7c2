/*
 * Checks how a text is split at its marks and how a selection is wrapped in one.
 */
import { clozeParts, wrapCloze } from "./cloze";

// Empty braces stay as text, while a mark with only a blank in it vanishes.
test.each([
  ["في {{ عمّان }} نهر", ["في ", "[عمّان]", " نهر"]],
  ["{{}} و{{ }}", ["{{}} و"]],
  ["{{{كلمة}}}", ["{", "[كلمة]", "}"]],
  ["", []],
])("the parts of %s", (text, parts) => {
  expect(clozeParts(text).map((part) => (part.hidden ? `[${part.text}]` : part.text))).toEqual(parts);
});

// The cursor lands behind the closing braces, or between them when nothing was selected: 2 plus
// two braces is 4.
test.each([
  ["a word chosen backwards", 7, 3, { text: "في {{عمان}} نهر", cursor: 11 }],
  ["nothing", 2, 2, { text: "في{{}} عمان نهر", cursor: 4 }],
  ["past the end", 8, 99, { text: "في عمان {{نهر}}", cursor: 15 }],
])("hiding %s", (_case, a, b, wrapped) => {
  expect(wrapCloze("في عمان نهر", a, b)).toEqual(wrapped);
});
