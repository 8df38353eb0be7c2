/*
 * Runs the timer engine with its real alerts against fakes of the platform and checks what a user
 * would hear, see or be asked. openTimer joins a phone to the alerts, and installAlarms adds the
 * native module that the other tests do without. The tests then move the app, let minutes pass and
 * compare what was heard, what is visible and what is still planned. The fakes are shared by all
 * tests, so the hooks around each one put them back.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { setAndroidApiLevel } from "@/platform/androidApiLevel.fake";
import { moveApp } from "@/platform/appState.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import type { ShownNotification } from "@/platform/notifications";
import { notifications } from "@/platform/notifications.fake";
import { createPhone, MINUTE } from "@/timer/engine/testTimer";
import { type CompletionAlarm, TIMER_MODULE_NAME, type TimerModule } from "./timerModule";
import { createTimerNotifications } from "./timerNotifications";

/**
 * Ten o'clock in local time, so the clock time expected in a status text holds in any time zone.
 */
const START = new Date(2026, 2, 5, 10, 0).getTime();
/**
 * Does nothing until openTimer replaces it, so the clean-up also works for a test that never
 * opened a timer.
 */
let endProcess = () => {};

beforeEach(() => {
  jest.useFakeTimers({ now: START });
  moveApp("active");
  notifications.reset();
});
afterEach(() => {
  // The process ends first, while the fake clock and native modules that it may use are still
  // there. Some tests have killed it already, so a second kill must do no harm.
  endProcess();
  nativeModules.clear();
  // Back to the first level with live updates, because one test lowers it to 35.
  setAndroidApiLevel(36);
  jest.useRealTimers();
});

/** The timer with its real alerts; `heard` is what the user notices, in minutes from the start. */
async function openTimer(settings = {}) {
  const timerNotifications = createTimerNotifications();
  timerNotifications.setTimerNotificationsEnabled(true);
  const phone = createPhone(
    { settings: { ...createVererazuSettings("balanced"), ...settings } },
    timerNotifications.alerts,
  );
  await phone.open();
  endProcess = phone.kill;
  const heard: [number, string][] = [];
  notifications.onReceived(({ at, content }) => {
    // Counts from the time the notification was due, not from when the test delivered it, so a
    // single long pass still gives the right minutes. The status is left out because it announces
    // no end.
    if (content.data.kind !== "timer-status") heard.push([(at! - START) / MINUTE, content.title]);
  });
  const pass = async (minutes: number) => {
    await phone.pass(minutes * MINUTE);
    // Delivery comes after the engine has had its time, so an end that the engine takes back in
    // between would not be heard.
    notifications.deliverDue();
  };
  const leave = async () => {
    moveApp("background");
    // No time goes by, but the work that the move to the background set off gets its turn before
    // the test looks.
    await pass(0);
  };
  return { phone, timerNotifications, heard, pass, leave };
}

/** Keeps what it is told to ring. */
function installAlarms(changes: Partial<TimerModule> = {}) {
  // Changed in place by the operations below, so a test that keeps this object sees the latest
  // alarms and title.
  const phone = { alarms: [] as readonly CompletionAlarm[], live: null as string | null };
  const module: TimerModule = {
    async replaceAndroidCompletionAlarmScheduleAsync(alarms) {
      phone.alarms = alarms;
      return { status: "armed", scheduledCount: alarms.length, alarmVolumeZero: false };
    },
    cancelAndroidCompletionAlarmScheduleAsync: async () => void (phone.alarms = []),
    async startOrUpdateAsync({ title }) {
      phone.live = title;
      return { posted: true };
    },
    stopAsync: async () => void (phone.live = null),
    ...changes,
  };
  nativeModules.set(TIMER_MODULE_NAME, module);
  return phone;
}

