/*
 * Runs card reminders through the real cards store, with fakes for storage, notifications and the
 * app's state, on a fake clock. Each test starts on 2 March at 09:00 with one review waiting and
 * reminders off, then changes settings, cards, timer or permission and looks at what the fake
 * device has planned. Reminder work can follow a change with a delay, so a test advances the clock
 * before it looks.
 */
import { type CardsStore, createCardsStore } from "@/cards/store/cardsStore";
import { addDeck, emptyDevice } from "@/cards/store/testStore";
import { changeSubjects } from "@/cards/subjects/subjectsRecord";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { publishTimerActivity } from "@/timer/engine/timerActivity";
import { CARD_REMINDER_KEY, CARD_REMINDER_SCHEDULE_KEY, DEFAULT_CARD_REMINDER } from "./cardReminder";

const DENIED = { granted: false, canAskAgain: true, status: "denied" } as const;
const at = (time: string, day = 2) => new Date(`2026-03-${String(day).padStart(2, "0")}T${time}`).getTime();
/**
 * Advances the fake clock and lets promises settle between timers; the default is long enough for
 * a delayed reminder pass to run.
 */
const pass = (ms = 1500) => jest.advanceTimersByTimeAsync(ms);
const passUntil = (time: number) => pass(time - Date.now());
/**
 * Sorted by time, so the first entry is the next reminder and the last one ends the week.
 */
const planned = () => [...notifications.planned.values()].sort((a, b) => a.at - b.at);
/**
 * Read anew at each call, because restart replaces the store and an earlier state object would be
 * out of date.
 */
const cards = () => store.cards.get();

let store: CardsStore;
let stop = () => {};

async function restart() {
  // The old store is stopped first, or two of them would answer the same events. The new one
  // starts from what is on the fake device, as after a launch of the app.
  stop();
  store = createCardsStore(() => Date.now());
  stop = store.start();
  await pass();
}

async function switchOn() {
  expect(await cards().configureReminder({ enabled: true })).toBe("ready");
  await pass();
}

/** It is 09:00, and a card that was forgotten yesterday waits. */
beforeEach(async () => {
  jest.useFakeTimers({ now: at("09:00", 1) });
  await emptyDevice();
  await changeSubjects((record) => ({ ...record, links: {}, archived: {} }));
  notifications.reset();
  // Timer activity is published outside the store and outlasts it, so it has to be put back to
  // idle before each test.
  publishTimerActivity({ ready: true, active: true, since: 0, until: 0 });
  publishTimerActivity({ ready: true, active: false, since: 0, until: null });
  await addDeck("d", 4);
  await restart();
  await cards().load();
  // Only d-0 is graded, a day earlier, so it alone is a waiting review; the other three cards stay
  // new and cannot cause a reminder.
  await cards().grade("d-0", 1);
  // This moves the clock without running the timers in between; the restart then lets the store
  // begin on the new day.
  jest.setSystemTime(at("09:00"));
  await restart();
});

afterEach(() => {
  stop();
  jest.restoreAllMocks();
});

test("while it is off the cards stay unread and the device is left alone; on, a week is planned", async () => {
  // Reading the pending list is the sign of a pass, so no call means that the device was not
  // touched at all.
  const asked = jest.spyOn(notifications, "scheduled");
  expect(cards()).toMatchObject({ status: "idle", reminderReady: true, reminderState: "off" });
  await cards().completeReviewBatch();
  await pass();
  expect(asked).not.toHaveBeenCalled();

  await switchOn();
  // The default of 1200 minutes is 20:00, and today's hour is still ahead at 09:00, so the week
  // runs from the 2nd to the 8th.
  expect(planned().map((one) => one.at)).toEqual([2, 3, 4, 5, 6, 7, 8].map((day) => at("20:00", day)));
  expect(planned()[6]!.content.title).toBe(cardsStrings.reminder.pausedTitle);

  await cards().configureReminder({ enabled: false });
  expect(planned()).toEqual([]);
});

