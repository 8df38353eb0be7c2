/*
 * Pins down which word follows a recording, using habits with a target of 30 unless a test sets
 * another. The random draws are passed in as a list, which makes both the chance of a word and the
 * pick among candidates exact.
 */
import { day, testHabit } from "@/habits/records/testHabits";
import { chooseHabitEncouragement, type HabitEncouragementMemory } from "./chooseHabitEncouragement";

const s = (count: number) => "s".repeat(count);

/**
 * The recording falls on the day after the last letter. An ordinary step uses the first draw for
 * the chance and the second for the pick; a certain occasion uses only one, for the pick.
 */
function choose(days: string, fields = {}, memory: Partial<HabitEncouragementMemory> = {}, draws = [0, 0]) {
  const remembered = { id: "h-read", journeyId: "initial", halfwayShown: false, recent: [], ...memory };
  return chooseHabitEncouragement(testHabit(days, fields), day(days.length), "success", remembered, () =>
    draws.shift()!,
  );
}

// The rows sit on the boundaries. After 14 successes the new step makes 15, exactly half and not
// past it; after 15 it makes 16 and passes. After 23 it makes 24, a share of 0.8. With weekdays 1,
// 2 and 4 only one due day lies in the gap, too few for a welcome back.
test.each([
  ["", { kind: "abstain" }, "firstAbstention"],
  [s(6), {}, "week"],
  [s(15), {}, "halfway"],
  [s(29), {}, "complete"],
  [`${s(29)}mu`, {}, "recovered"],
  ["s--", {}, "welcomeBack"],
  ["s--", { weekdays: [1, 2, 4] }, "foundation"],
  [s(4), {}, "becoming"],
  [s(14), {}, "quietMotivation"],
  [s(16), {}, "greaterPart"],
  [s(23), {}, "almostComplete"],
])("after %s %j comes %s", (days, fields, message) => {
  expect(choose(days, fields).message).toBe(message);
});

test("an ordinary step gets a word less than half of the time, then also one of its kind", () => {
  expect(choose("s", {}, { recent: ["week"] }, [0.45])).toMatchObject({
    message: undefined,
    progress: 2,
    memory: { recent: ["week"] },
  });
  // 0.44 is just under the chance, and 0.999 of four candidates gives index 3, the last word of
  // the habit's kind.
  expect(choose("s", { kind: "reduce" }, {}, [0.44, 0.999]).message).toBe("rightSize");
});

test("a word is not repeated soon; when all were, the one of longest ago comes", () => {
  expect(choose("", {}, { recent: ["firstStep", "week", "halfway"] }).memory.recent).toEqual([
    "week",
    "halfway",
    "firstSquare",
  ]);
  expect(choose("", {}, { recent: ["firstSquare", "firstStep"] }).memory.recent).toEqual([
    "firstStep",
    "firstSquare",
  ]);
});

// Passing the half after a miss uses up the chance although another word is shown. A flag from
// another journey does not count.
test("halfway has one chance in each journey", () => {
  expect(choose(`${s(15)}m`)).toMatchObject({ message: "recovered", memory: { halfwayShown: true } });
  expect(choose(s(15), {}, { halfwayShown: true }).message).toBe("greaterPart");
  expect(choose(s(15), {}, { halfwayShown: true, journeyId: "j-old" }).message).toBe("halfway");
});

test("a miss is met by its rule", () => {
  const miss = (setback: object) =>
    chooseHabitEncouragement(testHabit("ss", { setback } as object), day(2), "missed", undefined, () => 0);
  // Deducting three from a credit of two ends at zero, not below.
  expect(miss({ kind: "deduct", days: 3 })).toMatchObject({ message: "oneDay", progress: 0 });
  expect(miss({ kind: "reset" }).message).toBe("reset");
});
