/*
 * Latin words in the first sentence stay in the summary untouched; only Latin runs in the credits
 * get direction isolates.
 */
import { splitPackDescription } from "./splitPackDescription";

test.each([
  [
    "أولى. ثانية؟ من Word List (CC BY 4.0).",
    "أولى. ثانية؟",
    "من \u2068Word List\u2069 (\u2068CC BY 4.0\u2069).",
  ],
  ["كلمات TOEFL لعام 2.5\nسطر ثان ", "كلمات TOEFL لعام 2.5\nسطر ثان", ""],
  ["وصف\nA", "وصف", "\u2068A\u2069"],
])("%j", (text, summary, credits) => {
  expect(splitPackDescription(text)).toEqual({ summary, credits });
});
