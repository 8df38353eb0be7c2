/*
 * Drives a whole home through focus cycles on a simulated clock and checks what becomes of the
 * summary at the end: how answers are saved, retried or lost, and when the summary may return.
 * Most tests finish a cycle, call decide with an outcome, a title, keep or dismiss, then read the
 * summary store, the draft and the records. Failures come from replaced app methods or from a
 * spied key-value store, and reopening home shows what was really kept.
 */
import { SAVE_PATIENCE_MS } from "@/core/storage/waitForSave";
import { GROWTH_STORAGE_KEY } from "@/garden/model/growthStorage";
import { getGrowthSnapshot } from "@/garden/model/growthStore";
import { keyValueStore } from "@/platform/keyValue.fake";
import { MINUTE, openHome } from "./testHome";

async function openAfterCycle() {
  // With one round per cycle, 25 minutes of focus complete it, so the tests begin in the 15-minute
  // long break with a summary waiting.
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  return home;
}

test("an intention can be kept for later after the answer, and the summary is gone once it is closed", async () => {
  const home = await openAfterCycle();
  expect(await home.summaries.decide({ outcome: "progressed" })).toBe(true);
  expect(await home.summaries.decide({ keep: true })).toBe(true);
  expect(await home.summaries.decide({ dismiss: true })).toBe(true);
  expect(home.app.intentions.intentionContinuation).toMatchObject({ intention: "رياضيات" });
  expect(home.summaries.state.get().closed?.decision).toBe("kept");

  // Reopening shows that the closing itself was stored, not just the state in memory.
  await home.reopenAfter(MINUTE);
  expect(home.summary()).toBeNull();
});

test("a title given to focus without an intention stands in the log and in the garden", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("");
  await home.phone.pass(25 * MINUTE);
  expect(await home.summaries.decide({ title: "ترتيب المكتب", dismiss: true })).toBe(true);
  expect(home.summary()).toBeNull();
  // Lets the 15-minute long break run out before the log is read; the 1500 seconds expected below
  // are the 25 minutes of focus alone.
  await home.phone.pass(15 * MINUTE);
  const { sessions } = await home.app.intentions.getStatisticsSessions(
    { from: "2026-03-02", to: "2026-03-02" },
    {},
    null,
  );
  expect(sessions).toMatchObject([{ text: "ترتيب المكتب", seconds: 1500 }]);
  expect(Object.values(getGrowthSnapshot().state.cycles)).toMatchObject([{ title: "ترتيب المكتب" }]);
});

test("a summary that was not closed waits for the next start", async () => {
  const home = await openAfterCycle();
  // 20 minutes outlast the 15-minute break, so the summary has to survive both the restart and the
  // end of its cycle.
  await home.reopenAfter(20 * MINUTE);
  expect(home.summary()).toMatchObject({ intention: "رياضيات", focusSeconds: 1500 });
  expect(await home.summaries.decide({ outcome: "completed" })).toBe(true);
});

test("an answer that could not be saved is taken up again, even by closing", async () => {
  const home = await openAfterCycle();
  // A save that reports false makes decide return false, and the answer stays on the summary as
  // pendingOutcome.
  home.overrides.completePendingIntentionReview = async () => false;
  expect(await home.summaries.decide({ outcome: "completed" })).toBe(false);
  expect(home.summaries.state.get()).toMatchObject({
    hasFailed: true,
    summary: { pendingOutcome: "completed" },
  });

  delete home.overrides.completePendingIntentionReview;
  await home.reopenAfter(MINUTE);
  // Dismissing carries no outcome of its own, so the "completed" found in `closed` can only come
  // from the pending answer.
  expect(await home.summaries.decide({ dismiss: true })).toBe(true);
  expect(home.summaries.state.get()).toMatchObject({
    summary: null,
    isDecisionLost: false,
    closed: { decision: "completed" },
  });
});

