/*
 * Runs the preferences store against an in-memory key-value store, a fake app state and a fake
 * phone, and checks what screens would see beside what was stored. A test usually opens a store
 * through `open`, changes something through an operation in `preferences.get()`, lets pending work
 * finish with `settle`, and then compares state and stored records. Time runs on Jest's fake
 * clock, so timeouts and retry delays are stepped through exactly. Permission changes made outside
 * the app are played by changing the phone and then calling `moveApp("active")`.
 */
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { createAppPreferences } from "./appPreferences";
import type { AppPreferencesServices } from "./preferencesServices";
import { createVererazuSettings } from "./timerSettings";

/** A phone on which everything is allowed, until the test changes it. */
function createPhone() {
  // The services below read this object on each call, so a test can change it after the store was
  // opened and the store meets the new answer at its next question.
  const phone = {
    notifications: "granted" as "granted" | "denied" | "settings-required",
    alarms: true,
    audible: true as boolean | null,
    reminders: [] as number[],
    failSchedule: false,
  };
  // The functions wrapped in `jest.fn` are those whose calls can be counted or inspected; the
  // plain ones only answer.
  const services: AppPreferencesServices = {
    areNotificationsSupported: true,
    areAlarmsSupported: true,
    setTimerNotificationsEnabled: jest.fn(),
    setTimerFocusAlertsEnabled: jest.fn(),
    requestTimerNotificationPermissionAsync: jest.fn(async () => phone.notifications),
    getTimerNotificationPermissionAsync: async () => phone.notifications === "granted",
    synchronizeTimerFocusAlertsAsync: jest.fn(async () => undefined),
    requestTimerFocusAlertPermissionAsync: async () => (phone.alarms ? "granted" : "denied"),
    getTimerFocusAlertPermissionAsync: async () => phone.alarms,
    // A null `audible` stands for a status that can't be told, which is different from `audible:
    // false`.
    getAndroidAlarmAudioStatusAsync: async () => (phone.audible === null ? null : { audible: phone.audible }),
    stopAndroidTimerSystemAlarmPlaybackAsync: async () => undefined,
    getFocusReminderPermissionAsync: async () => phone.notifications === "granted",
    requestFocusReminderPermissionAsync: jest.fn(async () => phone.notifications),
    // The failure comes before the assignment, so a refused schedule leaves the earlier reminders
    // as they were.
    async replaceFocusReminderNotificationsAsync({ weekdays }) {
      if (phone.failSchedule) throw new Error("no room");
      phone.reminders = weekdays;
    },
    async cancelFocusReminderNotificationsAsync() {
      phone.reminders = [];
    },
  };
  return { phone, services };
}

/**
 * Holds the stop function of the store opened last. A test that opens a second store has to stop
 * the first one itself, because `open` overwrites this.
 */
let stop = () => {};

/**
 * With the fake store's immediate answers, loading is over when this returns. If reads are slow or
 * fail, the store comes back not ready, which the tests under "start" rely on.
 */
async function open(services = createPhone().services) {
  const store = createAppPreferences(services);
  stop = store.start();
  await settle();
  return store;
}

/**
 * Moving the clock by 0 ms lets promise callbacks run without bringing any later retry or timeout
 * nearer.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);
/**
 * An absent key gives null instead of a parse error. The theme mode is stored as a bare word, not
 * as JSON, so tests read that entry directly.
 */
const written = (key: string) => JSON.parse(keyValueStore.entries.get(`@vererazu/${key}`) ?? "null");
const experience = () => written("experience-preferences-v9");

// The fake clock has to be in place before a store is opened, or the store's timers would run on
// the real one.
beforeEach(() => {
  jest.useFakeTimers();
  keyValueStore.reset();
});
// Stopping comes first, while the clock on which the store set its timers is still installed.
afterEach(() => {
  stop();
  jest.useRealTimers();
});

