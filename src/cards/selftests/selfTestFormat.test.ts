/*
 * Checks what the parsers of summaries and contents accept, drop or repair. The helpers start from
 * valid data and change one thing at a time, so a different result can be traced to that change.
 */
import { parseSelfTestContent, parseSelfTestSummaries, parseSelfTestSummary } from "./selfTestFormat";

const REVISION = "0123456789abcdef";
const summary = {
  id: "t-1",
  packId: "cp-1",
  title: "نموذج",
  type: "drill",
  questionCount: 5,
  free: true,
  revision: REVISION,
};
const question = { id: "q-1", text: "ما الناتج؟", options: ["1", "2", "3"], correct: 1 };
const parse = (questions: unknown, rest = {}) =>
  parseSelfTestContent(
    { schemaVersion: 1, id: "t-1", revision: REVISION, premium: "none", questions, ...rest },
    "t-1",
  );
/**
 * The unchanged q-2 behind the changed question keeps the content readable. The first id then
 * tells whether the changed question survived.
 */
const first = (change: object, rest = {}) =>
  parse(
    [
      { ...question, ...change },
      { ...question, id: "q-2" },
    ],
    rest,
  )!.questions![0]!;

test.each([
  [{ type: "timed" }, null],
  [{ type: "timed", minutes: 241 }, null],
  [{ type: "timed", minutes: 240 }, 240],
  [{ minutes: 30 }, undefined],
])("a summary with %j", (change, minutes) => {
  const parsed = parseSelfTestSummary({ ...summary, ...change });
  // Null stands for a refused summary, undefined for one accepted without minutes, as when a drill
  // names them.
  expect(parsed && parsed.minutes).toBe(minutes);
});

test("summaries come in their order, each once", () => {
  // Order -1 is out of range and becomes 0, which puts t-2 first. The second t-1 has no order, and
  // the 5 shows that the earlier entry is kept.
  const list = [{ ...summary, order: 5 }, { ...summary, id: "t-2", order: -1 }, summary, null];
  expect(parseSelfTestSummaries(list).map(({ id, order }) => [id, order])).toEqual([
    ["t-2", 0],
    ["t-1", 5],
  ]);
});

test.each([
  [{ options: ["1"] }],
  [{ options: ["1", " "] }],
  [{ correct: 3 }],
  [{ image: "x" }],
  [{ text: "" }],
])("a question with %j is left out", (change) => expect(first(change).id).toBe("q-2"));

test("a question loses only the part that is wrong", () => {
  const passages = [{ id: "p-1", text: " نص " }];
  expect(first({ passage: "p-1", image: null }, { passages })).toMatchObject({ id: "q-1", passage: "p-1" });
  // Two parts go here: the passage is not in the list, and the note at position 1 belongs to the
  // right option.
  expect(first({ passage: "p-2", optionNotes: ["", "صحيح", ""] }, { passages })).toEqual({
    ...question,
    explain: "",
    lock: false,
  });
  expect(first({ optionNotes: ["قريب", "", ""] }).optionNotes).toEqual(["قريب", "", ""]);
});

test("a test without readable questions is no test; one that holds them back is", () => {
  expect([parse([]), parse([{}]), parse("x")]).toEqual([null, null, null]);
  // Questions given as null mean held back, unlike an empty or unreadable list.
  expect(parse(null)?.questions).toBeNull();
  expect(parse([question], { id: "t-2" })).toBeNull();
});
