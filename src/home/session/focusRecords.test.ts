/*
 * Runs whole cycles on a home under test and compares what is told of them in different places:
 * the rows of the session records, the summary, and the question about the intention. Time moves
 * by passing minutes, with a restart or a long absence put in between where the result has to
 * survive it. A round here lasts 25 minutes and a short break 5, which the minutes in the tests
 * build on.
 */
import { clearCycleCompletionSummary } from "@/timer/session/cycleSummary";
import { keepIntention } from "./keptIntention";
import { MINUTE, openHome, type TestHome } from "./testHome";

/**
 * The whole cycle takes 25 + 5 + 25 + 15 = 70 minutes, and the second round starts by itself.
 */
const twoRounds = { roundsBeforeLongBreak: 2, longBreakMinutes: 15, autoStartFocusRounds: true };

describe("a cycle ends its session", () => {
  const endings: [name: string, end: (home: TestHome) => Promise<void> | void][] = [
    ["when its long break is over", ({ phone }) => phone.pass(70 * MINUTE)],
    [
      "when the long break is skipped",
      async ({ phone, control }) => {
        // One minute into the long break, which begins after 55 minutes.
        await phone.pass(56 * MINUTE);
        control.skip();
        control.dismissSkip();
      },
    ],
    [
      "when the long break is ended",
      async ({ phone, control }) => {
        await phone.pass(56 * MINUTE);
        control.end();
      },
    ],
    [
      "when it is ended in a round",
      async ({ phone, control }) => {
        await phone.pass(10 * MINUTE);
        control.end();
      },
    ],
    [
      "when it is ended in a break",
      async ({ phone, control }) => {
        // One minute into the short break, so no round is running when the cycle is ended.
        await phone.pass(26 * MINUTE);
        control.end();
      },
    ],
    [
      "when its last round and then the break are skipped",
      async ({ phone, control }) => {
        // One minute into the second and last round. The first skip leads to the long break, the
        // second one out of it.
        await phone.pass(31 * MINUTE);
        control.skip();
        await phone.pass(1000);
        control.skip();
        control.dismissSkip();
      },
    ],
  ];

  test.each(endings)("%s", async (_name, end) => {
    const home = await openHome(twoRounds);
    await home.start("رياضيات");
    await end(home);
    expect(home.phone.view.isCycleInProgress).toBe(false);
    expect(home.app.intentions.getActiveSession()).toBeNull();

    // The next intention has to get a row of its own, whichever way the first cycle ended.
    await home.start("قراءة");
    await home.phone.pass(10 * MINUTE);
    expect(await home.readSessions("original_text AS text")).toEqual([
      { text: "رياضيات" },
      { text: "قراءة" },
    ]);
  });
});

test("a cycle without a long break ends with its last round", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  expect(home.summary()).toMatchObject({ intention: "رياضيات", focusSeconds: 1500, rounds: 1 });
  // The row is completed as soon as the round ends; it doesn't wait for an answer to the summary.
  expect(await home.readSessions()).toEqual([{ text: "رياضيات", seconds: 1500, status: "completed" }]);
});

test("after a sleep over several rounds, alerts are offered for the end that was missed last", async () => {
  const home = await openHome(twoRounds);
  home.app.preferences.timerAlertMode = "off";
  await home.start("رياضيات");
  // The rounds end after 25 and 55 minutes.
  home.phone.sleep(75 * MINUTE);
  await home.phone.pass(1000);
  // 75 − 55 = 20 minutes since the second end. Counted from the first end it would be 50.
  expect(home.missedEnd.state.get().minutes).toBe(20);
});

test("a round that is taken up again counts once in the cycle, and for the reminder's offer", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  home.control.extend(5);
  await home.phone.pass(5 * MINUTE);
  expect(home.summary()?.focusSeconds).toBe(30 * 60);
  // The round ends twice, after 25 and after 30 minutes, but is counted for the offer only once.
  expect(home.app.preferences.recordCompletedFocusRoundForReminder).toHaveBeenCalledTimes(1);
});

test("a round that was taken up by mistake counts as before", async () => {
  const home = await openHome(twoRounds);
  await home.start("رياضيات");
  await home.phone.pass(25 * MINUTE);
  home.control.extend(5);
  await home.phone.pass(5000);
  home.control.undoExtension();
  // The five seconds of the extension are taken back, so the row stands at 25 × 60 again.
  expect(await home.readSessions()).toMatchObject([{ seconds: 1500 }]);
  await home.phone.pass(30 * MINUTE);
  expect(home.summary()?.focusSeconds).toBe(50 * 60);
});

