/*
 * Tests the hidden way to the device's code: which taps count, what resets them, and that the code
 * can then be copied.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { clipboard } from "@/platform/clipboard.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { AppVersionFooter } from "./AppVersionFooter";

// A version of blanks is trimmed to nothing and read as none, so the line to tap is the one for an
// unavailable version.
jest.mock("expo-constants", () => ({ expoConfig: { version: " " } }));
jest.mock("@/campaigns/CampaignProvider", () => ({
  useCampaigns: (select: (view: object) => unknown) => select({ state: { id: "device-7" } }),
}));

const texts = appStrings.preferences.appInformation;

test("five taps without a pause or a leave show the device's code, also in a build without a version", async () => {
  const clock = stopClock("2026-03-02T09:00");
  renderScreen(<AppVersionFooter />);
  async function tapAfter(...gaps: number[]) {
    for (const gap of gaps) {
      await clock.advance(gap);
      fireEvent.press(screen.getByText(texts.versionUnavailable));
    }
  }
  // The count goes 1, 2, 3, then back to 1 after 1001 ms, and on to 4. Leaving the app clears it,
  // so the next four taps also stop at 4.
  await tapAfter(0, 500, 500, 1001, 500, 500, 500);
  act(() => moveApp("background"));
  act(() => moveApp("active"));
  await tapAfter(100, 900, 1000, 900);
  expect(screen.queryByText("device-7")).toBeNull();

  // The fifth quick tap in a row.
  await tapAfter(900);
  await clock.advance(1000);
  fireEvent.press(screen.getByText(texts.copyDeviceCode));
  await clock.advance(10);
  expect(screen.getByText(texts.copied)).toBeOnTheScreen();
  expect(clipboard.text).toBe("device-7");
});
