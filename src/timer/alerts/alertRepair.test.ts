/*
 * Runs the repair against fakes for the app's state and the system's pages, and checks its answer,
 * the pages opened and the calls that configure the alerts. The lists of opened and refused pages
 * are shared, so they are emptied before each test.
 */
import type { TimerAlertConfiguration } from "@/core/preferences/timerAlertPreferences";
import { moveApp } from "@/platform/appState.fake";
import { openedPages, refusedLinks } from "@/platform/links.fake";
import { createTimerAlertRepair } from "./alertRepair";

const GRANTED: TimerAlertConfiguration = {
  notificationPermission: "granted",
  focusAlertPermission: "granted",
  alarmAudioAudible: true,
};

let stop = () => {};
/**
 * Everything is granted unless the test says otherwise. Following returns starts at once, and its
 * stop function is kept for afterEach.
 */
function createRepair(answer: Partial<TimerAlertConfiguration> = {}) {
  const configure = jest.fn(async () => ({ ...GRANTED, ...answer }));
  const { repair, followReturn } = createTimerAlertRepair(configure);
  stop = followReturn();
  return { repair, configure };
}

beforeEach(() => {
  openedPages.length = 0;
  refusedLinks.clear();
});
afterEach(() => stop());

test("notifications blocked by the system are set up on the return from its settings, once", async () => {
  const { repair, configure } = createRepair({ notificationPermission: "settings-required" });
  expect(await repair("notifications", "standard", "standard")).toBe("left-app");
  expect(openedPages).toEqual(["app"]);
  // The first return uses up the remembered mode, so the second configures nothing; the other call
  // came from the repair itself.
  for (const activity of ["background", "active", "background", "active"] as const) moveApp(activity);
  expect(configure.mock.calls).toEqual([["standard"], ["standard"]]);
});

test("where no page of the settings opens the repair is over, so that the timer can start", async () => {
  for (const page of ["app", "sound"]) refusedLinks.add(page);
  const { repair, configure } = createRepair({ notificationPermission: "settings-required" });
  expect(await repair("notifications", "standard", "standard")).toBe("blocked");
  // The mode is already the current one, so this goes to the settings pages without configuring.
  expect(await repair("alarmVolume", "assured", "assured")).toBe("settled");
  // The blocked repair left no mode behind, so this return adds no call.
  moveApp("active");
  expect(configure).toHaveBeenCalledTimes(1);
});

test("a muted alarm leads to the sound settings, or to the app's where there are none", async () => {
  const { repair, configure } = createRepair({ alarmAudioAudible: false });
  expect(await repair("alarmVolume", "assured", "assured")).toBe("left-app");
  expect(configure).not.toHaveBeenCalled();
  refusedLinks.add("sound");
  // The modes differ, so the alerts are configured first, and the muted answer then leads to the
  // pages.
  expect(await repair("alarmVolume", "assured", "standard")).toBe("left-app");
  expect(openedPages).toEqual(["sound", "app"]);
});