test("several answers cost one pass, which touches only what differs", async () => {
  await switchOn();
  const [asked, scheduled, cancelled] = (["scheduled", "schedule", "cancel"] as const).map((name) =>
    jest.spyOn(notifications, name),
  );
  // The waiting review already starts the week today, so more graded cards leave the plan as it
  // was, and neither the delayed pass nor the restart may schedule or cancel.
  for (const id of ["d-1", "d-2", "d-3"]) await cards().grade(id, 3);
  await pass();
  await restart();
  expect([scheduled!.mock.calls, cancelled!.mock.calls]).toEqual([[], []]);

  asked!.mockClear();
  // The exam on the 3rd is named on the 2nd and the 3rd only, so two reminders are cancelled and
  // two scheduled. Both edits fall into one pass, which reads the list once and uses the later
  // title.
  for (const title of ["نحو", "صرف"]) await cards().updateDeck("d", { title, examDate: "2026-03-03" });
  await pass();
  expect([asked, scheduled, cancelled].map((spy) => spy!.mock.calls.length)).toEqual([1, 2, 2]);
  expect(planned()[0]!.content.title).toContain("صرف");
});

test("the last answer before the app is left still counts", async () => {
  await switchOn();
  // This was the only review, so the right plan is now empty.
  await cards().removeCard("d-0");
  moveApp("background");
  // No time passes here, so the plan has to be updated by the move to the background and not by
  // the usual delay.
  await pass(0);
  expect(planned()).toEqual([]);
  moveApp("active");
  await pass();
});

// Either change would put today's reminder after 20:10 again, at 21:00 or at 20:35, although it
// was already shown at 20:00.
test.each([
  ["a later hour", () => cards().configureReminder({ timeMinutes: 21 * 60 })],
  [
    "a session's end",
    () => publishTimerActivity({ ready: true, active: true, since: at("19:40"), until: at("20:30") }),
  ],
])("a day that has had its reminder gets no second through %s", async (_, change) => {
  await switchOn();
  await passUntil(at("20:10"));
  expect(await notifications.shown()).toHaveLength(1);
  await change();
  await pass();
  // The restart makes sure that the served day is known from storage and not just from the memory
  // of the old store.
  await restart();
  expect(planned()[0]!.at).toBeGreaterThan(at("00:00", 3));
  // The shown reminder is cleared as well, because its day is no longer among those wanted.
  expect(await notifications.shown()).toEqual([]);
});

test("it waits for a session without an end, and comes five minutes after it", async () => {
  await switchOn();
  await passUntil(at("19:50"));
  // Without a known end there is no time to move the reminders to, so the plan is empty and 20:00
  // passes in silence.
  publishTimerActivity({ ready: true, active: true, since: Date.now(), until: null });
  await passUntil(at("20:30"));
  expect(cards().reminderPaused).toBe(true);
  expect(planned()).toEqual([]);
  publishTimerActivity({ ready: true, active: false, since: 0, until: null });
  await pass();
  // The idle state carries no end, yet the reminder counts from the moment the session stopped:
  // 20:30 and five minutes.
  expect([cards().reminderPaused, planned()[0]!.at]).toEqual([false, at("20:35")]);
});

test("the week moves on at midnight in front, and with a return to the app", async () => {
  await switchOn();
  // In front, midnight alone moves the week: from the 3rd it reaches the 9th.
  await passUntil(at("00:01", 3));
  expect(planned().at(-1)!.at).toBe(at("20:00", 9));
  moveApp("background");
  await passUntil(at("09:00", 5));
  // In the background the plan stays as it was, even two days later, so the reminders of someone
  // who stays away do run out.
  expect(planned().at(-1)!.at).toBe(at("20:00", 9));
  moveApp("active");
  await pass();
  // The return on the 5th starts a new week, which ends on the 11th.
  expect(planned().at(-1)!.at).toBe(at("20:00", 11));
});

test("an archived subject is not reminded of", async () => {
  await switchOn();
  // The deck is linked to a subject that is archived, so its waiting review must leave the plan
  // although the card itself is unchanged.
  await changeSubjects((record) => ({
    ...record,
    custom: [{ id: "u-00000001", title: "نحو", createdAt: 1 }],
    links: { d: "u-00000001" },
    archived: { "u-00000001": Date.now() },
  }));
  await pass();
  expect(planned()).toEqual([]);
});

