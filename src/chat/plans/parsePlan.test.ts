/*
 * Covers the parsing of a whole plan: refusal codes and their precedence, the texts whose digits
 * change, and the choices that are dropped. Beyond that it tests freshness, the signature of
 * actions, and the card material taken from a conversation. The plan cases start from one small
 * valid plan and replace the part under test.
 */
import { actionSignature } from "./actionSignature";
import { dialogueCardMaterial } from "./dialogueCardMaterial";
import { parsePlan } from "./parsePlan";
import { planIsFresh } from "./planIsFresh";

/**
 * Valid by itself, so a refusal in the table comes from the part that a row replaces.
 */
const plan = { id: "plan_1", createdAt: 1000, message: "", actions: [] };
const pause = { kind: "timer.pause", args: {} };
const lookup = { domain: "habits", query: "", id: null, date: null };
const yes = { label: "نعم", reply: "نعم" };
/**
 * Pairs the option with the valid `yes`, since a single one would be refused before it is read.
 */
const offering = (option: object) => ({ choices: { question: "أيها؟", options: [yes, option] } });

// Rows with two faults pin the order: a null `evidence` beside an empty action gives
// `invalid_task`, as the purpose is parsed before the actions, and a wrong action is reported
// before empty choices.
test.each<[object, string]>([
  [{ id: "a b" }, "invalid_plan"],
  [{ id: "a".repeat(101) }, "invalid_plan"],
  [{ createdAt: "1000" }, "invalid_plan"],
  [{ actions: Array(7).fill(pause) }, "invalid_plan"],
  [{ intent: null }, "invalid_intent"],
  [{ intent: ["request"] }, "invalid_intent"],
  [{ evidence: null, actions: [{}] }, "invalid_task"],
  [{ lookups: [lookup, lookup, lookup] }, "invalid_lookup"],
  [{ lookups: [{ ...lookup, id: undefined }] }, "invalid_lookup"],
  [{ lookups: [{ ...lookup, domain: ["habits"] }] }, "invalid_lookup"],
  [{ actions: [pause, { ...pause, why: "" }], choices: {} }, "invalid_action"],
  [{ choices: { question: "أيها؟", options: [yes] } }, "invalid_choices"],
  [offering({ ...yes, action: null }), "invalid_choices"],
  [offering({ label: " ", action: pause }), "invalid_choices"],
  [offering({ label: "لا", action: { kind: "timer.skip", args: {} } }), "invalid_action"],
  [offering({ label: "لا", action: { kind: "timer.extend", args: {} } }), "invalid_duration"],
])("a plan with %j is refused as %s", (change, code) => {
  expect(() => parsePlan({ ...plan, ...change })).toThrow(
    expect.objectContaining({ name: "PlanRefusal", code }),
  );
});

test("what is shown gets the app's digits, the user's own words keep theirs, and the result parses to itself", () => {
  const write = (text: string) => ({ kind: "timer.intention", args: { text } });
  const purpose = { intent: "request", evidence: "اكتب ١٠", task: "", lookups: [lookup] };
  const parsed = parsePlan({
    ...plan,
    ...purpose,
    sourceText: "اكتب ١٠ صفحات",
    message: "كتبت ١٠",
    actions: [write("۱۰ صفحات")],
    choices: {
      question: " أم ٢٠؟ ",
      options: [
        { label: " ٢٠ ", action: write("٢٠") },
        { label: "لا", reply: " ١٠ تكفي" },
      ],
    },
  });
  // `sourceText` is gone, as `parsePlan` builds a new object from the fields it knows. The
  // evidence and the reply keep their Arabic digits, and the reply its leading space.
  expect(parsed).toStrictEqual({
    ...plan,
    ...purpose,
    message: "كتبت 10",
    actions: [write("10 صفحات")],
    choices: {
      question: "أم 20؟",
      options: [
        { label: "20", action: write("20") },
        { label: "لا", reply: " ١٠ تكفي" },
      ],
    },
  });
  expect(parsePlan(JSON.parse(JSON.stringify(parsed)))).toEqual(parsed);
});

test("evidence without an intent is dropped", () => {
  // The empty `lookups` go along with the evidence, and null choices count as none.
  expect(parsePlan({ ...plan, evidence: "أوقف", lookups: [], choices: null })).toStrictEqual(plan);
});

test.each(["quiz.ask", "answer.write", "cards.grade", "cards.revert"])(
  "no option runs %s, and one option alone is no choice",
  (kind) => expect(parsePlan({ ...plan, ...offering({ label: "لا", action: { kind } }) })).toStrictEqual(plan),
);

test("a plan is fresh from a minute before it was made until a quarter of an hour after", () => {
  // The early bound is included and the late one is not: -60,000 is still fresh, 900,000 no longer
  // is.
  const times = [-60_001, -60_000, 899_999, 900_000];
  expect(times.map((now) => planIsFresh({ createdAt: 0 }, now))).toEqual([false, true, true, false]);
});

test("a signature does not depend on the order of the arguments", () => {
  // The kind comes first though it was written last, the argument names are sorted, and null is
  // kept.
  expect(
    actionSignature([{ args: { text: "درس", rounds: null, minutes: 25 }, kind: "timer.configure" }]),
  ).toBe('[{"kind":"timer.configure","args":{"minutes":25,"rounds":null,"text":"درس"}}]');
});

test("cards are made only of real rows, all of them, in the conversation's order", () => {
  const rows = [
    { id: "user:1", text: " ما الخلية؟" },
    { id: "answer:1", text: "[warm] وحدة الحياة." },
    { id: "receipt:1", text: "تم" },
    { id: "answer:2", text: "[sigh]" },
  ];
  expect(dialogueCardMaterial(rows, ["answer:1", "user:1"])).toBe("ما الخلية؟\n\nوحدة الحياة.");
  // The second id spoils the request in a different way each time: a repeated id, a row the app
  // wrote, a text with nothing left once its tag is gone, and an id without a row.
  for (const other of ["user:1", "receipt:1", "answer:2", "answer:3"]) {
    expect(dialogueCardMaterial(rows, ["user:1", other])).toBeNull();
  }
});
