/*
 * Renders the portrait with a stopped clock and a fake app state, and checks what shows through
 * test IDs, styles and the readiness callback. Pictures do not load by themselves here, so a test
 * calls loadPictures and then advances the clock before it expects a revealed figure. The last
 * tests need no rendering: they call the functions that derive aura, eye light and face directly.
 */
import { act, screen } from "@testing-library/react-native";
import { Image } from "expo-image";
import { AccessibilityInfo } from "react-native";
import { growthArtwork } from "@/companion/figure/growthArtwork";
import { PowerSavingContext } from "@/core/look/PowerSavingContext";
import { moveApp } from "@/platform/appState.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { focusVisuals, isLateNight, wylaAuraState, wylaEyeLight } from "./aura";
import { CompanionPortrait } from "./CompanionPortrait";
import type { PortraitProps } from "./portraitProps";

const hidden = { includeHiddenElements: true };
/**
 * The prefix "video-wyla-layer-" has 17 characters, so the slice leaves the bare clip name, such
 * as "read". Hidden elements must be included because the portrait hides itself from screen
 * readers.
 */
const clips = () =>
  screen.queryAllByTestId(/^video-wyla-layer-/, hidden).map(({ props }) => props.testID.slice(17));

/**
 * Stands in for the native load event on each picture now on screen. Pictures mounted later need
 * another call.
 */
function loadPictures() {
  for (const { props } of screen.UNSAFE_getAllByType(Image))
    act(() => void (props.onLoad ?? props.onDisplay)?.());
}

async function show(props: Partial<PortraitProps>, { reduceMotion = false, powerSaving = false } = {}) {
  const clock = stopClock("2026-03-02T09:00");
  // The answer holds for one query only, so it must be set before the render that asks for it.
  jest.mocked(AccessibilityInfo.isReduceMotionEnabled).mockResolvedValueOnce(reduceMotion);
  const portrait = (more?: Partial<PortraitProps>) => (
    <PowerSavingContext value={powerSaving}>
      <CompanionPortrait active {...props} {...more} />
    </PowerSavingContext>
  );
  renderScreen(portrait());
  // Advancing by nothing lets the promised reduce-motion answer arrive before the test goes on.
  await clock.advance(0);
  // A change is laid over the first props, not over the previous change: what an earlier call
  // passed is gone unless it is passed again.
  return { clock, change: (more: Partial<PortraitProps>) => screen.rerender(portrait(more)) };
}

const READING = { artwork: growthArtwork, seated: true, working: true };

test.each([
  ["as usual", {}, true, true],
  ["with power saving only when spoken to", { powerSaving: true }, false, true],
  ["with reduced motion never", { reduceMotion: true }, false, false],
])("by the pot he moves %s", async (_, device, turnsPages, looksUp) => {
  // A constant 0 takes the chance out of the figure's timing; the mock is undone at the end so
  // that later tests get real random numbers.
  jest.spyOn(Math, "random").mockReturnValue(0);
  const { clock, change } = await show(READING, device);
  loadPictures();
  await clock.advance(400);
  await clock.advance(18_500);
  expect(clips().includes("read")).toBe(turnsPages);
  change({ speaking: true });
  expect(clips().includes("up")).toBe(looksUp);
  jest.mocked(Math.random).mockRestore();
});

test("he is ready once revealed, held while the app is away, and revealed anew on the return", async () => {
  const onPresentationReady = jest.fn();
  // Reads the latest report only, since readiness goes back and forth during the test.
  const isReady = () => onPresentationReady.mock.lastCall[0];
  const { clock, change } = await show({ ...READING, onPresentationReady });
  await clock.advance(1000);
  expect(isReady()).toBe(false);
  loadPictures();
  await clock.advance(400);
  expect(isReady()).toBe(true);

  act(() => moveApp("background"));
  // The posture changes while the app is away. The old clip "seat" stays until the return, and
  // "rest" then has to load and be revealed before he counts as ready again.
  change({ working: false, calm: true });
  expect([isReady(), clips()]).toEqual([false, ["seat"]]);
  act(() => moveApp("active"));
  expect([isReady(), clips()]).toEqual([false, ["rest"]]);
  loadPictures();
  await clock.advance(400);
  expect(isReady()).toBe(true);
});

test("the lids close only once their picture is there", async () => {
  await show({ closed: true });
  const lids = () => screen.getAllByTestId("companion-eyelid", hidden);
  // The eyes are already closed by the props here; opacity 0 shows that the lids wait for their
  // picture.
  for (const lid of lids()) expect(lid).toHaveStyle({ opacity: 0 });
  loadPictures();
  for (const lid of lids()) expect(lid).not.toHaveStyle({ opacity: 0 });
});

test.each([
  [{ status: "listening", microphoneOpen: false }, {}, "dormant", 0],
  [{ status: "listening", followUp: 1 }, { input: 2 }, "waiting", 0.85],
  [{ status: "reconnecting" }, {}, "preparing", 0.3],
  [{ status: "speaking" }, { output: 2 }, "speaking", 1],
  [{ status: "speaking", resting: true }, { glad: true }, "dormant", 0.6],
  [{ status: "thinking" }, { glad: true, troubled: true }, "thinking", 0.22],
  [{ status: "thinking", enabled: false }, { glad: true }, "off", 0],
])("a conversation at %j lights his eyes", (state, mood, aura, light) => {
  // Each row overrides an engaged, waking conversation. Loudness 2 is clamped to 1, so waiting
  // gives 0.5 + 0.35 = 0.85 and speaking 0.72 + 0.28 = 1. Trouble outweighs gladness at 0.22, and
  // "off" stays dark even when he is glad.
  const shown = wylaAuraState({ enabled: true, engaged: true, resting: false, introducing: false, ...state });
  const { glow, voice } = wylaEyeLight(shown, { input: 0, ...mood });
  expect([shown, glow + voice]).toEqual([aura, expect.closeTo(light)]);
});

test("by the pot his face is that of the talk, and without one only a line lights it", () => {
  const mood = { aura: "thinking" as const, input: 0, glad: true };
  // The mood is glad in all three cases, yet it shows only while engaged: without a conversation
  // it is left out of the light and the expression.
  const faceOf = (engaged: boolean, recordedSpeaking: boolean) => {
    const { expression, eyes } = focusVisuals({ ...mood, engaged, recordedSpeaking });
    return [expression, eyes.glow];
  };
  expect([faceOf(true, false), faceOf(false, true), faceOf(false, false)]).toEqual([
    ["smile", 0.9],
    ["open", 0.8],
    ["open", 0],
  ]);
});

test("the night ends at five", () => {
  const hours = Array.from({ length: 24 }, (_, hour) => hour);
  // Months count from 0, so 2 is March. The hours come out in ascending order, which puts 23 last.
  expect(hours.filter((hour) => isLateNight(new Date(2026, 2, 5, hour)))).toEqual([0, 1, 2, 3, 4, 23]);
});
