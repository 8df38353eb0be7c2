/*
 * Checks how the request for exact alarms reaches its answer: by the access that holds once the
 * user has left the app and come back, and not by the settings page having opened. Fakes stand in
 * for the native module, the app's activity, the links and the API level, and fake timers let the
 * long wait run out at once.
 */
import { setAndroidApiLevel } from "@/platform/androidApiLevel.fake";
import { moveApp } from "@/platform/appState.fake";
import { allowExactAlarms } from "@/platform/exactAlarms.fake";
import { openedPages, refusedLinks } from "@/platform/links.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import { requestAndroidExactAlarmAccessAsync } from "./exactAlarms";
import { TIMER_MODULE_NAME, type TimerModule } from "./timerModule";

beforeEach(() => {
  jest.useFakeTimers();
  moveApp("active");
});
afterEach(() => {
  nativeModules.clear();
  setAndroidApiLevel(36);
});

/**
 * Advancing by zero lets pending promise callbacks run without moving the clock towards the
 * timeout.
 */
const settle = () => jest.advanceTimersByTimeAsync(0);

describe("access to exact alarms", () => {
  function installSettings(opens: () => Promise<boolean>) {
    // The module reads this object at each call, so a test can change the access while a request
    // is waiting.
    const settings = { isGranted: false };
    const module: TimerModule = {
      isExactAlarmAccessGrantedAsync: async () => settings.isGranted,
      openExactAlarmAccessSettingsAsync: opens,
    };
    nativeModules.set(TIMER_MODULE_NAME, module);
    return settings;
  }

  test.each([
    ["granted", true],
    ["denied", false],
  ])("is judged by what the user left behind in the settings: %s", async (answer, isGranted) => {
    const settings = installSettings(async () => true);
    const asked = jest.fn();
    void requestAndroidExactAlarmAccessAsync().then(asked);
    await settle();
    // Being active without having left is no return, so the request has to stay open here.
    moveApp("active");
    await settle();
    expect(asked).not.toHaveBeenCalled();
    moveApp("background");
    // Changed while the app is away, as it would be on the system's page; the request reads it
    // only after the return.
    settings.isGranted = isGranted;
    moveApp("active");
    await settle();
    expect(asked).toHaveBeenCalledWith(answer);
  });

  test("needs no module of the app's own", async () => {
    allowExactAlarms(false);
    const asked = requestAndroidExactAlarmAccessAsync();
    await settle();
    expect(openedPages).toEqual(["exactAlarms"]);
    moveApp("background");
    allowExactAlarms(true);
    moveApp("active");
    expect(await asked).toBe("granted");
    allowExactAlarms(null);
  });

  test("never waits for a page that can't be opened, nor forever for the user", async () => {
    refusedLinks.add("exactAlarms");
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("unavailable");
    // Once the module is installed it opens the page itself, so the refused link no longer plays a
    // part; its false alone gives the answer.
    installSettings(async () => false);
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("unavailable");
    installSettings(() => new Promise(() => {}));
    const waiting = requestAndroidExactAlarmAccessAsync();
    // The page's promise never settles and the app never leaves, so only the timeout can end this
    // wait; ten minutes are enough to pass it.
    await jest.advanceTimersByTimeAsync(600_000);
    expect(await waiting).toBe("unavailable");
    // Level 30 is below API_LEVEL_WITH_ACCESS, so access counts as granted although the module
    // still says no.
    setAndroidApiLevel(30);
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("granted");
  });
});
