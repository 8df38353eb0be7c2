/*
 * Exercises how focus sessions enter the plan and how later changes to the path reach the card.
 * Most cases offer a session to a small plan and look at the resulting occurrences; several
 * compare by identity, since a capture that changes nothing must return the very same data.
 */
import {
  captureFocusIntention,
  captureFocusIntentions,
  findPlanningOccurrenceForFocus,
  type FocusIntentionCapture,
} from "./focusCapture";
import { ensureNamedFocus } from "./namedFocus";
import { deletePlanningOccurrence } from "./occurrenceEdits";
import {
  completePlanningOccurrenceByPath,
  linkPlanningOccurrenceToPath,
  reopenPlanningOccurrenceByPath,
  setPlanningIntentionCategoryByPath,
  suggestPlanningCategoryByPath,
} from "./pathLinks";
import { EMPTY_PLANNING_DATA, type PlanningData } from "./planningData";
import { createPlanningRecurrence as repeat } from "./planningRecurrence";
import { calendarOf, input, NOW, on, planOf } from "./testPlan";

/**
 * The day of the sessions and of nearly all planned intentions here.
 */
const DAY = "2025-03-10";

/**
 * By default each session has the same path, so offering a second one tests a path that is already
 * linked, unless the test gives another.
 */
function session(title: string, more: Partial<FocusIntentionCapture> = {}): FocusIntentionCapture {
  return { title, pathId: "path", sourceSessionId: "session", scheduledDate: DAY, focusedAt: NOW, ...more };
}
/**
 * The id is used only if an intention has to be made.
 */
const offer = (data: PlanningData, capture: FocusIntentionCapture, id = "made") =>
  captureFocusIntention(data, capture, id, NOW);

// The two texts differ in quotation marks, letter forms and digits, yet count as the same
// intention, and the planned title is kept. The other path finds the occurrence already linked, so
// it gets a new intention with its own category.
test("a session takes the occurrence of its text once; another path makes its own", () => {
  const linked = offer(planOf(input("أقرأ الفصل 3", DAY)), session("«اقرا الفصل ٣»"));
  expect(on(linked, DAY)).toMatchObject({ title: "أقرأ الفصل 3", linkedPathId: "path" });
  expect(offer(linked, session("«اقرا الفصل ٣»"))).toBe(linked);
  const second = offer(linked, session("أقرأ الفصل 3", { pathId: "other", categoryId: "study" }));
  expect(second.intentions).toMatchObject([{ categoryId: null }, { id: "made", categoryId: "study" }]);
});

// First, the day's card is linked and the free one has no day: by default nothing is found, then
// the undated card, and with both options the day's card, as the day is searched before the
// undated ones. With two cards on the day, the free one wins although linked ones are allowed.
test("a search prefers the day to no day and a free occurrence to a linked one, and never finds a habit", () => {
  const everywhere = { includeLinked: true, includeUnscheduled: true };
  const find = (data: PlanningData, options = {}) =>
    findPlanningOccurrenceForFocus(data, "read", DAY, options)?.title;
  const linked = offer(planOf(input("read!", null), input("Read", DAY)), session("read"));
  expect([find(linked), find(linked, { includeUnscheduled: true }), find(linked, everywhere)]).toEqual([
    undefined,
    "read!",
    "Read",
  ]);
  expect(find(offer(planOf(input("Read", DAY), input("READ", DAY)), session("read")), everywhere)).toBe(
    "READ",
  );
  expect(
    find(ensureNamedFocus(EMPTY_PLANNING_DATA, "habit-1", "read", NOW).data, everywhere),
  ).toBeUndefined();
});

// Each row is offered twice on the same path, the second time with the former text as
// previousTitle. The intention made by the session is created at NOW, which equals focusedAt and
// so counts as its own; that is why it accepts any text.
test.each([
  ["a correction renames what was planned", planOf(input("read", DAY)), "read more", "read more"],
  ["another text does not", planOf(input("read", DAY)), "write", "read"],
  ["it does rename what the session made", EMPTY_PLANNING_DATA, "write", "write"],
  [
    "a series is never renamed",
    planOf(input("read", DAY, { recurrence: repeat("daily", [], DAY) })),
    "read more",
    "read",
  ],
])("%s", (_name, data, text, title) => {
  const reworded = offer(offer(data, session("read")), session(text, { previousTitle: "read" }), "second");
  expect(calendarOf(reworded)).toEqual([`03-10 ${title}`]);
});