describe("with the app closed", () => {
  test("every later phase is announced once, at its end", async () => {
    const { phone, heard, pass, leave } = await openTimer({
      autoStartFocusRounds: true,
      focusMinutes: 25,
      shortBreakMinutes: 5,
      longBreakMinutes: 15,
      roundsBeforeLongBreak: 3,
    });
    phone.timer.toggleTimer();
    await leave();
    // From here on the app can plan nothing more, so all that is heard was handed to the system
    // beforehand.
    phone.kill();
    await pass(600);
    // Three rounds of 25 with breaks of 5 end at 25, 55 and 85, the short breaks at 30 and 60, and
    // the long break of 15 at 100. Nothing follows, although 600 minutes pass.
    expect(heard).toEqual([
      [25, "اكتملت جولتك"],
      [30, "بدأت جولتك التالية"],
      [55, "اكتملت جولتك"],
      [60, "بدأت جولتك التالية"],
      [85, "اكتملت جلستك، وبدأت راحتك"],
      [100, "انتهت راحتك الطويلة"],
    ]);
  });

  test("a round that waits for the user is called to mind once more", async () => {
    const { phone, heard, pass, leave } = await openTimer({ focusMinutes: 25, shortBreakMinutes: 5 });
    phone.setOptions({ gentleBreakReminderEnabled: true });
    phone.timer.toggleTimer();
    await leave();
    phone.kill();
    await pass(600);
    // The break ends at 25 + 5 = 30 and the next round does not start by itself, so one reminder
    // follows ten minutes later and then nothing more.
    expect(heard).toEqual([
      [25, "اكتملت جولتك"],
      [30, "انتهت راحتك القصيرة"],
      [40, "جولتك التالية ما زالت تنتظرك"],
    ]);
  });

  // Each row gives the module's status, how many alarms it refuses, and the titles left to
  // notifications. Only "armed" together with a full count lets the alarm take over the end of the
  // session. The silent end of the long break is a notification in every row.
  test.each([
    ["all armed", "armed", 0, ["انتهت راحتك الطويلة"]],
    ["one refused", "armed", 1, ["اكتملت جلستك، وبدأت راحتك", "انتهت راحتك الطويلة"]],
    ["failed", "failed", 0, ["اكتملت جلستك، وبدأت راحتك", "انتهت راحتك الطويلة"]],
  ])("alarms and notifications share the ends: %s", async (_case, status, refused, announced) => {
    const alarms = installAlarms({
      async replaceAndroidCompletionAlarmScheduleAsync(entries) {
        alarms.alarms = entries.slice(refused);
        return { status, scheduledCount: entries.length - refused, alarmVolumeZero: false };
      },
    });
    const { phone, heard, pass, leave } = await openTimer({
      roundsBeforeLongBreak: 1,
      longBreakMinutes: 15,
      longBreakSilent: true,
    });
    phone.timer.toggleTimer();
    await leave();
    phone.kill();
    // Read before the time passes, as the list of alarms still to ring when the process ended.
    const ringing = alarms.alarms.map(({ title }) => title);
    await pass(600);
    expect(heard.map(([, title]) => title)).toEqual(announced);
    // In the failed row the fake had kept its alarms, so an empty list shows that they were
    // cancelled; otherwise the end would be announced twice.
    expect(ringing).toEqual(announced.length === 1 ? ["اكتملت جلستك، وبدأت راحتك"] : []);
  });
});

test("without the app's own alarms an end rings on a silent phone too, if the user wants that", async () => {
  const { phone, timerNotifications } = await openTimer({ roundsBeforeLongBreak: 1 });
  const usages = () =>
    [...notifications.planned.values()].map(({ trigger }) => {
      // Null for a channel without sound; one that names no usage counts as "notification".
      const { sound, audioUsage } = notifications.channels.get(trigger.channelId!)!;
      return sound && (audioUsage ?? "notification");
    });
  phone.timer.toggleTimer();
  await phone.pass(0);
  expect(usages()).toEqual(["alarm"]);
  timerNotifications.setTimerFocusAlertsEnabled(false);
  // Pausing and starting again plans the end anew under the changed choice. The single usage
  // expected below also shows that the earlier plan is gone.
  phone.timer.toggleTimer();
  phone.timer.toggleTimer();
  await phone.pass(0);
  expect(usages()).toEqual(["notification"]);
});

test("an app that lives on in the background does not take back the end that is about to ring", async () => {
  const { phone, heard, pass, leave } = await openTimer({ focusMinutes: 25 });
  phone.timer.toggleTimer();
  await leave();
  // The device is half a second late.
  await phone.pass(25 * MINUTE + 500);
  // The engine has already moved on to the break when the notification is delivered, so that
  // change of phase must not cancel it.
  notifications.deliverDue();
  // One more minute would bring out a second announcement of the same end.
  await pass(1);
  expect(phone.state.phase).toBe("shortBreak");
  expect(heard).toEqual([[25, "اكتملت جولتك"]]);
});