test("a start without a word does not take up an intention that no summary asks about", async () => {
  const home = await openHome();
  await home.start("رياضيات");
  await home.phone.pass(10 * MINUTE);
  home.control.end();
  // Without the stored summary, restore has nothing to present after the restart, while the
  // pending review is still there. An empty start must not fill the field from it.
  await clearCycleCompletionSummary();
  await home.reopenAfter(MINUTE);
  expect(home.app.intentions.pendingIntentionReview).not.toBeNull();
  await home.start("");
  expect(home.draft.state.get().text).toBe("");
});

test("ended in its first break, a cycle tells of the round that was completed", async () => {
  const home = await openHome();
  await home.start("رياضيات");
  await home.phone.pass(26 * MINUTE);
  home.control.end();
  // The minute of the break adds nothing: 25 × 60 = 1500.
  expect(home.summary()).toMatchObject({ rounds: 1, focusSeconds: 1500 });
});

test("an intention changed in mid-round is the one that is asked about", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  await home.start("رياضيات");
  await home.phone.pass(10 * MINUTE);
  home.draft.write("قراءة رواية");
  home.records.commitIntention();
  await home.phone.pass(15 * MINUTE);
  expect(home.summary()?.intention).toBe("قراءة رواية");
  expect(await home.summaries.decide({ outcome: "completed" })).toBe(true);
  // The one round is split where the intention changed: 10 × 60 = 600 seconds before it and 15 ×
  // 60 = 900 after it.
  expect(await home.readSessions("original_text AS text, actual_duration_seconds AS seconds")).toEqual([
    { text: "رياضيات", seconds: 600 },
    { text: "قراءة رواية", seconds: 900 },
  ]);
});

test("the summary asks about the last intention that had time, and adds up the whole cycle", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 2, longBreakMinutes: 15, autoStartFocusRounds: true });
  const change = (text: string) => {
    home.draft.write(text);
    home.records.commitIntention();
  };
  await home.start("كتابة التقرير");
  await home.phone.pass(20 * MINUTE);
  await home.reopenAfter(MINUTE);
  change("حل الواجب");
  await home.reopenAfter(6 * MINUTE);
  // 20 + 1 + 6 minutes and these 27:55 make 54:55, five seconds before the second round ends. The
  // intention written next gets only those five seconds, too few for cycleReview to ask about it,
  // so the question goes to the one before.
  await home.phone.pass(27 * MINUTE + 55_000);
  // In the last seconds of the second round, and ended in its long break.
  change("قراءة");
  await home.phone.pass(MINUTE);
  expect(home.summary()).toMatchObject({ intention: "حل الواجب", focusSeconds: 50 * 60 });
  expect(await home.summaries.decide({ outcome: "completed" })).toBe(true);
  const { intentions, occurrenceStates } = home.plan.get().getLatestData();
  const done = occurrenceStates.filter(({ status }) => status === "completed");
  // The answer completes the intention that was asked about and neither of the other two.
  expect(done.map(({ intentionId }) => intentions.find(({ id }) => id === intentionId)?.title)).toEqual([
    "حل الواجب",
  ]);
  const sessions = (await home.readSessions()) as { seconds: number }[];
  // The rows of all the sessions together must give the same 50 minutes as the summary, with
  // nothing lost or counted twice over the two restarts.
  expect(sessions.reduce((sum, { seconds }) => sum + seconds, 0)).toBe(50 * 60);
});

test("midnight takes no round from the cycle, nor its intention", async () => {
  // The second round runs from 23:50 to 00:15 and so crosses midnight.
  jest.setSystemTime(new Date("2026-03-02T23:20"));
  const home = await openHome({ roundsBeforeLongBreak: 3, autoStartFocusRounds: true });
  await home.start("رياضيات");
  await home.phone.pass(56 * MINUTE);
  await home.reopenAfter(MINUTE);
  // 56 + 1 + 4 = 61 minutes, one minute into round 3. Ended there, the cycle has 25 + 25 + 1 = 51
  // minutes of focus but only two completed rounds.
  await home.phone.pass(4 * MINUTE);
  home.control.requestEnd();
  home.control.end();
  expect(home.summary()).toMatchObject({ intention: "رياضيات", focusSeconds: 51 * 60, rounds: 2 });
  expect(home.summary()?.review).toBeDefined();
  // The round that crosses midnight stays whole in the first session; the new day's session begins
  // with round 3.
  expect(await home.readSessions("actual_duration_seconds AS seconds")).toEqual([
    { seconds: 50 * 60 },
    { seconds: 60 },
  ]);
});

