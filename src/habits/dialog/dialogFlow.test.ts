/*
 * Drives the dialog's flow against an opened habits store, with fakes for storage, notifications
 * and the host. Each test opens a dialog, calls the operations that its controls would call, and
 * reads back the facts, the stored entries and the calls to the host. The clock stands still
 * unless a test moves it, so a day ends only when a test wants it to.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { Habit } from "@/habits/records/habit";
import { day, testData, testHabit } from "@/habits/records/testHabits";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { habitProgress } from "@/habits/rules/habitProgress";
import { openHabits } from "@/habits/store/testStore";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { dialogFacts } from "./dialogFacts";
import { createDialogFlow, type DialogFlow } from "./dialogFlow";
import type { HabitsDialogTarget } from "./dialogState";

const ID = "h-read";
const TODAY = day(3);
const DETAILS = { kind: "details", id: ID } as const;

let clock: ReturnType<typeof stopClock>;
beforeEach(() => void (clock = stopClock(`${TODAY}T09:00`)));

/**
 * In the pattern, each letter is one day from the habit's first: s a success, m a miss, and a dash
 * no answer. The default "sm-" leaves day 2 open for the review, and today, day 3, has no entry
 * either.
 */
async function open(target: HabitsDialogTarget, habit: Habit = testHabit("sm-")) {
  const habits = await openHabits(testData(habit));
  const host = {
    onDismiss: jest.fn(),
    prepareNamedFocus: jest.fn(async () => undefined),
    showTimer: jest.fn(),
    onTodayMissed: jest.fn(),
    onLateFailure: jest.fn(),
  };
  const flow = createDialogFlow(target, habits, host);
  // Computed anew at each call, so a test always reads the state after its latest step.
  const facts = () => dialogFacts(target, flow.state.get(), habits.get().data, habits.get().today);
  /** What the user sees: the page, and what lies over it. */
  function shown() {
    // Dismissing leaves the state's page as it was, so the host's mock has to be asked first
    // whether the dialog closed.
    const { page, option, confirmation } = facts();
    return host.onDismiss.mock.calls.length > 0
      ? "closed"
      : [page, option, confirmation?.kind].filter(Boolean).join(" ");
  }
  // Looks at the first habit only, which is the one that `open` put there.
  const entry = (key: string) => habitEntryOn(habits.get().data.habits[0]!, key);
  return { flow, habits, host, facts, shown, entry };
}

/**
 * Changes nothing but the title, which is enough to make an opened draft count as unsaved.
 */
const retitle = (flow: DialogFlow, title = "مشي") => flow.changeDraft({ ...flow.state.get().draft, title });

// Each row gives a name, a target, the steps to take and the screens expected: the first after the
// steps, each later one after one more press of back. In "a changed day", the first press asks
// about the dropped note and the second only takes that question away, so the page is "history"
// again.
test.each<[string, HabitsDialogTarget, ((flow: DialogFlow) => unknown)[], string[]]>([
  ["the explanation", DETAILS, [(f) => f.explain()], ["explain", "details", "closed"]],
  ["a day opened from the card", { ...DETAILS, day: day(0) }, [], ["history", "details", "closed"]],
  [
    "a changed day",
    DETAILS,
    [(f) => f.openDay(day(0)), (f) => f.changeNote("x")],
    ["history", "history discard", "history"],
  ],
  [
    "an untouched editor",
    { kind: "create", preset: { title: "سكر", kind: "reduce" } },
    [],
    ["edit", "closed"],
  ],
  [
    "an option of a changed draft",
    DETAILS,
    [(f) => f.openEditor(), retitle, (f) => f.chooseOption("days")],
    ["edit days", "edit", "edit discard", "edit"],
  ],
  [
    "deleting from the editor",
    DETAILS,
    [(f) => f.openEditor(), (f) => f.askDelete()],
    ["edit delete", "edit", "details"],
  ],
  ["a setback", DETAILS, [(f) => f.askSetback()], ["setback", "details"]],
  ["starting over", DETAILS, [(f) => f.askRestart()], ["restart", "details"]],
  ["a card's obstacle", { ...DETAILS, action: "obstacle" }, [], ["obstacle", "closed"]],
  [
    "a day's obstacle",
    DETAILS,
    [(f) => f.openDay(day(1)), (f) => f.askDayObstacle()],
    ["obstacle", "history", "details"],
  ],
  [
    "the review's obstacle",
    { kind: "review" },
    [(f) => f.recordReviewed(ID, day(2), "missed", ""), (f) => f.askLastObstacle()],
    ["obstacle", "review", "closed"],
  ],
  ["one habit's review", DETAILS, [(f) => f.openReview()], ["review", "details"]],
  ["the completion", { ...DETAILS, action: "complete" }, [], ["complete", "closed"]],
  ["the reminder", { kind: "reminder" }, [], ["reminder", "closed"]],
])("back from %s", async (_, target, steps, expected) => {
  const { flow, shown } = await open(target);
  // Steps are awaited one by one, since a step taken while a write still runs would be refused.
  for (const step of steps) await step(flow);
  const seen = [shown()];
  // Presses back once less than there are screens expected, so a row with two screens presses
  // once.
  while (seen.length < expected.length) {
    flow.goBack();
    seen.push(shown());
  }
  expect(seen).toEqual(expected);
});

