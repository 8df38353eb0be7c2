/*
 * Holds the serializer, which keeps texts between calls, to the parser: what it writes must equal
 * the plain JSON of the parsed data, and what the parser refuses must throw.
 */
import type { HabitsData } from "@/habits/records/habit";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { testData, testHabit } from "@/habits/records/testHabits";
import { serializeHabits } from "./serializeHabits";

/**
 * The title carries a replacement pattern and the very text the serializer searches for; neither
 * may upset the joining.
 */
const read = testHabit("sm", { title: '$& "habits":[]' });
const walk = testHabit("s", { id: "h-walk", archivedJourneys: [{ ...read, id: "j-old", endedAt: 5 }] });

test("the text is the parser's, also when some of the habits were written before", () => {
  // The changed copy of read below is a new object, so its text has to be made anew.
  serializeHabits(testData(read, walk));
  const data = testData({ ...read, goal: "كتاب" }, testHabit("s", { id: "h-gone", deletedAt: 7 }), walk);
  expect(serializeHabits(data)).toBe(JSON.stringify(parseHabitsData(data)));
});

test.each<[string, HabitsData]>([
  ["a day twice", testData({ ...read, entries: [...read.entries, ...read.entries] })],
  ["a habit twice", testData(read, read)],
  ["a habit that is also deleted", { ...testData(read), deletedHabits: [{ id: read.id, deletedAt: 1 }] }],
])("%s gets no text", (_, data) => {
  serializeHabits(testData(read));
  expect(() => serializeHabits(data)).toThrow("Invalid habit data");
});
