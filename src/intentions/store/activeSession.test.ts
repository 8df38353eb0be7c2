/*
 * Checks what the store writes when focus sessions are begun, renamed, finished, reopened or
 * carried over midnight. Each test opens a store, calls its operations in the order a timer would,
 * and compares the rows read back. Elapsed seconds are passed in as totals for the round, so focus
 * time can be tested without moving the clock. The expected rows show how much time and how many
 * rounds each session is credited with.
 */
import { focusOn, MINUTE, moveClock, openStore, readSessions } from "./testStore";

test("each cycle ends its session, so that the next intention gets its own", async () => {
  const store = await openStore();
  for (const text of ["رياضيات", "قراءة"]) {
    store.beginSession(focusOn(text));
    // Kept open, so the next begin joins the running session and its other text is ignored. Two
    // rounds of 1500 seconds give the 3000 expected below.
    store.finishActiveFocusRound(1500, true, true);
    store.beginSession(focusOn("نص آخر"));
    store.finishActiveFocusRound(1500, true, true);
    store.finalizeActiveFocusCycle();
  }
  expect(await readSessions()).toEqual([
    { text: "رياضيات", seconds: 3000, status: "completed" },
    { text: "قراءة", seconds: 3000, status: "completed" },
  ]);
});

test("a new text in mid-round leaves the focus so far with the old one", async () => {
  const store = await openStore();
  store.beginSession(focusOn("رياضيات"));
  // The change comes 600 seconds into the round. Those stay with the old text, and the new session
  // gets 1500 - 600 = 900 although the timer goes on counting from the round's start.
  store.reviseActiveSessionIntention("قراءة رواية", 600);
  store.recordActiveSessionProgress(900, true);
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([
    { text: "رياضيات", seconds: 600, status: "abandoned" },
    { text: "قراءة رواية", seconds: 900, status: "completed" },
  ]);
});

test("a corrected text stays one session", async () => {
  const store = await openStore();
  store.beginSession(focusOn("رياضيت"));
  // A small spelling change rewrites the session in place, so all 1500 seconds stay in one row.
  store.reviseActiveSessionIntention("رياضيات", 120);
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "completed" }]);
});

// Both an early and a late correction are tried, since the time already spent must not decide
// whether the path is kept.
test.each([120, 900])(
  "a corrected text stays on the path it was taken up from, also after %i s",
  async (spent) => {
    const store = await openStore();
    const { id } = store.beginSession(focusOn("مراجعه الكيمياء"));
    store.finishActiveFocusRound(1500, true);
    store.beginSession({ ...focusOn("مراجعه الكيمياء"), resumeIntentionPathId: id });
    expect(store.reviseActiveSessionIntention("مراجعة الكيمياء", spent)?.intentionPathId).toBe(id);
  },
);

test("another intention right after the start leaves a resumed one as it was", async () => {
  const store = await openStore();
  const { id } = store.beginSession(focusOn("رياضيات"));
  store.finishActiveFocusRound(1500, true);
  store.beginSession({ ...focusOn("رياضيات"), resumeIntentionPathId: id });
  // No seconds are passed, so nothing has been spent on the resumed path yet. Its total must stay
  // at the 1500 of the first session, and its title must not change.
  store.reviseActiveSessionIntention("قراءة رواية");
  store.finishActiveFocusRound(1500, true);
  expect(await store.getIntentionPathActivity(id)).toMatchObject({
    path: { title: "رياضيات" },
    totalFocusSeconds: 1500,
  });
});

