/*
 * Runs planning commands against the stores and compares the answers, the days left in March 2026,
 * the receipts and the undo with what is expected. Many tests start from one daily series and
 * edit, complete or delete its third day. The plan is read back from the store after the commands,
 * so the checks cover what was kept and not just what was answered. The last test also follows a
 * linked intention into the record of focus.
 */
import type { ActionArgs } from "@/chat/plans/wylaAction";
import { describeAction } from "@/chat/receipts/describeAction";
import { listPlanningOccurrences } from "@/planning/model/occurrences";
import { notifications } from "@/platform/notifications.fake";
import { ask, askAll, INVALID, restart, stores, TODAY, undo } from "./testCommands";

const plan = () => stores.planning.get();
const first = () => plan().data.intentions[0]!;
/**
 * One short string for an occurrence: day, title and a "!" for any status but open. A completed
 * "a" on 2026-03-04 has "04" cut from its date, which becomes 4, so it reads "4a!".
 */
const march = () =>
  listPlanningOccurrences(plan().data, "2026-03-01", "2026-03-31").map(
    ({ occurrenceDate, title, status }) =>
      `${Number(occurrenceDate!.slice(8))}${title}${status === "open" ? "" : "!"}`,
  );

/** Four days from today; answers how the third is named. */
async function series(): Promise<ActionArgs> {
  // Today is 2 March here, so four daily times fall on the 2nd to the 5th and the third is the
  // 4th.
  await ask("planning.create", { text: "a", date: TODAY, recurrence: "daily", endsAfter: 4 });
  return { id: first().id, occurrenceDate: "2026-03-04" };
}

// An edit of the future without a new end keeps the two times that were left: a move to the 10th
// gives the 10th and 11th, and a change to weekday 5 gives the 6th and 13th. With endsAfter 4 the
// count starts again at the edited day, so "b" runs from the 4th to the 7th.
test.each<[ActionArgs, string]>([
  [{ scope: "occurrence", text: "b" }, "2a 3a 4b 5a"],
  [{ scope: "series", text: "b" }, "2b 3b 4b 5b"],
  [{ scope: "future", text: "b" }, "2a 3a 4b 5b"],
  [{ scope: "future", text: "b", endsAfter: 4 }, "2a 3a 4b 5b 6b 7b"],
  [{ scope: "future", date: "2026-03-10" }, "2a 3a 10a 11a"],
  [{ scope: "series", endsOn: "2026-03-07" }, "2a 3a 4a 5a 6a 7a"],
  [{ scope: "future", recurrence: "weekly", days: [5] }, "2a 3a 6a 13a"],
])("an edit of a series' third day with %j gives %s", async (args, days) => {
  expect(await ask("planning.update", { ...(await series()), ...args })).toEqual({ status: "done" });
  expect(march().join(" ")).toBe(days);
  // The handler has no inverse for a recurring occurrence, so there is nothing for the undo to
  // run.
  expect(await undo()).toBe("stale");
});

// The refusals come from different guards: the first names no scope, the third leaves its series
// without having a day, and the last names a category that the store can't find.
test.each<ActionArgs>([
  { text: "b" },
  { scope: "series", date: "2026-03-10" },
  { scope: "occurrence", recurrence: "none", clear: ["date"] },
  { scope: "future", endsOn: "2026-03-03" },
  { scope: "occurrence", endsAfter: 9 },
  { scope: "series", recurrence: "weekly" },
  { scope: "series", categoryId: "invented" },
])("the edit %j is refused, and the next command still works", async (args) => {
  const third = await series();
  expect(await ask("planning.update", { ...third, ...args })).toEqual(INVALID);
  // Deleting from the third day on must leave exactly the first two, which also shows that the
  // refused edit changed nothing.
  await ask("planning.delete", { ...third, scope: "future" });
  expect(march()).toEqual(["2a", "3a"]);
});

