/*
 * Runs the engine against the real notification code on a fake platform and checks what would ring
 * while the app is locked, closed or opened again. Planned notifications are compared as minutes
 * since the start, so a list reads like the timetable of the cycle.
 */
import { createVererazuSettings } from "@/core/preferences/timerSettings";
import { moveApp } from "@/platform/appState.fake";
import { notifications } from "@/platform/notifications.fake";
import { createTimerNotifications } from "@/timer/alerts/timerNotifications";
import { MINUTE, createPhone } from "./testTimer";
import type { VererazuTimerOptions } from "./vererazuTimer";

const START = Date.parse("2026-03-05T08:00:00Z");

async function openPhone(changes: Partial<VererazuTimerOptions> = {}) {
  const alerts = createTimerNotifications();
  alerts.setTimerNotificationsEnabled(true);
  const phone = createPhone(changes, alerts.alerts);
  await phone.open();
  return phone;
}

/** When something of the timer rings, in minutes since the start. */
const pending = () =>
  [...notifications.planned.values()].map(({ at }) => (at - START) / MINUTE).sort((a, b) => a - b);

beforeEach(() => {
  jest.useFakeTimers({ now: START });
  moveApp("active");
  notifications.reset();
});
afterEach(() => jest.useRealTimers());

test("with the app closed, every end of the cycle is announced once", async () => {
  const phone = await openPhone({
    settings: { ...createVererazuSettings("balanced"), autoStartFocusRounds: true },
  });
  phone.timer.toggleTimer();
  await phone.pass(1000);
  moveApp("background");
  await phone.pass(1000);
  phone.kill();
  // Four rounds of 25 minutes with three breaks of 5 between them; the last round ends at 115 and
  // no long break follows.
  expect(pending()).toEqual([25, 30, 55, 60, 85, 90, 115]);

  // By minute 56 the ends at 25, 30 and 55 have rung, hence three besides the status notice.
  // Opening the app clears what is shown and leaves only the ends still to come.
  phone.sleep(56 * MINUTE);
  const heard = await notifications.shown();
  expect(heard.filter(({ content }) => content.data.kind !== "timer-status")).toHaveLength(3);
  await phone.open();
  await phone.pass(1000);
  expect(await notifications.shown()).toEqual([]);
  expect(pending()).toEqual([60, 85, 90, 115]);
});

test.each([
  ["a start", (phone: Awaited<ReturnType<typeof openPhone>>) => phone.timer.toggleTimer()],
  [
    "a resumed phase",
    (phone: Awaited<ReturnType<typeof openPhone>>) => {
      // Start, pause and start again; the shared toggle below then pauses it once more.
      phone.timer.toggleTimer();
      phone.timer.toggleTimer();
      phone.timer.toggleTimer();
    },
  ],
  [
    "an extension",
    (phone: Awaited<ReturnType<typeof openPhone>>) => {
      phone.timer.toggleTimer();
      phone.timer.addRunningFocusMinutesWithUndo(5);
    },
  ],
])("%s that is paused at once leaves a locked phone silent", async (_, act) => {
  const phone = await openPhone();
  act(phone);
  // Pausing follows without any wait, so alerts still being set up for the running phase must be
  // withdrawn in the end.
  phone.timer.toggleTimer();
  moveApp("background");
  await phone.pass(MINUTE);
  expect(pending()).toEqual([]);
  expect((await notifications.shown()).map(({ content }) => content.data.kind)).toEqual(["timer-status"]);
});

test("a skip that is taken back rings at the round's old end only", async () => {
  const phone = await openPhone();
  phone.timer.toggleTimer();
  await phone.pass(MINUTE);
  phone.timer.skipPhase();
  phone.timer.undoPhaseSkip();
  await phone.pass(1000);
  // The skip at minute 1 had started a break that would end at minute 6. After the undo that end
  // is gone, and the round's end at 25 and its break's end at 30 are back.
  expect(pending()).toEqual([25, 30]);
});
