/*
 * Checks the offered replies against the request and the answer before them, mostly at the borders
 * of the length limit and of the word lists.
 */
import { quickReplies } from "./quickReplies";

const LONG = "ك".repeat(300);

// One letter less than LONG gives no replies. The request that ends in a space is trimmed and
// matches at its end, while the longer word that begins with the same letters doesn't match.
test.each([
  ["مرحبا", "أهلًا. هل نبدأ الآن؟ ", ["yes", "no"]],
  ["اشرح الكسور", `${LONG}. أي جزء أصعب؟`, []],
  ["اشرح الكسور", LONG, ["more", "quiz"]],
  ["اشرح الكسور", LONG.slice(1), []],
  ["أريد حل ", LONG, ["more", "quiz"]],
  ["أريد حلوى", LONG, []],
  ["An ESSAY please", LONG, ["shorter", "simpler"]],
])("after %s (%#)", (request, answer, expected) => {
  const lines = [
    { id: "u", role: "user", text: request },
    { id: "a", role: "assistant", text: answer },
  ];
  expect(quickReplies(lines)).toEqual(expected);
});

test("a picture is a study request, but a page's explanation is no answer to it", () => {
  const after = (id: string) =>
    quickReplies(
      [
        { id: "u", role: "user", text: "" },
        { id, role: "assistant", text: LONG },
      ],
      (line) => line === "u",
    );
  // The request has no words, so the picture alone makes it a study request.
  expect(after("a")).toEqual(["more", "quiz"]);
  expect(after("guide:1")).toEqual([]);
});