describe("start", () => {
  test("a slow store first offers a retry and still opens the app when it answers", async () => {
    const getItem = jest
      .spyOn(keyValueStore, "getItem")
      .mockImplementation(() => new Promise((resolve) => setTimeout(() => resolve(null), 5_000)));
    // The older keys are read one after another.
    const store = await open();
    // Each read takes 5 s, so at 4 s, the load timeout, not even the first has answered.
    await jest.advanceTimersByTimeAsync(4_000);
    expect(store.state.get()).toMatchObject({ isPreferencesReady: false, hasLoadFailed: true });
    // Together with the 4 s before, this makes 45 s, enough for nine reads of 5 s in a row. No
    // retry is made, so it is the first attempt that opens the app.
    await jest.advanceTimersByTimeAsync(41_000);
    expect(store.state.get()).toMatchObject({ isPreferencesReady: true, hasLoadFailed: false });
    getItem.mockRestore();
  });

  test("after a retry only the newer attempt counts", async () => {
    keyValueStore.failReads = new Error("locked");
    const store = await open();
    expect(store.state.get().hasLoadFailed).toBe(true);
    // Only reads that start from here on succeed, so the dark theme below can come from nothing
    // but the second attempt.
    keyValueStore.failReads = null;
    keyValueStore.entries.set("@vererazu/theme-mode", "dark");
    store.retryLoad();
    await settle();
    expect(store.preferences.get()).toMatchObject({ isPreferencesReady: true, themeMode: "dark" });
  });

  test("switches found under an older key move to the newest", async () => {
    // The old record names one switch. The others take their defaults, which is why
    // `simplifyFocusScreen` is expected as true in the newly written record.
    keyValueStore.entries.set("@vererazu/experience-preferences-v6", '{"keepScreenAwake":false}');
    await open();
    expect(experience()).toMatchObject({ keepScreenAwake: false, simplifyFocusScreen: true });
  });
});

describe("timer settings", () => {
  test("a changed number makes the user's own timer", async () => {
    const { preferences } = await open();
    // 121 is clamped to 120, and the mode turns to "custom" while the untouched short break keeps
    // its 5 minutes.
    preferences.get().setVererazuSetting("focusMinutes", 121);
    expect(preferences.get()).toMatchObject({
      vererazuSettings: { modeId: "custom", focusMinutes: 120, shortBreakMinutes: 5 },
      hasCustomVererazuSettings: true,
    });
    expect(await preferences.get().flushPreferences()).toBe(true);
    // An active custom timer is written under both keys, so the two records have to be equal.
    expect(written("custom-settings-v1")).toEqual(written("settings-v1"));
  });

  test("of an open timer only the break changes, and it stays open", async () => {
    const { preferences } = await open();
    preferences.get().applyVererazuConfiguration(createVererazuSettings("calm"));
    // The short break of an open timer is ignored and stays 0. The long break is accepted, but 45
    // is clamped to 30.
    preferences.get().setVererazuSetting("shortBreakMinutes", 9);
    preferences.get().setVererazuSetting("longBreakMinutes", 45);
    expect(preferences.get()).toMatchObject({
      vererazuSettings: { modeId: "calm", shortBreakMinutes: 0, longBreakMinutes: 30 },
      hasCustomVererazuSettings: false,
    });
  });
});

test("a failed write keeps the change in force and is tried again, later each time", async () => {
  const { preferences } = await open();
  keyValueStore.failWrites = new Error("full");
  preferences.get().setThemeMode("dark");
  await settle();
  expect(preferences.get()).toMatchObject({ themeMode: "dark", hasPreferencesPersistenceError: true });
  // The spy is set after the first write has failed, so it counts the retries alone.
  const setItem = jest.spyOn(keyValueStore, "setItem");
  await jest.advanceTimersByTimeAsync(5_000);
  expect(setItem).toHaveBeenCalledTimes(1);
  // The first retry came within 5 s. The clock now stands at 19,999 ms without a second one, which
  // shows that the wait has grown.
  await jest.advanceTimersByTimeAsync(14_999);
  expect(setItem).toHaveBeenCalledTimes(1);
  keyValueStore.failWrites = null;
  // The clock doesn't move on from here, so the successful write is caused by the return to the
  // app and not by a timer.
  moveApp("active");
  await settle();
  expect(keyValueStore.entries.get("@vererazu/theme-mode")).toBe("dark");
  expect(preferences.get().hasPreferencesPersistenceError).toBe(false);
  setItem.mockRestore();
});

