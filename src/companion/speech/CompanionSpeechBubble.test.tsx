/*
 * Checks how the speech bubble turns pages, pauses, closes and serves a screen reader. Each test
 * renders it on a stopped clock through one helper, which supplies the layout events the bubble
 * waits for, and then moves time by hand.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { CompanionSpeechBubble } from "./CompanionSpeechBubble";

/**
 * Joined by a space into one transcript, which must split back into these two despite the extra
 * sentence marks in the second.
 */
const PAGES = [
  "Take a slow breath.",
  "Notice the thought, and let it pass... Then come back! Ready?",
] as const;
const page = (index: 0 | 1) => screen.queryByRole("button", { name: PAGES[index] });

async function show() {
  const clock = stopClock("2026-03-02T09:00");
  const onDone = jest.fn();
  renderScreen(
    <CompanionSpeechBubble
      area={{ left: 12, right: 378, top: 50, bottom: 700 }}
      onDone={onDone}
      speaker={{ bodyLeft: 0, bodyWidth: 30, head: 400, feet: 450 }}
      transcript={{ key: "line", text: PAGES.join(" "), duration: 6 }}
    />,
  );
  // Lets the screen reader's answer arrive first, since it decides which texts are measured.
  await clock.advance(0);
  for (const text of screen.getAllByTestId(/companion-measure/, { includeHiddenElements: true }))
    fireEvent(text, "layout", { nativeEvent: { layout: { width: 280, height: 48 } } });
  // Outlasts the 180 ms fade; before that the bubble takes no presses.
  await clock.advance(220);
  return { clock, onDone };
}

// The app state is put back so that a test ending in the background can't pause the next one.
afterEach(() => act(() => moveApp("active")));

test("pages turn by the clip's time, which stands still under a finger and in the background", async () => {
  const { clock, onDone } = await show();
  await clock.advance(2000);
  fireEvent(page(0)!, "longPress");
  await clock.advance(5000);
  fireEvent(page(0)!, "pressOut");
  await clock.advance(500);
  act(() => moveApp("background"));
  await clock.advance(5000);
  act(() => moveApp("active"));
  await clock.advance(300);
  // Only 2000 + 500 + 300 = 2800 ms have counted; the two stretches of 5000 ms have not.
  expect(page(0)).toBeOnTheScreen();
  await clock.advance(200);
  await clock.advance(5200);
  expect(page(1)).toBeOnTheScreen();
  expect(onDone).not.toHaveBeenCalled();
  await clock.advance(300);
  await clock.advance(300);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test("a tap turns the page, and on the last one closes the bubble", async () => {
  const { clock, onDone } = await show();
  fireEvent.press(page(0)!);
  fireEvent.press(page(1)!);
  // Long enough for any leftover page timer to fire, which would show as a second onDone.
  await clock.advance(20_000);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test("a screen reader is told all of it once, and it stays until it is closed", async () => {
  jest.mocked(AccessibilityInfo.isScreenReaderEnabled).mockResolvedValueOnce(true);
  const { clock, onDone } = await show();
  await clock.advance(60_000);
  // Compares the whole list of calls, so a repeated or page-by-page announcement fails.
  expect(jest.mocked(AccessibilityInfo.announceForAccessibility).mock.calls).toEqual([[PAGES.join(" ")]]);
  expect(onDone).not.toHaveBeenCalled();
  fireEvent.press(screen.getByLabelText(appStrings.mentalExercises.companion.closeTranscript));
  await clock.advance(300);
  expect(onDone).toHaveBeenCalledTimes(1);
});

test("pages also turn when the device can't say whether a screen reader is on", async () => {
  // The rejection must end as "no screen reader"; left unknown, the bubble would never appear.
  jest.mocked(AccessibilityInfo.isScreenReaderEnabled).mockRejectedValueOnce(new Error("unknown"));
  const { clock } = await show();
  await clock.advance(3000);
  expect(page(1)).toBeOnTheScreen();
});
