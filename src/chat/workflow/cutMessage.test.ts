/*
 * Checks that an answer cut within a list, a code block or a formula, once parsed as rich text,
 * ends in a paragraph that holds nothing of the broken block, only the notice.
 */
import { richText } from "@/chat/text/richText";
import { appStrings } from "@/core/texts/appStrings";
import { cutMessage } from "./cutMessage";

test.each([
  ["1. أول البنود\n2. ثاني ال", ["number", "number", "paragraph"]],
  ["المثال:\n```\nfor i in ran", ["paragraph", "code", "paragraph"]],
  ["القانون:\n$$\na = b +", ["paragraph", "formula", "paragraph"]],
])("%j ends with a line of its own that says so", (text, kinds) => {
  const blocks = richText(cutMessage({ id: "answer:p", role: "assistant", text }).text);
  expect(blocks.map(({ kind }) => kind)).toEqual(kinds);
  const last = blocks.at(-1)!;
  expect("spans" in last && last.spans[0]!.text).toBe(appStrings.smartWyla.control.answerCut);
});
