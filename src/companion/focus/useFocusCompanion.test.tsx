/*
 * Runs the companion's hooks against a fake key-value store and a stopped clock, to check what is
 * said, what is stored and how failures show. Most cases seed or break the store first, let the
 * pending reads settle by advancing the clock by 0, and then act. Results are compared both in the
 * hook and in the stored JSON, since the two can differ while a write fails.
 */
import { act, renderHook } from "@testing-library/react-native";
import { createWylaHelpStore } from "@/companion/help/helpStore";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import {
  initialFocusCompanionSettings,
  setFocusCompanionTone,
  WYLA_FOCUS_STORAGE_KEY,
} from "./focusCompanionSettings";
import type { FocusSnapshot } from "./focusTapCue";
import { useFocusCompanion } from "./useFocusCompanion";
import { useFocusSmiles } from "./useFocusSmiles";
import { useWylaFocusCompanionSetting } from "./useWylaFocusCompanionSetting";

/**
 * An open timer nine seconds in, so taps get the early lines.
 */
const ROUND: FocusSnapshot = {
  status: "running",
  phase: "focus",
  round: 1,
  elapsed: 9,
  duration: null,
  reopened: false,
  cycleSeed: 5,
};
const stored = () => JSON.parse(keyValueStore.entries.get(WYLA_FOCUS_STORAGE_KEY)!);
const store = createWylaHelpStore();

// Clears the fake store, so that no test starts with records left by the one before.
beforeEach(() => keyValueStore.reset());

test("encouragement comes in the chosen tone, and a new cycle begins a new ledger", async () => {
  const clock = stopClock("2026-03-02T09:00");
  // Belongs to cycle 4 while the round is in cycle 5, so its tap must not count. If it did, the
  // first line would be the second early one.
  const ledger = {
    cycleSeed: 4,
    handled: ["tap:1:1:focus_tap_early_01"],
    lastMidRescueAt: 3,
    goalVariant: 2,
  };
  keyValueStore.entries.set(
    WYLA_FOCUS_STORAGE_KEY,
    JSON.stringify({ ...initialFocusCompanionSettings(), ledger, newer: 1 }),
  );
  const { result } = renderHook(() => useFocusCompanion(store, true, () => ROUND));
  await clock.advance(0);
  await act(() => setFocusCompanionTone("direct"));
  const lines: unknown[] = [];
  // Each wait comes after its call. The second call is thus 799 ms after the first and gets null;
  // the third, at 800 ms, gets a line again.
  for (const wait of [799, 1, 0]) {
    act(() => void lines.push(result.current.encourageInSheet()));
    await clock.advance(wait);
  }
  const { direct } = wylaFocusStrings.toneCues;
  expect(lines).toEqual([direct.focus_tap_early_01, null, direct.focus_tap_early_02]);
  // The unknown field outlives the rewriting, and the goal variant is carried into the new cycle's
  // ledger.
  expect(stored()).toMatchObject({ tone: "direct", newer: 1, ledger: { cycleSeed: 5, goalVariant: 2 } });
  expect(stored().ledger.handled).toHaveLength(2);
});

// Three kinds of damage: text that isn't JSON, JSON that holds no record, and a ledger lacking
// most of its fields. The text null is not the same as an absent record, which would simply give
// the defaults.
test.each(["{", "null", JSON.stringify({ ...initialFocusCompanionSettings(), ledger: { cycleSeed: 0 } })])(
  "the damaged record %s gives way to a new one, and he speaks",
  async (text) => {
    const clock = stopClock("2026-03-02T09:00");
    keyValueStore.entries.set(WYLA_FOCUS_STORAGE_KEY, text);
    const { result } = renderHook(() => useFocusCompanion(store, true, () => ROUND));
    await clock.advance(0);
    const start = jest.fn();
    result.current.controller.requestStart(start);
    // Looked at before the clock moves on: the start is let through at once.
    expect(start).toHaveBeenCalled();
    expect(result.current).toMatchObject({ ready: true, failed: false, settings: { tone: "calm" } });
    act(() => void setFocusCompanionTone("direct"));
    act(() => expect(result.current.encourageInSheet()).toBeTruthy());
    await clock.advance(0);
    expect(stored()).toMatchObject({ tone: "direct" });
  },
);

test("a tone that can't be saved goes back, and a retry saves it with the switch", async () => {
  const clock = stopClock("2026-03-02T09:00");
  // Mounted beside the settings hook to show at the end that the saved tone reaches it too.
  const home = renderHook(() => useFocusCompanion(store, false, () => ROUND));
  const { result } = renderHook(useWylaFocusCompanionSetting);
  await clock.advance(0);
  keyValueStore.failWrites = new Error("full");
  act(() => result.current.setTone("spiritual"));
  expect(result.current.tone).toBe("spiritual");
  await clock.advance(0);
  // The chosen tone shows at once, and falls back when the write has failed.
  expect(result.current).toMatchObject({ tone: "calm", failed: true });
  act(() => result.current.toggle());
  await clock.advance(0);
  expect(result.current).toMatchObject({ enabled: false, failed: true });
  keyValueStore.failWrites = null;
  // Both refused changes, the tone and the switch, are saved by this one retry.
  act(() => void result.current.retry());
  await clock.advance(0);
  expect(result.current).toMatchObject({ enabled: true, tone: "spiritual", failed: false });
  expect(stored()).toMatchObject({ isWylaFocusCompanionEnabled: true, tone: "spiritual" });
  expect(home.result.current.settings.tone).toBe("spiritual");
});

test("he smiles at a start and at a return, but not twice in a minute and not in a bloom's place", async () => {
  const clock = stopClock("2026-03-02T09:00");
  const scene = {
    ready: true,
    seen: true,
    inSession: true,
    roundId: "5:1",
    starting: true,
    talking: false,
    bloomComing: false,
  };
  // The same scene is rendered again with small changes, and the counter tells how many smiles
  // there were.
  const { result, rerender } = renderHook(useFocusSmiles, { initialProps: scene });
  rerender({ ...scene, talking: true });
  await clock.advance(30_000);
  rerender(scene);
  // Talking came and went within 30 seconds, and the count is still 1.
  expect(result.current.smile).toBe(1);
  rerender({ ...scene, seen: false, ready: false });
  await clock.advance(60_000);
  rerender(scene);
  // The way back after a minute out of sight brings the second smile.
  expect(result.current.smile).toBe(2);
  await clock.advance(60_000);
  rerender({ ...scene, bloomComing: true });
  // Another minute has passed, so the pause alone wouldn't hold back a third smile; the coming
  // bloom does.
  act(result.current.finished);
  await clock.advance(2000);
  expect(result.current.smile).toBe(2);
});
