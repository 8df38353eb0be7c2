/*
 * Lets every kind of reminder schedule through its own code into one fake notification store, then
 * counts what is pending for each kind. The owners run one after another in the order a case
 * gives, so each finds what the earlier ones have left in the store. The counts must match the
 * shares in REMINDERS, except for the prayers, whose number depends on the platform. Clock, app
 * state and both stores are set anew before each case, since the fakes are shared.
 */
import { testCard, testDeck } from "@/cards/content/testCards";
import { DEFAULT_CARD_REMINDER } from "@/cards/reminders/cardReminder";
import { synchronizeCardReminders } from "@/cards/reminders/cardReminderNotifications";
import { cardReminderPlan } from "@/cards/reminders/cardReminderPlan";
import { groupBy } from "@/core/groupBy";
import { countPooledLocalNotifications } from "@/core/notifications/notificationCapacity";
import { reminderKind, type ReminderKind, REMINDERS } from "@/core/notifications/reminders";
import { createVererazuSettings, VERERAZU_LIMITS } from "@/core/preferences/timerSettings";
import { testData, testHabit } from "@/habits/records/testHabits";
import { synchronizeHabitReminders } from "@/habits/reminders/habitReminders";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { input, planOf } from "@/planning/model/testPlan";
import { synchronizePlanningReminders } from "@/planning/reminders/planningReminders";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { createPrayerReconciler } from "@/prayer/notifications/reconcilePrayerNotifications";
import { testPreferences } from "@/prayer/testPlaces";
import { scheduleThoughtVaultReminderAsync } from "@/readiness/vault/vaultNotification";
import { deviceClock } from "@/rooms/client/clock";
import { createDeviceRecord } from "@/rooms/service/deviceRecord";
import { createRoomReminders } from "@/rooms/service/roomReminders";
import { replaceFocusReminderNotificationsAsync } from "@/timer/alerts/focusReminderNotifications";
import { createTimerNotifications } from "@/timer/alerts/timerNotifications";
import { createPhone } from "@/timer/engine/testTimer";
import { stopClock } from "@tests/clock";

const HOUR = 3_600_000;
const SEVERAL = [1, 2, 3, 4, 5];
/**
 * The timer's entry puts its phone's kill here. Until then it does nothing, so that afterEach can
 * call it whatever happened before.
 */
let endProcess = () => {};

/** Each asks for as much as a user can make it ask for. */
const OWNERS: Record<ReminderKind, () => Promise<unknown>> = {
  // The timer has no plan to hand over, so a running one is brought about: the app opens, a round
  // starts, and only then the app goes to the background. The longest run of rounds, with focus
  // rounds starting by themselves, makes one start lead to many alerts.
  async timer() {
    const timerNotifications = createTimerNotifications();
    timerNotifications.setTimerNotificationsEnabled(true);
    const settings = {
      ...createVererazuSettings("quickWins"),
      roundsBeforeLongBreak: VERERAZU_LIMITS.roundsBeforeLongBreak.max,
      autoStartFocusRounds: true,
    };
    const phone = createPhone({ settings }, timerNotifications.alerts);
    endProcess = phone.kill;
    await phone.open();
    phone.timer.toggleTimer();
    moveApp("background");
    await phone.pass(0);
  },
  focusRoutine() {
    // All seven weekdays at minute 1080, which is 18:00. The clock stands at 09:00, so today's
    // reminder still lies ahead and counts too.
    return replaceFocusReminderNotificationsAsync({ weekdays: [0, 1, 2, 3, 4, 5, 6], timeMinutes: 1080 });
  },
  habits() {
    // Five habits at minutes 1201 to 1205, 20:01 to 20:05, so that no two share an id or a time.
    const all = SEVERAL.map((n) =>
      testHabit("", { id: `h-${n}`, reminderEnabled: true, reminderMinutes: 1200 + n }),
    );
    return synchronizeHabitReminders(testData(...all));
  },
  cards() {
    // One reading of the clock serves the due time, the last opening and the plan itself, so the
    // card is due at the very moment the plan is made.
    const now = Date.now();
    const plan = cardReminderPlan(
      {
        decks: [testDeck("d")],
        cards: [testCard("c", "d")],
        schedules: new Map([["c", { state: "review", due: now }]]),
      },
      { ...DEFAULT_CARD_REMINDER, enabled: true, lastOpenedAt: now },
      { ready: true, active: false, since: 0, until: null },
      now,
    );
    return synchronizeCardReminders(plan, true);
  },
  planning() {
    const daily = { recurrence: createPlanningRecurrence("daily", [], null, null, 30), reminderMinutes: 900 };
    // The five plans begin on the day at which the clock stands, so none of them waits for a later
    // start.
    return synchronizePlanningReminders(planOf(...SEVERAL.map((n) => input(`${n}`, "2026-03-02", daily))));
  },
  async thoughtVault() {
    // One to five hours after 09:00 gives 10:00 to 14:00, five different moments, and each request
    // is finished before the next is made.
    for (const n of SEVERAL) await scheduleThoughtVaultReminderAsync(Date.now() + n * HOUR);
  },
  async focusRooms() {
    const reminders = createRoomReminders(createDeviceRecord(keyValueStore), deviceClock);
    // Each room has a code of its own, ROOM1 to ROOM5, so that one reminder does not stand for
    // another.
    for (const n of SEVERAL) await reminders.schedule(`ROOM${n}`, "غرفة", Date.now() + n * HOUR);
  },
  prayers() {
    return createPrayerReconciler()(testPreferences());
  },
};
/**
 * Object.values keeps the order in which the entries are written: the timer first, the prayers
 * last. Reversed, the prayers come first and the timer last.
 */
const ALL = Object.values(OWNERS);

beforeEach(() => {
  stopClock("2026-03-02T09:00");
  // The timer's entry leaves the app in the background, and the next case must not begin there.
  moveApp("active");
  notifications.reset();
  keyValueStore.reset();
});
afterEach(() => endProcess());

// Habits and cards give up when the pool is full, so it matters who comes last.
test.each([
  ["an iPhone, the timer first", true, ALL],
  ["an iPhone, the timer last", true, ALL.toReversed()],
  ["Android, the prayers first", false, ALL.toReversed()],
])("every owner gets its most, and all fit into the pool: %s", async (_, keepsFewPending, owners) => {
  Object.assign(notifications, { keepsFewPending });
  // Asking all at once would lose the order that the cases differ in.
  for (const ask of owners) await ask();

  const pending = await notifications.scheduled();
  const byKind = [...groupBy(pending, reminderKind)].map(([kind, own]) => [kind, own.length]);
  const shares = Object.entries(REMINDERS).map(([kind, { share }]) => [kind, share]);
  // A kind with nothing pending is absent from the counts and fails here, as does a kind that
  // REMINDERS does not know. The prayers' number stands after the spread, so it replaces their
  // share: 35 is five prayers on seven days.
  expect(Object.fromEntries(byKind)).toEqual({
    ...Object.fromEntries(shares),
    // Only Android keeps more than 64, and there a week of prayers is announced.
    prayers: keepsFewPending ? 10 : 35,
  });
  // On an iPhone everything pending counts towards the 64. On Android only what
  // countPooledLocalNotifications counts is held against it.
  expect(keepsFewPending ? pending.length : countPooledLocalNotifications(pending)).toBeLessThanOrEqual(64);
});