test("a restored backup keeps what belongs to the device, and fails when it can't be stored", async () => {
  const { preferences } = await open();
  // Taken before the two changes, so it holds `keepScreenAwake: true`. Power saving isn't part of
  // a backup, and its later value has to survive the restore.
  const backup = preferences.get().createPreferencesBackup();
  preferences.get().setPowerSavingEnabled(true);
  preferences.get().setKeepScreenAwake(false);
  await preferences.get().restorePreferencesBackup({ ...backup, themeMode: "light" });
  expect(preferences.get()).toMatchObject({
    powerSavingEnabled: true,
    keepScreenAwake: true,
    themeMode: "light",
  });
  keyValueStore.failWrites = new Error("full");
  await expect(preferences.get().restorePreferencesBackup(backup)).rejects.toThrow(
    "Failed to persist restored preferences.",
  );
});

describe("timer alerts", () => {
  test("two dialogs that ask at once show one question", async () => {
    const { services } = createPhone();
    const { preferences } = await open(services);
    const answers = await Promise.all([
      preferences.get().configureTimerAlerts("standard"),
      preferences.get().prepareTimerNotificationsForStart(),
    ]);
    // The answers come in the order of the calls: the first operation gives an object, the second
    // the bare permission.
    expect(answers).toEqual([expect.objectContaining({ notificationPermission: "granted" }), "granted"]);
    expect(services.requestTimerNotificationPermissionAsync).toHaveBeenCalledTimes(1);
    expect(await preferences.get().prepareTimerNotificationsForStart()).toBe("skipped");
  });

  // Each row gives the change to the phone and the fields expected from it. The last row shows
  // that granted permissions are not enough: an inaudible alarm needs repair too.
  test.each([
    ["refused notifications", { notifications: "denied" as const }, { notificationsEnabled: false }],
    ["refused alarms", { alarms: false }, { notificationsEnabled: true, timerFocusAlertsEnabled: false }],
    ["an alarm volume of zero", { audible: false }, { timerAlarmAudioNeedsAttention: true }],
  ])("%s leave the assured mode in need of repair", async (_case, change, expected) => {
    const { phone, services } = createPhone();
    Object.assign(phone, change);
    const { preferences } = await open(services);
    await preferences.get().configureTimerAlerts("assured");
    await settle();
    expect(preferences.get()).toMatchObject({
      timerAlertMode: "assured",
      timerAlertNeedsRepair: true,
      ...expected,
    });
  });

  test("alarms that were refused and later allowed in the system's settings are used from then on", async () => {
    const { phone, services } = createPhone();
    phone.alarms = false;
    const { preferences } = await open(services);
    await preferences.get().configureTimerAlerts("assured");
    moveApp("background");
    // The permission changes while the app is in the background, so the store can learn of it only
    // when the app becomes active.
    phone.alarms = true;
    moveApp("active");
    await settle();
    expect(preferences.get()).toMatchObject({ timerAlertNeedsRepair: false, timerFocusAlertsEnabled: true });
    expect(experience().timerFocusAlertsEnabled).toBe(true);
    expect(services.setTimerFocusAlertsEnabled).toHaveBeenLastCalledWith(true);
    expect(services.synchronizeTimerFocusAlertsAsync).toHaveBeenCalled();
  });

  test("notifications withdrawn in the system's settings are noticed at the return, and so is their coming back", async () => {
    const { phone, services } = createPhone();
    const { preferences } = await open(services);
    await preferences.get().configureTimerAlerts("standard");
    await settle();
    phone.notifications = "denied";
    moveApp("active");
    await settle();
    expect(preferences.get()).toMatchObject({ notificationsEnabled: false, timerAlertNeedsRepair: true });
    // The withdrawal is also stored, so the next launch doesn't begin with notifications counted
    // as on.
    expect(experience().notificationsEnabled).toBe(false);
    phone.notifications = "granted";
    moveApp("active");
    await settle();
    expect(preferences.get()).toMatchObject({ notificationsEnabled: true, timerAlertNeedsRepair: false });
    expect(services.setTimerNotificationsEnabled).toHaveBeenLastCalledWith(true);
  });

  test("whoever wants no alerts gets none by allowing notifications for something else", async () => {
    const { services } = createPhone();
    const { preferences } = await open(services);
    await preferences.get().configureTimerAlerts("off");
    // The phone grants notifications throughout, so the check at the return finds them allowed and
    // still must not turn the alerts on.
    moveApp("active");
    await settle();
    expect(preferences.get()).toMatchObject({ timerAlertMode: "off", notificationsEnabled: false });
  });

  test("a device without notifications is asked nothing; one without alarms has nothing to repair", async () => {
    const { services } = createPhone();
    const silent = await open({ ...services, areNotificationsSupported: false });
    await silent.preferences.get().configureTimerAlerts("assured");
    expect(silent.preferences.get()).toMatchObject({ timerAlertMode: "off", timerAlertNeedsRepair: false });
    // Has to be checked before the second store opens, because both share this mock and the second
    // one does ask.
    expect(services.requestTimerNotificationPermissionAsync).not.toHaveBeenCalled();
    // `afterEach` stops only the store opened last, so this one is stopped by hand.
    stop();
    const browser = await open({
      ...services,
      areAlarmsSupported: false,
      requestTimerFocusAlertPermissionAsync: async () => "unavailable",
    });
    await browser.preferences.get().configureTimerAlerts("assured");
    await settle();
    expect(browser.preferences.get()).toMatchObject({
      notificationsEnabled: true,
      timerAlertNeedsRepair: false,
    });
  });
});

