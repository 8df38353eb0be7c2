/*
 * Checks which rows of a saved talk become cards, both for a lone summary and for questions with
 * replies.
 */
import { revisionCards } from "./revisionCards";

const says = (text: string) => ({ id: text, role: "assistant" as const, text });
const asks = (text: string) => ({ id: text, role: "user" as const, text });

// A lone question gives no card because nothing remains for its back. In the last case the request
// to start a session is not a study question, so its reply is dropped, question mark and all.
test.each([
  [
    "a summary asks its own question",
    [says("الفكرة: القوة كتلة في تسارع.\n\nسؤال للمراجعة: ما قوة 2 كغ بتسارع 3؟")],
    [{ front: "ما قوة 2 كغ بتسارع 3؟", back: "الفكرة: القوة كتلة في تسارع." }],
  ],
  [
    "a label above the question belongs to neither side",
    [says("القوة كتلة في تسارع.\nسؤال للمراجعة:\nما وحدة القوة؟")],
    [{ front: "ما وحدة القوة؟", back: "القوة كتلة في تسارع." }],
  ],
  ["a summary without a question", [says("الفكرة: القوة كتلة في تسارع.")], []],
  ["a summary that is nothing but a question", [says("ما القوة؟")], []],
  [
    "of a talk only what was studied",
    [asks("اشرح القوة"), says("كتلة في تسارع."), asks("ابدأ جلسة"), says("بدأتها. هل أزيد؟")],
    [{ front: "اشرح القوة", back: "كتلة في تسارع." }],
  ],
])("%s", (_case, rows, cards) => {
  expect(revisionCards(rows)).toEqual(cards);
});