test("dropping a change goes on to the day that was chosen, once", async () => {
  const { flow, facts, entry } = await open(DETAILS);
  flow.openCalendar();
  flow.chooseStatus("success");
  flow.selectDay(day(1));
  // The new day is not selected before the question is answered.
  expect(facts()).toMatchObject({ question: "discard", selectedDay: TODAY });
  // The first call clears the question before it goes on, so the second finds nothing to confirm.
  await Promise.all([flow.confirmAction(), flow.confirmAction()]);
  expect(facts()).toMatchObject({ question: null, selectedDay: day(1), status: "missed", hasCalendar: true });
  // The success that was chosen for today was only input and never reached the store.
  expect(entry(TODAY)).toBeUndefined();
});

test("a miss returns to the details with the habit as it was, which the next page forgets", async () => {
  const { flow, facts, entry } = await open(DETAILS);
  // Kept from before the miss, to compare with what the details page is given afterwards.
  const before = facts().habit;
  flow.askSetback();
  await flow.confirmAction();
  expect([facts().page, facts().beforeChange]).toEqual(["details", before]);
  flow.askTodayObstacle();
  expect(await flow.saveObstacle("tired")).toBe(true);
  // Opening the obstacle page drops `beforeChange`; the answered mark lasts only while that page
  // is open.
  expect(facts()).toMatchObject({ beforeChange: undefined, isObstacleAnswered: true });
  expect(entry(TODAY)).toMatchObject({ status: "missed", obstacle: "tired" });
  flow.goBack();
  expect(facts()).toMatchObject({ page: "details", isObstacleAnswered: false });
});

test("today's miss is told once, with the habit as it stands without the answer that it replaced", async () => {
  // Today is already a success here, so saving a miss replaces an answer.
  const { flow, host } = await open(DETAILS, testHabit("ssss"));
  flow.openDay(TODAY);
  flow.chooseStatus("missed");
  await flow.saveDay();
  flow.openDay(TODAY);
  flow.changeNote("x");
  await flow.saveDay();
  // One call, though the day was saved twice: the second save changed only the note of a stored
  // miss. The habit passed on has progress 3, from days 0 to 2, without today's former success.
  expect(host.onTodayMissed.mock.calls.map(([habit]) => habitProgress(habit, TODAY))).toEqual([3]);
});

test("an obstacle is not stored on a day that is no miss any more", async () => {
  const { flow, habits, entry } = await open({ ...DETAILS, action: "obstacle" }, testHabit("sssm"));
  // Goes straight to the store, past the flow, as a change made elsewhere would.
  await habits.get().setEntry(ID, TODAY, "success");
  expect([await flow.saveObstacle("time"), entry(TODAY)?.status]).toEqual([false, "success"]);
});

test.each<[string, HabitsDialogTarget, (flow: DialogFlow) => Promise<unknown>]>([
  ["today's button", DETAILS, (flow) => flow.recordToday()],
  ["a day's page", { ...DETAILS, day: day(2) }, (flow) => (flow.chooseStatus("success"), flow.saveDay())],
  ["the review", { kind: "review" }, (flow) => flow.recordReviewed(ID, day(2), "success", "")],
])(
  "the last success, by %s, shows the completion, from which the journey is extended",
  async (_, target, succeed) => {
    // 29 successes from day -27 to day 1 leave the journey one short of its end. Day 2 and today
    // are still open, so each of the three ways can add the last one.
    const { flow, habits, shown } = await open(target, testHabit("s".repeat(29), { createdDay: day(-27) }));
    await succeed(flow);
    expect(shown()).toBe("complete");
    await flow.extendCompleted();
    expect([shown(), habits.get().data.habits[0]?.target]).toEqual(["closed", 60]);
  },
);

test.each(["askSetback", "askRestart"] as const)(
  "%s is not confirmed for a day that has ended meanwhile",
  async (ask) => {
    const { flow, habits } = await open(DETAILS);
    const { data } = habits.get();
    flow[ask]();
    // The question was asked on day 3; the clock jumps to midnight and then runs for 30 seconds,
    // so that the store takes up day 4 before the answer comes.
    clock.setTime(`${day(4)}T00:00`);
    await clock.advance(30_000);
    await flow.confirmAction();
    // `toBe` wants the very same data object, which is stricter than equal content.
    expect(habits.get().data).toBe(data);
  },
);