describe("focus reminder", () => {
  // The weekdays are out of order on purpose: they are expected back as [0, 3].
  const schedule = { timeMinutes: 1080, weekdays: [3, 0] };

  test("is kept only once it is scheduled", async () => {
    const { phone, services } = createPhone();
    const { preferences } = await open(services);
    expect(await preferences.get().configureFocusReminder({ ...schedule, weekdays: [] })).toBe(
      "schedule-error",
    );
    // A schedule without days is refused before the user is asked for anything.
    expect(services.requestFocusReminderPermissionAsync).not.toHaveBeenCalled();
    phone.failSchedule = true;
    expect(await preferences.get().configureFocusReminder(schedule)).toBe("schedule-error");
    // Permission was granted here, yet the reminder stays off because scheduling threw.
    expect(preferences.get().focusReminderPreferences.enabled).toBe(false);
    phone.failSchedule = false;
    expect(await preferences.get().configureFocusReminder(schedule)).toBe("granted");
    await settle();
    expect(phone.reminders).toEqual([0, 3]);
    expect(written("focus-reminder-v1")).toMatchObject({ enabled: true, weekdays: [0, 3] });
    // Turning the reminder off cancels its notifications but keeps the chosen weekdays.
    await preferences.get().disableFocusReminder();
    await settle();
    expect(phone.reminders).toEqual([]);
    expect(preferences.get()).toMatchObject({
      focusReminderPermissionStatus: "unknown",
      focusReminderPreferences: { enabled: false, weekdays: [0, 3] },
    });
  });

  test("stays on but shows as blocked while notifications are not allowed", async () => {
    const { phone, services } = createPhone();
    const { preferences } = await open(services);
    await preferences.get().configureFocusReminder(schedule);
    // The user's choice and the system's permission are kept apart: only the status changes, and
    // `enabled` stays true.
    phone.notifications = "settings-required";
    moveApp("active");
    await settle();
    expect(preferences.get()).toMatchObject({
      focusReminderPermissionStatus: "blocked",
      focusReminderPreferences: { enabled: true },
    });
  });

  test("rounds reported together all count toward the offer", async () => {
    const { preferences } = await open();
    const { recordCompletedFocusRoundForReminder, dismissFocusReminderOffer } = preferences.get();
    // No await between the calls, so each must see the count left by the one before. Three rounds
    // give 2, because the count stops once the offer is due.
    for (let round = 0; round < 3; round += 1) recordCompletedFocusRoundForReminder();
    expect(preferences.get()).toMatchObject({
      shouldOfferFocusReminder: true,
      focusReminderPreferences: { completedFocusSessions: 2 },
    });
    dismissFocusReminderOffer();
    expect(preferences.get().shouldOfferFocusReminder).toBe(false);
  });
});
