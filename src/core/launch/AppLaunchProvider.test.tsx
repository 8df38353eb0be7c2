/*
 * Runs the launch provider around a tiny app that reports its stores and first screen as ready on
 * demand. The tests stop the clock, move it in steps, and read from the visible texts whether the
 * cover, the error or the app is in front.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { hide } from "expo-splash-screen";
import { AccessibilityInfo, Text } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import {
  AppLaunchProvider,
  useAppLaunchBootstrapReady,
  useAppLaunchFinished,
  useAppLaunchScreenReady,
} from "./AppLaunchProvider";

jest.mock("expo-splash-screen", () => ({ hide: jest.fn() }));

// Without the breathing mark fifteen seconds pass at once.
beforeEach(() => jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(true));

const errorScreen = () => screen.queryByText(appStrings.common.fatalErrorTitle);
/**
 * Matches both texts of `App`. Hidden elements are left out by default, so null means that the
 * cover still hides the app.
 */
const home = () => screen.queryByText(/^home/);

/** Presenting the cover, hiding the splash and fading the cover each wait for the step before. */
async function settle(clock: ReturnType<typeof stopClock>) {
  // One long jump would not do: a step's timer starts only after the one before has taken effect.
  for (let step = 0; step < 4; step += 1) await clock.advance(400);
}

function App({ stores, first }: { stores: boolean; first: boolean }) {
  useAppLaunchBootstrapReady(stores);
  useAppLaunchScreenReady(first);
  return <Text>{useAppLaunchFinished() ? "home and the rest" : "home"}</Text>;
}

const start = (stores: boolean, first: boolean) => (
  <AppLaunchProvider canShowLoadingCopy>
    <App first={first} stores={stores} />
  </AppLaunchProvider>
);

test("the cover lifts only when both the stores and the first screen are ready, in any order", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(start(false, true));
  await settle(clock);
  expect(hide).toHaveBeenCalledTimes(1);
  expect(home()).toBeNull();
  // `first` goes back to false here, yet the cover lifts: a screen that has reported itself ready
  // once stays counted.
  screen.rerender(start(true, false));
  await settle(clock);
  expect(home()).toBeTruthy();
});

test("behind another window the rest loads though the cover can't leave", async () => {
  // The frame callbacks are never run, so whatever waits for a frame stands still.
  const clock = stopClock("2026-03-02T09:00");
  // As a hidden page, which draws no frames.
  const frames = jest.spyOn(globalThis, "requestAnimationFrame").mockReturnValue(0);
  moveApp("background");
  renderScreen(start(true, false));
  await settle(clock);
  // The cover stays up in this test, so the text must be looked for among hidden elements too.
  const rest = () => screen.queryByText("home and the rest", { includeHiddenElements: true });
  expect(rest()).toBeNull();
  screen.rerender(start(true, true));
  await settle(clock);
  expect(rest()).toBeTruthy();
  // The rest has loaded, but the app is still hidden behind the cover.
  expect(home()).toBeNull();

  frames.mockRestore();
  act(() => moveApp("active"));
  expect(rest()).toBeTruthy();
});

test("an app that is ready after all takes the place of the error", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(start(false, true));
  await settle(clock);
  // With the 1,600 ms from `settle` this makes 15,000 ms since the start.
  await clock.advance(13_400);
  expect(errorScreen()).toBeTruthy();
  screen.rerender(start(true, true));
  await settle(clock);
  expect(errorScreen()).toBeNull();
  expect(home()).toBeTruthy();
});

test("without fonts the error stands at once, and can be retried", () => {
  const onRetry = jest.fn();
  // No clock is moved here: the button must be there from the first render.
  renderScreen(<AppLaunchProvider canShowLoadingCopy={false} failed onRetry={onRetry} />);
  fireEvent.press(screen.getByRole("button"));
  expect(onRetry).toHaveBeenCalledTimes(1);
});