test("the status shows while the app is away, and the return takes it back but not the announced end", async () => {
  const { phone, pass, leave } = await openTimer({ focusMinutes: 25 });
  phone.timer.toggleTimer();
  await leave();
  const [status] = [...notifications.visible.values()];
  expect(status!.content).toMatchObject({
    title: "أنت في تركيز الآن",
    body: "حتى الساعة 10:25",
    category: "focusTimerRunning",
    sticky: true,
  });
  await pass(10);
  moveApp("active");
  await pass(0);
  expect(notifications.visible.size).toBe(0);
  // Only the status went away: the end stays planned for minute 25, counted from the start and not
  // from the return.
  expect([...notifications.planned.values()][0]).toMatchObject({ at: START + 25 * MINUTE });
});

test("a paused timer can be taken up from outside the app", async () => {
  const { phone, pass, leave } = await openTimer({ focusMinutes: 25 });
  phone.timer.toggleTimer();
  await pass(5);
  phone.timer.toggleTimer();
  await leave();
  const [{ content }] = [...notifications.visible.values()] as [ShownNotification];
  expect(content).toMatchObject({ title: "تركيز", category: "focusTimerPaused" });
  // 25 minutes less the 5 that ran leave 20:00. A paused timer has no end to name, so the text
  // gives the time left.
  expect(content.body).toContain("20:00");
  moveApp("active");
  await pass(0);
  expect(notifications.visible.size).toBe(0);
});

test("a live update takes the place of the status, also over a return, and ends with the session", async () => {
  const device = installAlarms();
  const { phone, pass, leave } = await openTimer();
  phone.timer.toggleTimer();
  await leave();
  // The live update was posted, so no status notification may stand beside it.
  expect([device.live, notifications.visible.size]).toEqual(["تركيز", 0]);
  moveApp("active");
  await pass(0);
  expect(device.live).toBe("تركيز");
  // The timer runs on while the option changes, so the live update has to go and come back without
  // a new start.
  phone.setOptions({ liveStatusEnabled: false });
  await pass(0);
  expect(device.live).toBeNull();
  phone.setOptions({ liveStatusEnabled: true });
  await pass(0);
  expect(device.live).toBe("تركيز");
  phone.timer.resetTimer();
  await pass(0);
  expect(device).toEqual({ alarms: [], live: null });

  // The module is still installed, but below level 36 it is not used for this, and the ordinary
  // status notification appears again.
  setAndroidApiLevel(35);
  phone.timer.toggleTimer();
  await leave();
  expect([device.live, notifications.visible.size]).toEqual([null, 1]);
});

test("switching notifications off silences what was announced", async () => {
  const { phone, timerNotifications, heard, pass } = await openTimer();
  phone.timer.toggleTimer();
  await pass(1);
  // The end was planned when the timer started, so switching off has to withdraw it as well as
  // prevent new ones.
  timerNotifications.setTimerNotificationsEnabled(false);
  await pass(600);
  expect(heard).toEqual([]);
});

test("a device that refuses dates is given a delay", async () => {
  // Kept before the spy takes its place, because a call through notifications.schedule inside the
  // mock would reach the mock itself.
  const schedule = notifications.schedule;
  jest.spyOn(notifications, "schedule").mockImplementation(async (id, content, trigger) => {
    if (trigger.kind === "date") throw new Error("no exact dates");
    return schedule(id, content, trigger);
  });
  const { phone, heard, pass, leave } = await openTimer({ focusMinutes: 25 });
  phone.timer.toggleTimer();
  await leave();
  phone.kill();
  await pass(26);
  // Every date was refused, so hearing the end at minute 25 proves a second attempt with another
  // kind of trigger.
  expect(heard).toEqual([[25, "اكتملت جولتك"]]);
  jest.restoreAllMocks();
});

// Each row gives the permission, whether alerts may show and whether asking is still possible. A
// provisional permission counts as enough although granted is false, and one that is enough leaves
// nothing to ask even when canAskAgain is true.
test.each([
  [{ granted: false, canAskAgain: true }, false, true],
  [{ granted: false, canAskAgain: false }, false, false],
  [{ granted: true, canAskAgain: true }, true, false],
  [{ granted: false, canAskAgain: true, partial: "provisional" as const }, true, false],
])(
  "of %j the timer knows whether it may show alerts, and whether it can still ask",
  async (fields, may, can) => {
    const { timerNotifications } = await openTimer();
    // The status is the same in every row, so the answers must come from the other fields.
    notifications.current = { status: "undetermined", ...fields };
    expect(await timerNotifications.getTimerNotificationPermissionAsync()).toBe(may);
    expect(await timerNotifications.canAskTimerNotificationPermissionAsync()).toBe(can);
  },
);
