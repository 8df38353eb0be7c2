import { setAndroidApiLevel } from "@/platform/androidApiLevel.fake";
import { moveApp } from "@/platform/appState.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import { getTimerAlarmAudio } from "@/sound/session/timerAlarmAudio";
import { recheckTimerAlarmAudio, setTimerAlarmAudioEnd } from "./alarmAudioWatch";
import { requestAndroidExactAlarmAccessAsync } from "./exactAlarms";
import { TIMER_MODULE_NAME, type TimerModule } from "./timerModule";

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  moveApp("active");
});
afterEach(() => {
  nativeModules.clear();
  setAndroidApiLevel(36);
});

const settle = () => jest.advanceTimersByTimeAsync(0);

describe("access to exact alarms", () => {
  function installSettings(opens: () => Promise<boolean>) {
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
    moveApp("active");
    await settle();
    expect(asked).not.toHaveBeenCalled();
    moveApp("background");
    settings.isGranted = isGranted;
    moveApp("active");
    await settle();
    expect(asked).toHaveBeenCalledWith(answer);
  });

  test("never waits for a page that can't be opened, nor forever for the user", async () => {
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("unavailable");
    installSettings(async () => false);
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("unavailable");
    installSettings(() => new Promise(() => {}));
    const waiting = requestAndroidExactAlarmAccessAsync();
    await jest.advanceTimersByTimeAsync(600_000);
    expect(await waiting).toBe("unavailable");
    setAndroidApiLevel(30);
    expect(await requestAndroidExactAlarmAccessAsync()).toBe("granted");
  });
});

test("other sounds hear of an alarm from its due time until it is taken to be over", async () => {
  const end = Date.now() + 10_000;
  setTimerAlarmAudioEnd(end);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: end, soundingEndAt: null });
  await jest.advanceTimersByTimeAsync(9600);
  // The timer moves on to its next phase a moment early.
  const next = end + 300_000;
  setTimerAlarmAudioEnd(next);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: next, soundingEndAt: end });
  await jest.advanceTimersByTimeAsync(8400);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: next, soundingEndAt: null });

  // The phone slept over the next end.
  jest.setSystemTime(next);
  setTimerAlarmAudioEnd(null);
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: null, soundingEndAt: next });
  jest.setSystemTime(next + 20_000);
  recheckTimerAlarmAudio();
  expect(getTimerAlarmAudio()).toEqual({ nextEndAt: null, soundingEndAt: null });
  setTimerAlarmAudioEnd(next);
  expect(getTimerAlarmAudio().nextEndAt).toBeNull();
});
