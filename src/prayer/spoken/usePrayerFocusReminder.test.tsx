/*
 * Runs the hook inside the reminders' own provider, with fake timers, a fake app state and a fake
 * store. `focus` sets the scene shortly before dhuhr; a test then moves the clock or changes a
 * condition, and looks at the voice's calls, the transcript, the stored ids and whether
 * notifications are suppressed. The clock and the store are shared, so `focus` has to set both
 * again for each scene.
 */
import { act, renderHook } from "@testing-library/react-native";
import { isPrayerReminderPresentationSuppressed as isSuppressed } from "@/core/notifications/foregroundPresentation";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { PrayerRemindersProvider, usePrayerReminders } from "../PrayerRemindersProvider";
import { savePrayerPreferences } from "../prayerStorage";
import { testPreferences } from "../testPlaces";
import { PRAYER_SPOKEN_KEY } from "./claimPrayerOccurrence";
import { prayerRecording } from "./prayerRecording";
import { usePrayerFocusReminder } from "./usePrayerFocusReminder";

/**
 * Holds for the place and method of `testPreferences`; other defaults there would move dhuhr away
 * from this instant.
 */
const DHUHR = Date.parse("2026-03-02T12:08+02:00");
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

/** Focusing, five and a half seconds before dhuhr. */
async function focus() {
  // The half second keeps ticks off the prayer's own instant: they fall 500 ms before it and 500
  // ms after it.
  jest.useFakeTimers({ now: DHUHR - 5500 });
  keyValueStore.reset();
  moveApp("active");
  // Speaking hangs on `enabled` and a location, so it has to work with notifications switched off
  // too.
  await savePrayerPreferences(testPreferences({ notificationsEnabled: false }));
  const voice = {
    isAble: true,
    play: jest.fn<boolean | Promise<boolean>, [unknown]>(() => true),
    stop: jest.fn(),
  };
  const drawn = jest.fn();
  const hook = renderHook(
    ({ active }: { active: boolean }) => {
      drawn();
      const update = usePrayerReminders((reminders) => reminders.update);
      // New functions at every drawing, as a careless caller gives them.
      const spoken = usePrayerFocusReminder({
        active,
        // Reads the flag at each call, so a test can change the answer without drawing again.
        canSpeak: () => voice.isAble,
        play: (recording) => voice.play(recording),
        stop: () => voice.stop(),
      });
      return { ...spoken, update };
    },
    { initialProps: { active: true }, wrapper: PrayerRemindersProvider },
  );
  // Lets the saved preferences load and the day's list arrive before the test moves the clock.
  await pass(0);
  return { ...hook, voice, drawn };
}

type Focus = Awaited<ReturnType<typeof focus>>;

test("a prayer is spoken once in the place of its notification, while the timer draws every second", async () => {
  const { result, rerender, unmount, voice, drawn } = await focus();
  // Forgets the drawings of the mounting, so that only those caused by ticks would count.
  drawn.mockClear();
  await pass(3000);
  expect(drawn).not.toHaveBeenCalled();
  expect(isSuppressed()).toBe(true);
  // From 2.5 seconds before dhuhr, three steps end half a second after it. Each drawing hands new
  // functions to `follow`, which must keep the same watch.
  for (let second = 0; second < 3; second += 1) {
    rerender({ active: true });
    await pass(1000);
  }
  expect(voice.play.mock.calls).toEqual([[prayerRecording("dhuhr")]]);
  expect(result.current.transcript).toEqual({
    key: "prayer:2026-03-02:dhuhr",
    text: "حان وقت صلاة الظهر. صلِّ، ثم نكمل معًا.",
    duration: 3.926,
  });
  expect(keyValueStore.entries.get(PRAYER_SPOKEN_KEY)).toBe('["2026-03-02:dhuhr"]');

  act(() => result.current.done());
  // With the clock put back, dhuhr is crossed a second time, but its id is already among the
  // announced.
  jest.setSystemTime(DHUHR - 3000);
  await pass(6000);
  expect(result.current.transcript).toBeNull();
  unmount();
  // `done` has cleared the transcript, and without one the unmounting finds nothing to silence.
  expect(voice.stop).not.toHaveBeenCalled();
  expect(isSuppressed()).toBe(false);
});

test.each<[string, (focus: Focus) => unknown]>([
  ["the voice cannot speak", ({ voice }) => (voice.isAble = false)],
  ["the round is over", ({ rerender }) => rerender({ active: false })],
  ["the app is in the background", () => moveApp("background")],
  ["reminders are off", ({ result }) => result.current.update({ enabled: false })],
  [
    "a save has failed",
    ({ result }) => {
      keyValueStore.failWrites = new Error("full");
      return result.current.update({ madhab: "hanafi" });
    },
  ],
])("when %s the notification is left to come", async (_, change) => {
  const scene = await focus();
  await act(async () => void (await change(scene)));
  // Goes from 5.5 seconds before dhuhr to 1.5 seconds after it, so the crossing falls inside.
  await pass(7000);
  expect(isSuppressed()).toBe(false);
  // Coming back begins a new watch with no previous tick, so the missed prayer is not made up for.
  moveApp("active");
  await pass(2000);
  expect(scene.voice.play).not.toHaveBeenCalled();
});

test.each([
  [15_000, 1],
  [15_001, 0],
])("over a gap of %i ms it speaks %i times", async (gap, times) => {
  const { voice } = await focus();
  // The next tick comes 1000 ms later, which makes the gap between two ticks exactly `gap`: 15
  // seconds still counts, one millisecond more does not.
  jest.setSystemTime(Date.now() + gap - 1000);
  await pass(1000);
  expect(voice.play).toHaveBeenCalledTimes(times);
});

test("a round days later still hears its prayer", async () => {
  const { voice } = await focus();
  jest.setSystemTime(Date.parse("2026-03-12T12:05+02:00"));
  // The first tick after the jump crosses nothing, as the gap is far too long, but it asks for the
  // new day's list, which later ticks use.
  await pass(120_000);
  expect(voice.play).toHaveBeenCalledTimes(1);
});

test.each<[string, (focus: Focus) => void]>([
  ["the round's end", ({ rerender }) => rerender({ active: false })],
  ["leaving the app", () => act(() => moveApp("background"))],
  ["leaving the screen", ({ unmount }) => unmount()],
])("%s stops a clip, also one that is still starting", async (_, end) => {
  // Play is called half a second after dhuhr and the end comes half a second later. A start after
  // 0 ms is by then a running clip with a stored id; one after 2000 ms is stopped when it starts,
  // and its id is never stored.
  for (const startsAfter of [0, 2000]) {
    const scene = await focus();
    scene.voice.play.mockImplementation(() => new Promise((done) => setTimeout(done, startsAfter, true)));
    await pass(6500);
    end(scene);
    await pass(2000);
    expect(scene.voice.stop).toHaveBeenCalledTimes(1);
    expect(keyValueStore.entries.has(PRAYER_SPOKEN_KEY)).toBe(startsAfter === 0);
    scene.unmount();
  }
});

test("a clip that fails to start shows no transcript", async () => {
  const { result, voice } = await focus();
  voice.play.mockRejectedValue(new Error("no audio"));
  await pass(7000);
  // The failed id is forgotten again, yet the next tick looks only from the last one onward, so
  // there is no second try.
  expect(voice.play).toHaveBeenCalledTimes(1);
  expect(result.current.transcript).toBeNull();
});