test("completing takes one day whatever the scope, and never reopens it", async () => {
  const third = await series();
  // The second round meets a day that is already completed; a plain toggle would open it again.
  for (const scope of ["series", null]) await ask("planning.complete", { ...third, scope });
  expect(march()).toEqual(["2a", "3a", "4a!", "5a"]);
});

test("a question names the days that are meant, and the receipt still names what was deleted", async () => {
  const third = await series();
  const action = { kind: "planning.delete", args: { ...third, scope: "series" } } as const;
  // Described before the deletion, then once more after it: both texts must be equal although no
  // day is left.
  const asked = describeAction(action);
  expect(asked).toBe("حذف نية «a» · كل المرات");
  const single = { ...action, args: { ...third, scope: "occurrence" } };
  expect(describeAction(single)).toMatch(/«a» · [^ ]+، هذه المرة فقط$/);
  await askAll([action]);
  expect([march(), describeAction(action)]).toEqual([[], asked]);
});

test("a move is undone after a restart, but not once the user has touched the intention", async () => {
  await ask("planning.create", { text: "a", date: TODAY, time: 600, minutes: 40, notes: "n" });
  // The time of the last change is left out, as the undo is itself a write and need not bring that
  // back.
  const { updatedAt: _time, ...before } = first();
  await ask("planning.move", { id: before.id, occurrenceDate: TODAY, date: "2026-03-05" });
  await restart();
  expect(await undo()).toBe("done");
  expect(first()).toMatchObject(before);

  await ask("planning.move", { id: before.id, occurrenceDate: TODAY, date: "2026-03-05" });
  // This goes straight to the store, as a tap by the user would, so the state of the day no longer
  // matches what the move left behind.
  await plan().toggleOccurrence(listPlanningOccurrences(plan().data, TODAY, "2026-03-05")[0]!);
  expect([await undo(), march()]).toEqual(["stale", ["5a!"]]);
});

test("the undo of an edit takes away all that it added", async () => {
  await ask("planning.create", { text: "a" });
  const { updatedAt: _time, ...before } = first();
  await ask("planning.update", { id: before.id, text: "b", notes: "n", date: TODAY, time: 600, minutes: 40 });
  // The command gives only minutes; the single round is the default of recipeOf.
  expect(first().focusPlan).toMatchObject({ focusMinutes: 40, rounds: 1 });
  expect(await undo()).toBe("done");
  expect(first()).toMatchObject(before);
});

test("a receipt names no reminder that will not come", async () => {
  expect(await ask("planning.create", { text: "a", time: 600 })).toEqual(INVALID);
  // A denied permission doesn't stop the intention from being saved, it only changes the detail of
  // the answer.
  notifications.current = { granted: false, canAskAgain: false, status: "denied" };
  const result = await ask("planning.create", { text: "a", date: TODAY, time: 600 });
  expect([result, march()]).toEqual([{ status: "done", detail: "reminder_blocked" }, ["2a"]]);
});

test("what was focused on is renamed and ended in the record of focus too, and not offered again", async () => {
  const focus = () => stores.intentions.get();
  focus().beginSession({ intentionText: "فيزياء", plannedDurationSeconds: 1500 });
  focus().finishActiveFocusRound(1500, true);
  const review = focus().pendingIntentionReview!;
  await focus().resolveIntentionReview(review, true);
  const { pathId, sessionId: sourceSessionId } = review;
  // The shared path id ties the planned intention to the focus record, which the two commands
  // below must then change as well.
  await plan().captureFocusIntention({ title: "فيزياء", pathId, sourceSessionId, scheduledDate: TODAY });
  // Makes sure that there is something to offer first; otherwise the null at the end would prove
  // nothing.
  expect(focus().intentionContinuation).not.toBeNull();

  const target = { id: first().id, occurrenceDate: TODAY };
  await ask("planning.update", { ...target, text: "الفيزياء" });
  await ask("planning.complete", target);
  const { path } = (await focus().getIntentionPathActivity(pathId))!;
  expect(path).toMatchObject({ title: "الفيزياء", status: "completed" });
  expect([march(), focus().intentionContinuation]).toEqual([["2الفيزياء!"], null]);
});