describe("a round that is taken up again counts once", () => {
  // Column aliases keep the expected rows short; the last test adds one more column to the same
  // selection.
  const seconds = "actual_duration_seconds AS seconds, completed_focus_round_count AS rounds";

  test("in its own session", async () => {
    const store = await openStore();
    store.beginSession(focusOn("رياضيات"));
    store.finishActiveFocusRound(1500, true, true);
    // The round goes on from 1500, and the totals reported afterwards include that time. The
    // session therefore ends at 1800, not 3300, with one round.
    store.reopenActiveFocusRound(1500);
    store.recordActiveSessionProgress(1600, true);
    store.finishActiveFocusRound(1800, true, true);
    store.finalizeActiveFocusCycle();
    expect(await readSessions(seconds)).toEqual([{ seconds: 1800, rounds: 1 }]);
  });

  test("when that is undone", async () => {
    const store = await openStore();
    store.beginSession(focusOn("رياضيات"));
    store.finishActiveFocusRound(1500, true, true);
    store.reopenActiveFocusRound(1500);
    // Takes the reopening back without a new finish, so both the time and the count must be as
    // they were before it.
    store.restoreActiveFocusRound(1500);
    store.finalizeActiveFocusCycle();
    expect(await readSessions(seconds)).toEqual([{ seconds: 1500, rounds: 1 }]);
  });

  test("after the text was changed in the break", async () => {
    const store = await openStore();
    store.beginSession(focusOn("رياضيات"));
    store.finishActiveFocusRound(1500, true, true);
    // In the break the old session already holds its whole round, so it ends with 1500 seconds and
    // one round.
    store.reviseActiveSessionIntention("قراءة رواية");
    store.reopenActiveFocusRound(1500);
    // The new session gets only 1800 - 1500 = 300 seconds and no round, because the round was
    // counted before the text changed.
    store.finishActiveFocusRound(1800, true, true);
    store.finalizeActiveFocusCycle();
    expect(await readSessions(seconds)).toEqual([
      { seconds: 1500, rounds: 1 },
      { seconds: 300, rounds: 0 },
    ]);
  });

  test("after its session has ended", async () => {
    const store = await openStore();
    store.beginSession(focusOn("رياضيات"));
    store.finishActiveFocusRound(1500, true, true);
    store.finalizeActiveFocusCycle();
    // No session is running any more, so a new one is made from the last finished one.
    store.reopenActiveFocusRound(1500);
    store.finishActiveFocusRound(1800, true, true);
    store.finalizeActiveFocusCycle();
    // SQLite gives a comparison as 1 or 0. The first session's id also serves as its path id, so 1
    // in both rows means that the second session stayed on that path.
    expect(await readSessions(`${seconds}, intention_path_id = first_value(id) OVER () AS samePath`)).toEqual(
      [
        { seconds: 1500, rounds: 1, samePath: 1 },
        { seconds: 300, rounds: 0, samePath: 1 },
      ],
    );
  });
});

test("a round after midnight begins the next day's session on the same path", async () => {
  const store = await openStore();
  moveClock(14 * 60 * MINUTE + 50 * MINUTE);
  const { id } = store.beginSession(focusOn("رياضيات"));
  // Left open on purpose: the begin after midnight must find a running session to split.
  store.finishActiveFocusRound(600, true, true);
  // These 15 minutes cross midnight, so the day key changes from the 10th to the 11th while the
  // path stays the same.
  moveClock(15 * MINUTE);
  store.beginSession(focusOn("رياضيات"));
  store.finishActiveFocusRound(900, true);
  expect(
    await readSessions("local_day_key AS day, actual_duration_seconds AS seconds, intention_path_id AS path"),
  ).toEqual([
    { day: "2026-05-10", seconds: 600, path: id },
    { day: "2026-05-11", seconds: 900, path: id },
  ]);
});

test("the tag of the running session can be deleted, also over a restart", async () => {
  const store = await openStore();
  const created = await store.createCategory("فيزياء", "#E79AA5");
  // Fails with the status as its message, and narrows the type so that the category can be read
  // below.
  if (created.status !== "created") throw new Error(created.status);
  const { id } = store.beginSession(focusOn("رياضيات"));
  await store.updateSessionCategory(id, created.category.id);
  await store.deleteCategory(created.category.id);
  // The session in memory must let go of the tag as well, or the finish below would write the
  // deleted id again.
  expect(store.getActiveSession()?.categoryId).toBe("unclassified");
  store.finishActiveFocusRound(1500, true);
  expect(await readSessions("status, category_id AS tag")).toEqual([
    { status: "completed", tag: "unclassified" },
  ]);
  // Opens the store a second time, on what the first one has written.
  expect((await openStore()).isReady).toBe(true);
});