test("an archived journey opens on its last recorded day and ends with its own last day", async () => {
  const { flow, facts } = await open(DETAILS);
  // Restarting on day 3 is what archives the first journey; its last entry is the miss of day 1.
  flow.askRestart();
  await flow.confirmAction();
  clock.setTime(`${day(9)}T09:00`);
  await clock.advance(30_000);
  flow.openCalendar();
  flow.browseJourney(-1);
  // There is only one archived journey, so this second step back goes nowhere.
  flow.browseJourney(-1);
  // `journeyToday` stays at day 3, when the journey ended, though the clock says day 9.
  expect(facts()).toMatchObject({
    archived: { id: "initial" },
    selectedDay: day(1),
    status: "missed",
    journeyToday: TODAY,
  });
  flow.browseJourney(1);
  expect(facts()).toMatchObject({ archived: undefined, selectedDay: day(9) });
});

test("a faulty draft asks for its first field anew each time; a sound one is saved though notifications are refused", async () => {
  const { flow, habits, facts, shown } = await open({ kind: "create" });
  notifications.current = notifications.answer = { granted: false, canAskAgain: true, status: "denied" };
  // Title and weekdays are both faulty, yet only the title, as the first, is asked for.
  flow.changeDraft({ ...facts().draft, weekdays: [], reminderEnabled: true });
  await flow.saveEditor();
  await flow.saveEditor();
  // The count rises from 1 to 2, so the second request differs from the first though the field is
  // the same.
  expect(facts().focusRequest).toEqual({ field: "title", attempt: 2 });
  flow.changeDraft({ ...facts().draft, title: "مشي", weekdays: [1] });
  await Promise.all([flow.saveEditor(), flow.saveEditor()]);
  // Two saves at once give one new habit beside the existing one and a single permission request,
  // as the second finds the first still writing.
  expect([shown(), habits.get().data.habits.length, notifications.timesAsked]).toEqual(["closed", 2, 1]);
});

test("a failed write keeps the page and the input; a habit deleted elsewhere is not created anew", async () => {
  const { flow, habits, host, facts, shown } = await open(DETAILS);
  flow.openEditor();
  retitle(flow);
  keyValueStore.failWrites = new Error("full");
  await flow.saveEditor();
  expect(facts()).toMatchObject({
    page: "edit",
    error: appStrings.habits.saveFailed,
    draft: { title: "مشي" },
  });
  keyValueStore.failWrites = null;
  await habits.get().deleteHabit(ID);
  // The changed title keeps the editor open although its habit is gone.
  expect(facts().isGone).toBe(false);
  await flow.saveEditor();
  expect(habits.get().data.habits).toEqual([]);
  // Only the deletion is told late; the failed write was shown in the dialog, which was still open
  // then.
  expect([shown(), host.onLateFailure.mock.calls]).toEqual([
    "closed",
    [[appStrings.habits.deletedMeanwhile]],
  ]);
});

test("while the store is busy the dialog neither writes nor leaves", async () => {
  const { flow, habits, shown, entry } = await open(DETAILS);
  // Not awaited here, so the store is busy during the two calls that follow.
  const elsewhere = habits.get().setReminderTime(60);
  flow.goBack();
  await Promise.all([flow.recordToday(), elsewhere]);
  expect([shown(), entry(TODAY)]).toEqual(["details", undefined]);
});

test("a slow write that the user has left closes nothing, and tells when it fails", async () => {
  const { flow, habits, host, facts } = await open({ kind: "create" });
  async function saveAndLeave(title: string) {
    // Attending again makes the dialog count as seen, which the first round had ended.
    const leave = flow.attend();
    flow.changeDraft({ ...facts().draft, title });
    const saving = flow.saveEditor();
    // Leaves after the save has begun but before it is done.
    leave();
    await saving;
  }
  await saveAndLeave("مشي");
  keyValueStore.failWrites = new Error("full");
  await saveAndLeave("سباحة");
  keyValueStore.failWrites = null;
  // The first save went through although the user had left; the second failed, so its title is
  // missing.
  expect(habits.get().data.habits.map(({ title }) => title)).toEqual(["قراءة", "مشي"]);
  expect(host.onDismiss).not.toHaveBeenCalled();
  expect(host.onLateFailure.mock.calls).toEqual([[appStrings.habits.saveFailed]]);
});

test("focusing on a habit leads to the timer only once it is prepared", async () => {
  const { flow, host, shown } = await open(DETAILS);
  // Rejects once only, so the second try below succeeds.
  host.prepareNamedFocus.mockRejectedValueOnce(new Error("not ready"));
  await flow.focusOnHabit();
  expect([shown(), host.showTimer.mock.calls.length]).toEqual(["details", 0]);
  await flow.focusOnHabit();
  expect(host.prepareNamedFocus).toHaveBeenLastCalledWith("habit-h-read", "قراءة");
  expect([shown(), host.showTimer.mock.calls.length]).toEqual(["closed", 1]);
});
