/*
 * Tests the shared signal that tells other features whether the timer is busy: how published
 * changes are merged and how the saved session answers before a timer has published. The signal
 * lives in the module, so each test loads a fresh copy of it, together with the storage that copy
 * uses.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import type { MemoryKeyValueStore } from "@/platform/keyValue.fake";
import { createCycleSettingsKey, createInitialState } from "./timerState";

const NOW = 3_000_000;
let activity: typeof import("./timerActivity");
let storage: MemoryKeyValueStore;

beforeEach(() => {
  jest.useFakeTimers({ now: NOW });
  // Nothing is known yet only once in the life of the app.
  jest.isolateModules(() => {
    activity = require("./timerActivity") as typeof activity;
    storage = (require("@/platform/keyValue") as { keyValueStore: MemoryKeyValueStore }).keyValueStore;
  });
});
afterEach(() => jest.useRealTimers());

test("keeps the bounds of the session that ended and tells of each change once", () => {
  const listener = jest.fn();
  activity.subscribeTimerActivity(listener);
  const running = { ready: true, active: true, since: 1000, until: NOW + 5000 };
  activity.publishTimerActivity(running);
  // A copy with equal values is no change, so the listener hears two calls for three publications.
  activity.publishTimerActivity({ ...running });
  activity.publishTimerActivity({ ready: true, active: false, since: 0, until: null });
  // The planned end was 5 seconds ahead, but the session stopped now, so until is cut to NOW;
  // since stays 1000 despite the published 0.
  expect(activity.getTimerActivity()).toEqual({ ready: true, active: false, since: 1000, until: NOW });
  expect(listener).toHaveBeenCalledTimes(2);
});

test.each([
  ["still busy with the break after its round", -60_000, true],
  ["long over", -600_000, false],
])("before the timer runs, the saved session tells: %s", async (_, sinceEnd, active) => {
  const settings = createVererazuSettings("balanced");
  const record = {
    ...createInitialState(settings),
    status: "running",
    cycleSeed: 1000,
    cycleSettings: settings,
    settingsKey: createCycleSettingsKey(settings),
    endsAt: NOW + sinceEnd,
  };
  storage.entries.set("@vererazu/timer-state-v6", JSON.stringify(record));
  // A failed read must not be remembered: the second call has to read again and succeed.
  storage.failReads = new Error("Locked");
  await expect(activity.ensureTimerActivity()).rejects.toThrow("Locked");
  storage.failReads = null;
  await activity.ensureTimerActivity();
  expect(activity.getTimerActivity()).toEqual({
    ready: true,
    active,
    since: 1000,
    until: NOW + sinceEnd + 300_000,
  });
});
