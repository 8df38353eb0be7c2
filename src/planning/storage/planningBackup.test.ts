/*
 * Tests how a planning backup is parsed and then merged into the device's plan. The cases vary one
 * valid plan: a monthly intention from 2024-01-31 whose first occurrence has been toggled to
 * completed. They cover the reasons reported on refusal, the filling in of old records, and which
 * side wins in a restore.
 */
import { togglePlanningOccurrence } from "@/planning/model/occurrenceEdits";
import { createPlanningRecurrence as repeat } from "@/planning/model/planningRecurrence";
import { input, NOW, on, planOf } from "@/planning/model/testPlan";
import { mergePlanningData, parsePlanningBackupData } from "./planningBackup";

const planned = planOf(input("a", "2024-01-31", { recurrence: repeat("monthly") }));
const good = togglePlanningOccurrence(planned, on(planned, "2024-01-31"), NOW);
const intention = good.intentions[0]!;
const state = good.occurrenceStates[0]!;
/**
 * The states are emptied because they refer to the intention's id: if that intention were refused,
 * they would be refused as well and add reasons of their own.
 */
const withIntention = (fields: object) => ({
  ...good,
  intentions: [{ ...intention, ...fields }],
  occurrenceStates: [],
});

// The expected reasons are compared in full and in order. 50,001 is one above the limit, and the
// count is checked before any record is read, so the empty entries add no reasons. In the last
// case the repeated intention is refused, yet the first copy still lets its state pass.
test.each<[string, unknown, string[]]>([
  ["too many records", { ...good, occurrenceStates: Array.from({ length: 50_001 }) }, ["shape-or-count"]],
  ["a later version", { ...good, version: 5 }, ["shape-or-version"]],
  ["an id with a line break", withIntention({ id: "a\nb" }), ["intentions[0]"]],
  ["a title too long before trimming", withIntention({ title: "a".padEnd(201) }), ["intentions[0]"]],
  ["a day that is none", withIntention({ scheduledDate: "2025-02-30" }), ["intentions[0]"]],
  [
    "a week without days",
    withIntention({ recurrence: { ...repeat("weekly"), weekdays: [7] } }),
    ["intentions[0]"],
  ],
  ["a repeat without a day", withIntention({ scheduledDate: null }), ["intentions[0]"]],
  ["a member that this version must have", withIntention({ focusPlan: undefined }), ["intentions[0]"]],
  [
    "several faults",
    {
      ...good,
      intentions: [intention, intention],
      occurrenceStates: [state, state, { ...state, intentionId: "b" }, { ...state, completedAt: null }],
    },
    ["intentions[1]", "occurrenceStates[1].duplicate-id", "occurrenceStates[2]", "occurrenceStates[3]"],
  ],
])("a backup is refused for %s", (_name, value, expected) => {
  const reasons: string[] = [];
  expect(parsePlanningBackupData(value, (reason) => reasons.push(reason))).toBeNull();
  expect(reasons).toEqual(expected);
});

test("the first version's records are completed, and a series that ends before it starts is archived", () => {
  // The JSON round trip below removes the undefined members, as in a real file. The missing
  // monthDay must come back as 31, from 2024-01-31, for the result to equal the full plan.
  const old = {
    ...intention,
    categoryId: undefined,
    focusPlan: undefined,
    recurrence: { kind: "monthly", endsOn: null },
  };
  expect(
    parsePlanningBackupData(JSON.parse(JSON.stringify({ ...good, version: 1, intentions: [old] }))),
  ).toEqual(good);
  const backwards = withIntention({ recurrence: repeat("daily", [], "2024-01-01"), updatedAt: 7 });
  expect(parsePlanningBackupData(backwards)?.intentions).toMatchObject([
    { archivedAt: 7, recurrence: { endsOn: null } },
  ]);
});

test("a restore adds what is missing, keeps the device's versions and maps the tags", () => {
  // Both sides have "a", so the device's notes stay. Its category "gone" is not in the map and
  // becomes null, which shows that the device's own intentions are mapped too.
  const device = planOf(input("a", "2024-01-31", { notes: "mine", categoryId: "gone" }));
  const added = { ...intention, id: "b", categoryId: "there" };
  const deleted = { ...intention, id: "c", archivedAt: 7 };
  const backup = { ...good, intentions: [intention, added, deleted] };
  const { data, result } = mergePlanningData(device, backup, new Map([["there", "here"]]));
  // "b" and "c" are both added, but "c" is archived and does not count.
  expect(result.importedIntentions).toBe(1);
  expect(data.intentions).toMatchObject([
    { notes: "mine", categoryId: null },
    { id: "b", categoryId: "here" },
    { id: "c" },
  ]);
  // The device has no state for "a", so the backup's is added although its intention is not.
  expect(data.occurrenceStates).toEqual([state]);
});