test("an answer is saved though the garden can't be", async () => {
  const home = await openAfterCycle();
  // Taken before the spy is set, because the mock passes other batches on and would call itself
  // through keyValueStore.
  const { multiSet } = keyValueStore;
  const write = jest
    .spyOn(keyValueStore, "multiSet")
    .mockImplementation((entries) =>
      entries.some(([key]) => key === GROWTH_STORAGE_KEY)
        ? Promise.reject(new Error("full"))
        : multiSet(entries),
    );
  expect(await home.summaries.decide({ keep: true })).toBe(true);
  expect(await home.summaries.decide({ dismiss: true })).toBe(true);
  write.mockRestore();
  // The garden keeps its own failure flag; rememberAnswer swallows the rejected flush, so the
  // decision still counts as saved.
  expect(getGrowthSnapshot().failed).toBe(true);
  expect(home.app.intentions.intentionContinuation).toMatchObject({ intention: "رياضيات" });
  expect(home.summaries.state.get()).toMatchObject({ isDecisionLost: false, closed: { decision: "kept" } });
});

test("closing always closes, and tells when an answer got lost by it", async () => {
  const home = await openAfterCycle();
  home.overrides.completePendingIntentionReview = async () => false;
  await home.summaries.decide({ outcome: "completed" });
  // The save still fails here, unlike in the retry above, so closing gives up the pending answer
  // and reports that through isDecisionLost.
  expect(await home.summaries.decide({ dismiss: true })).toBe(true);
  expect(home.summaries.state.get()).toMatchObject({ summary: null, isDecisionLost: true });
});

/** Every write waits until the returned function is called. */
function stallWrites() {
  // The promise's executor runs at once, so `release` is already the real resolver when the
  // function below is returned.
  let release = () => {};
  const stalled = new Promise<void>((resolve) => (release = resolve));
  const { setItem, multiSet, removeItem } = keyValueStore;
  const after =
    <Args extends unknown[]>(write: (...args: Args) => Promise<void>) =>
    (...args: Args) =>
      stalled.then(() => write(...args));
  const writes = [
    jest.spyOn(keyValueStore, "setItem").mockImplementation(after(setItem)),
    jest.spyOn(keyValueStore, "multiSet").mockImplementation(after(multiSet)),
    jest.spyOn(keyValueStore, "removeItem").mockImplementation(after(removeItem)),
  ];
  // New writes go straight through again, and those held back then run with the original functions
  // they captured.
  return () => {
    writes.forEach((write) => write.mockRestore());
    release();
  };
}

test("a storage that stalls holds nobody up, and has the answer in the end", async () => {
  const home = await openAfterCycle();
  const goOn = stallWrites();
  // Not awaited yet: the answer settles only when the simulated clock has passed the patience for
  // a save.
  const answer = home.summaries.decide({ outcome: "completed" });
  await home.phone.pass(SAVE_PATIENCE_MS);
  expect(await answer).toBe(false);
  expect(home.summaries.state.get()).toMatchObject({
    isSaving: false,
    hasFailed: true,
    // Only this answer is offered again: another one would be dropped.
    summary: { pendingOutcome: "completed" },
  });
  const closing = home.summaries.decide({ dismiss: true });
  await home.phone.pass(SAVE_PATIENCE_MS);
  expect(await closing).toBe(true);
  expect(home.summary()).toBeNull();
  // Typed while the write is still held back; the late save must not clear it.
  home.draft.write("قراءة");

  goOn();
  await home.phone.pass(1000);
  // The late write has to reach the records: the intention's path ends up completed although
  // decide had already returned false.
  const [{ path }] = (await home.readSessions("intention_path_id AS path")) as [{ path: string }];
  const activity = await home.app.intentions.getIntentionPathActivity(path);
  expect(activity?.path.status).toBe("completed");
  expect(home.draft.state.get().text).toBe("قراءة");
  expect(home.summaries.state.get()).toMatchObject({ summary: null, isDecisionLost: false });
  await home.reopenAfter(MINUTE);
  expect(home.summary()).toBeNull();
});

test("an answer that a stalled storage takes only after the next cycle has begun is told to be lost", async () => {
  const home = await openAfterCycle();
  const goOn = stallWrites();
  void home.summaries.decide({ outcome: "completed" });
  await home.phone.pass(SAVE_PATIENCE_MS);
  void home.summaries.decide({ dismiss: true });
  await home.phone.pass(SAVE_PATIENCE_MS);
  // Ends the long break and starts another session before the writes are let go, so the old answer
  // arrives when its cycle is no longer the current one.
  home.control.end();
  await home.start("قراءة");
  goOn();
  await home.phone.pass(1000);
  expect(home.summaries.state.get()).toMatchObject({ summary: null, isDecisionLost: true });
  expect(home.app.intentions.getActiveSession()?.originalText).toBe("قراءة");
});