// The deletion is at NOW + 1. The session focused at NOW is older and changes nothing, while the
// one at NOW + 2 makes a new card. Completing, tagging and reopening by path must then reach that
// card and not the deleted one.
test("a deleted card comes back only with a later session, and the path then follows the visible one", () => {
  const made = offer(EMPTY_PLANNING_DATA, session("read"));
  const deleted = deletePlanningOccurrence(made, on(made, DAY), "all", NOW + 1);
  expect(offer(deleted, session("read"), "again")).toBe(deleted);

  const again = offer(deleted, session("read", { focusedAt: NOW + 2 }), "again");
  const done = setPlanningIntentionCategoryByPath(
    completePlanningOccurrenceByPath(again, "path", NOW),
    "path",
    "study",
    NOW,
  );
  expect(on(done, DAY)).toMatchObject({ intentionId: "again", status: "completed", categoryId: "study" });
  expect(on(reopenPlanningOccurrenceByPath(done, "path", NOW), DAY).status).toBe("open");
});

// The second suggestion returns the same data, so an existing category is not even rewritten.
test("a tag that was found is put on a card without one, and replaces none that was chosen", () => {
  const tagged = suggestPlanningCategoryByPath(
    offer(EMPTY_PLANNING_DATA, session("read")),
    "path",
    "study",
    NOW,
  );
  expect(on(tagged, DAY).categoryId).toBe("study");
  expect(suggestPlanningCategoryByPath(tagged, "path", "work", NOW)).toBe(tagged);
});

// The first session finds no match and makes batch-1. The second takes the planned card and
// completes it, so the third must make its own; batch-3 is in use, which leads to batch-3-1. The
// fourth repeats a path and is skipped. A second run finds every path planned and returns the data
// unchanged.
test("a batch takes each occurrence and each path once", () => {
  const captures = [
    session("write", { pathId: "1" }),
    session("read", { pathId: "2", status: "completed" }),
    session("read", { pathId: "3" }),
    session("again", { pathId: "3" }),
  ];
  const data = captureFocusIntentions(
    planOf(input("read", DAY), input("batch-3", null)),
    captures,
    "batch",
    NOW,
  );
  expect(data.intentions.map(({ id }) => id)).toEqual(["read", "batch-3", "batch-1", "batch-3-1"]);
  expect(calendarOf(data)).toEqual(["03-10 write", "03-10 read", "03-10 read ✓"]);
  expect(captureFocusIntentions(data, captures, "more", NOW)).toBe(data);
});

// Linking the second session reuses the one occurrence state and clears its completion time,
// instead of adding another state.
test("a named focus that is begun again is open again", () => {
  const begin = (data: PlanningData, session: string) => {
    const named = ensureNamedFocus(data, "habit-1", "run", NOW);
    return linkPlanningOccurrenceToPath(named.data, named.occurrence, "path", session, NOW);
  };
  const done = completePlanningOccurrenceByPath(begin(EMPTY_PLANNING_DATA, "first"), "path", NOW);
  expect(begin(done, "second").occurrenceStates).toMatchObject([{ status: "open", completedAt: null }]);
});

// After the deletion the same id comes back with the new title and no archive time, so there is
// still a single intention. An id with a space in it is refused.
test("a named focus keeps its one intention through a deletion", () => {
  const first = ensureNamedFocus(EMPTY_PLANNING_DATA, "habit-1", "run", NOW);
  const deleted = deletePlanningOccurrence(first.data, first.occurrence, "all", NOW);
  expect(ensureNamedFocus(deleted, "habit-1", "walk", NOW).data.intentions).toMatchObject([
    { id: "named-habit-1", title: "walk", archivedAt: null },
  ]);
  expect(() => ensureNamedFocus(deleted, "habit 1", "walk", NOW)).toThrow("Invalid named focus");
});