test("a refusal leaves it off, and is still told after the system's question has closed", async () => {
  notifications.current = notifications.answer = DENIED;
  // The system's question takes the app out of the foreground, and the return sets off work of its
  // own; the refusal must survive that.
  moveApp("background");
  expect(await cards().configureReminder({ enabled: true })).toBe("denied");
  moveApp("active");
  await pass();
  // A refusal neither switches the reminder on nor uses up the one offer.
  expect(cards()).toMatchObject({ reminderState: "denied", reminder: { enabled: false, offerUsed: false } });

  notifications.current = { ...DENIED, granted: true };
  // Permission given later does not switch the reminder on by itself, because enabled was never
  // stored as true.
  expect(await cards().refreshReminders()).toBe("off");
});

test("a permission that is taken away and given again", async () => {
  await switchOn();
  // The setting stays on while permission is gone, so all seven reminders come back without the
  // user switching them on again.
  notifications.current = DENIED;
  expect([await cards().refreshReminders(), planned().length]).toEqual(["denied", 0]);
  notifications.current = notifications.answer;
  expect([await cards().refreshReminders(), planned().length]).toEqual(["ready", 7]);
});

// A week needs seven places: 57 and 7 make 64, which fits, while 58 and 7 make 65. In that case no
// part of the week is scheduled and the 58 others stay.
test.each([
  [57, "ready", 64],
  [58, "error", 58],
])("beside %d other notifications it is %s", async (others, outcome, total) => {
  for (let index = 0; index < others; index += 1) {
    // These have no scope in their data, so they take up room without counting as card reminders.
    await notifications.schedule(`${index}`, { title: "", data: {} }, { kind: "date", at: at("12:00", 20) });
  }
  expect([await cards().configureReminder({ enabled: true }), planned().length]).toEqual([outcome, total]);
});

// The rows cover text that is not JSON, a time one minute past the last valid one, and an unknown
// version of each of the two records.
test.each([
  [CARD_REMINDER_KEY, "{"],
  [CARD_REMINDER_KEY, JSON.stringify({ ...DEFAULT_CARD_REMINDER, timeMinutes: 1440 })],
  [CARD_REMINDER_KEY, JSON.stringify({ ...DEFAULT_CARD_REMINDER, version: 2 })],
  [CARD_REMINDER_SCHEDULE_KEY, JSON.stringify({ version: 2, days: {} })],
])("an unreadable %s is told of and kept: %s", async (key, text) => {
  keyValueStore.entries.set(key, text);
  await restart();
  expect(cards().reminderState).toBe("error");
  expect(await cards().configureReminder({ enabled: true })).toBe("error");
  // The stored text must be the same after a failed attempt to switch on, so an unreadable record
  // is not replaced by defaults.
  expect([keyValueStore.entries.get(key), planned()]).toEqual([text, []]);

  // Once the bad entry is gone the same store works again, without a restart.
  keyValueStore.entries.delete(key);
  await switchOn();
});

test("nothing is written for a time that is none, or for a caller that has moved on", async () => {
  expect(await cards().configureReminder({ timeMinutes: 1440 })).toBe("error");
  // The second argument is asked whether the caller still wants the change; false stops it before
  // anything is stored.
  expect(await cards().configureReminder({ enabled: true }, () => false)).toBe("error");
  // A new store shows what storage holds, not what the old one had in memory.
  await restart();
  expect(cards().reminder).toMatchObject({ enabled: false, timeMinutes: 1200, offerUsed: false });
});

test("a device without notifications is never asked", async () => {
  Object.assign(notifications, { supported: false });
  // This permission could still be asked for, so the count of 0 below shows that missing support
  // alone holds the question back.
  notifications.current = DENIED;
  await restart();
  expect(await cards().configureReminder({ enabled: true })).toBe("unsupported");
  expect([cards().reminderState, notifications.timesAsked]).toEqual(["unsupported", 0]);
});