test("rounds that passed while the app was gone are all recorded", async () => {
  const home = await openHome(twoRounds);
  await home.start("رياضيات");
  await home.phone.pass(10 * MINUTE);
  await home.reopenAfter(120 * MINUTE);
  expect(home.summary()).toMatchObject({ intention: "رياضيات", focusSeconds: 50 * 60 });
  // Nobody watched the end, so the summary isn't presented but announced through unseen, with 3000
  // / 60 = 50 minutes.
  expect(home.summaries.state.get()).toMatchObject({ isPresented: false, unseen: { focusMinutes: 50 } });
  expect(await home.readSessions()).toEqual([{ text: "رياضيات", seconds: 3000, status: "completed" }]);
});

test.each(["", "رياضيات"])(
  "after a cycle for '%s', what was written in its long break stands in the field, also after a restart",
  async (intention) => {
    const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 15 });
    // Reads home.draft anew at each call, so that the call after the restart works on the draft
    // home has by then.
    const keep = () => keepIntention(home.draft, () => home.app.intentions.getActiveSession() !== null);
    keep();
    await home.start(intention);
    await home.phone.pass(26 * MINUTE);
    home.draft.write("قراءة");
    home.records.commitIntention();
    // 26 + 15 = 41 minutes, one past the end of the long break, so the cycle is over before the
    // restart.
    await home.phone.pass(15 * MINUTE);
    await home.reopenAfter(MINUTE);
    keep();
    await home.phone.pass(1000);
    expect(home.draft.state.get().text).toBe("قراءة");
  },
);

test("a session whose timer is gone does not take the next cycle's focus", async () => {
  const home = await openHome();
  // Begun directly in the records, with no timer running for it. It must end with 0 seconds, and
  // the 300 go to the session started next.
  home.app.intentions.beginSession({ intentionText: "قديمة", plannedDurationSeconds: 1500 });
  await home.start("رياضيات");
  await home.phone.pass(5 * MINUTE);
  home.control.end();
  expect(await home.readSessions("original_text AS text, actual_duration_seconds AS seconds")).toEqual([
    { text: "قديمة", seconds: 0 },
    { text: "رياضيات", seconds: 300 },
  ]);
});

test.each(["structured", "open"] as const)(
  "a running %s round is in the records as it goes",
  async (timerKind) => {
    const home = await openHome({ timerKind });
    await home.start("رياضيات");
    await home.phone.pass(10 * MINUTE);
    // Read while the round still runs: the status is active, yet the 10 minutes are there already.
    expect(await home.readSessions()).toEqual([{ text: "رياضيات", seconds: 600, status: "active" }]);
  },
);

test("a break offers a saved thought once, and a fresh start withdraws a waiting review", async () => {
  // Four rounds make the second break a short one too, so both breaks of the test are of the same
  // kind.
  const { phone, vault, records, start } = await openHome({ ...twoRounds, roundsBeforeLongBreak: 4 });
  await vault.actions.saveThought("أتصل بأمي", "a");
  vault.actions.requestReview();
  await start("قراءة");
  expect(vault.state.get().isReviewRequested).toBe(false);
  await phone.pass(26 * MINUTE);
  expect(records.thoughtKeys.get()).toEqual(["vault:a"]);
  await phone.pass(5 * MINUTE);
  // After 31 minutes round 2 is running, and the offer is gone with the break.
  expect(records.thoughtKeys.get()).toEqual([]);
  await phone.pass(25 * MINUTE);
  // After 56 minutes the second break has begun, and the same thought isn't offered again.
  expect([phone.view.phase, records.thoughtKeys.get()]).toEqual(["shortBreak", []]);
});

test("a meditation that a link names is recorded as one, until the user writes an intention instead", async () => {
  const home = await openHome({ roundsBeforeLongBreak: 1, longBreakMinutes: 0 });
  home.draft.meditate("سكون المساء");
  home.phone.timer.toggleTimer();
  await home.phone.pass(25 * MINUTE);
  expect(home.summary()).toMatchObject({ intention: "سكون المساء" });
  // The summary names the meditation but has no review, so there is no intention to be answered.
  expect(home.summary()?.review).toBeUndefined();

  // The meditation is set again first, so that the intention written over it has something to
  // replace; its row must be of kind focus.
  home.draft.meditate("سكون المساء");
  await home.start("رياضيات");
  await home.phone.pass(MINUTE);
  expect(await home.readSessions("original_text AS text, kind")).toEqual([
    { text: "سكون المساء", kind: "meditation" },
    { text: "رياضيات", kind: "focus" },
  ]);
});
