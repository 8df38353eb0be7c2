/*
 * Checks where isolates and no-break spaces are put around Latin words, formulas and signed
 * numbers in Arabic sentences, with the invisible characters made visible.
 */
import { isolateLatin } from "./isolateLatin";

/** ⟦ ⟧ stand for an isolate, ~ for a no-break space. */
const shown = (text: string) =>
  text.replaceAll("\u2066", "⟦").replaceAll("\u2069", "⟧").replaceAll("\u00A0", "~");

// "10-20" has no letter, mathematical symbol or leading sign and stays bare, while the true minus
// in "10 − 2" makes it a formula. The last formula has 26 characters, over the limit of 24, so it
// keeps ordinary spaces.
test.each([
  ["ادرس Unit 3 اليوم", "ادرس ⟦Unit 3⟧ اليوم"],
  ["ادرس وEnglish", "ادرس و~⟦English⟧"],
  ["إذا كان x = 5 فإن", "إذا كان ⟦x~=~5⟧ فإن"],
  ["الناتج -5 تقريبا", "الناتج~⟦-5⟧ تقريبا"],
  ["الصفحات 10-20 في العام 2024", "الصفحات 10-20 في العام 2024"],
  ["الفرق 10 − 2", "الفرق ⟦10~−~2⟧"],
  ["وزنه \u200E5 kg\u200F.", "وزنه ⟦5 kg⟧."],
  ["راجع f(x).", "راجع ⟦f(x)⟧."],
  ["(مثل API)", "(مثل ⟦API⟧)"],
  ["(API) مثلا", "(⟦API⟧) مثلا"],
  ["فك (a+b)² ثم √x", "فك ⟦(a+b)²⟧ ثم ⟦√x⟧"],
  ["بلغة C++ أو C#.", "بلغة ⟦C++⟧ أو ⟦C#⟧."],
  ["هي a + b + c + d + e + f = 21", "هي ⟦a + b + c + d + e + f = 21⟧"],
])("%s", (text, expected) => {
  const isolated = isolateLatin(text);
  expect(shown(isolated)).toBe(expected);
  // A second pass must change nothing: finished isolates are copied as they are.
  expect(isolateLatin(isolated)).toBe(isolated);
});