test("an answer never lands on the summary of a newer cycle", async () => {
  const home = await openAfterCycle();
  let answer = (_saved: boolean) => {};
  // Keeps the save open until `answer` is called. The short pass of time below lets decide get
  // that far, since until then `answer` is an empty function.
  home.overrides.resolveIntentionReview = () => new Promise((resolve) => (answer = resolve));
  const decision = home.summaries.decide({ outcome: "unable" });
  await home.phone.pass(10);
  home.control.end();
  await home.start("قراءة");
  answer(true);
  // The save itself succeeds, yet decide returns false because a newer cycle began in between.
  expect(await decision).toBe(false);
  expect(home.summary()).toBeNull();
});

test.each([
  ["", false],
  [" after a restart", true],
])("a closed summary does not come back when its last break is ended%s", async (_when, restarts) => {
  const home = await openAfterCycle();
  await home.summaries.decide({ dismiss: true });
  if (restarts) await home.reopenAfter(MINUTE);
  // The long break is still running in both rows, as a restart takes one of its 15 minutes. Ending
  // it must not bring up the dismissed summary again.
  home.control.end();
  expect(home.summary()).toBeNull();
});

test("after an answer, a round taken up by mistake leaves no session open, and the answer can change", async () => {
  const home = await openAfterCycle();
  await home.summaries.decide({ outcome: "unable" });
  // Taking the round up again puts the answered intention back in the field; undoing it must both
  // empty the field and close the reopened session.
  home.control.extend(5);
  expect(home.draft.state.get().text).toBe("رياضيات");
  home.control.undoExtension();
  expect(home.app.intentions.getActiveSession()).toBeNull();
  expect(home.draft.state.get().text).toBe("");
  // The earlier "unable" doesn't lock the summary: after the undo it still takes another answer.
  expect(await home.summaries.decide({ keep: true })).toBe(true);
  expect(home.app.intentions.intentionContinuation).toMatchObject({ intention: "رياضيات" });
});

test("an answer leaves the next intention in the field", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("رياضيات");
  await home.phone.pass(20 * MINUTE);
  // Written during the session, so the field and the running session now hold different
  // intentions. The summary names the session's, and answering it must leave the field alone.
  home.draft.write("قراءة");
  home.records.commitIntention();
  home.control.end();
  expect(home.summary()?.intention).toBe("رياضيات");
  await home.summaries.decide({ outcome: "completed" });
  expect(home.draft.state.get().text).toBe("قراءة");
});

test("the summary comes back when no minutes are added after all", async () => {
  const home = await openAfterCycle();
  home.control.askForExtension();
  // Asking for more minutes just hides the summary, which lets it return when the question is
  // dismissed.
  expect(home.summaries.state.get().isPresented).toBe(false);
  home.control.dismissExtensionQuestion();
  expect(home.summaries.state.get().isPresented).toBe(true);
});

test.each([
  ["a full cycle", 25, true, 0, false],
  ["a full cycle, after a restart", 25, true, 0, true],
  ["a full cycle with some minutes added and ended by hand", 25, true, 3, false],
  ["a cycle that was stopped early", 10, false, 0, false],
  ["a cycle that was stopped early, after a restart", 10, false, 0, true],
])("closing the summary of %s", async (_name, minutes, isMoment, added, restarts) => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("رياضيات");
  await home.phone.pass(minutes * MINUTE);
  if (added) {
    home.control.extend();
    await home.phone.pass(added * MINUTE);
  }
  // Ends whatever is under way: the long break after a full cycle, the prolonged round when
  // minutes were added, or the first round after 10 of its 25 minutes.
  home.control.end();
  await home.phone.pass(100);
  if (restarts) await home.reopenAfter(MINUTE);
  expect(await home.summaries.decide({ dismiss: true })).toBe(true);
  // Closing sets cycleMoment only for a cycle whose focus was completed; 10 minutes leave it null,
  // and a restart changes neither result.
  expect(home.summaries.state.get().cycleMoment !== null).toBe(isMoment);
});
