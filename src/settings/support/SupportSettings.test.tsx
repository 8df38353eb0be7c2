/*
 * Runs the support page against fake storage, clipboard and links. Each test starts with a stopped
 * clock and a freshly rendered page, and presses rows by their visible title. The press helper
 * also advances the clock, so that the asynchronous work behind a row can finish before the
 * expectations look at the screen.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { loadAnalyticsState } from "@/core/analytics/trackEvent";
import { appStrings } from "@/core/texts/appStrings";
import { clipboard } from "@/platform/clipboard.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks, refusedLinks } from "@/platform/links.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { SupportSettings } from "./SupportSettings";

// The address expected in the link test is built on this host.
jest.mock("@/core/settings", () => ({ webHost: "maker.test" }));

const { supportCode, legal } = appStrings.preferences;
let clock: ReturnType<typeof stopClock>;

beforeEach(async () => {
  clock = stopClock("2026-03-02T09:00");
  renderScreen(<SupportSettings />);
  await clock.advance(10);
});
async function press(text: string) {
  fireEvent.press(screen.getByText(text));
  await clock.advance(10);
}

test("only a code that the next start will still have is copied", async () => {
  // While writes fail, a new id couldn't be found again at the next start, so the row has to
  // report failure and leave the clipboard empty.
  keyValueStore.failWrites = new Error("full");
  await press(supportCode.title);
  expect(screen.getByText(supportCode.failed)).toBeOnTheScreen();
  expect(clipboard.text).toBeNull();

  keyValueStore.failWrites = null;
  await press(supportCode.title);
  expect(screen.getByText(supportCode.copied)).toBeOnTheScreen();
  expect(clipboard.text).toBe((await loadAnalyticsState())!.installId);
  // As long as the row keeps its copied look before it returns to the usual description.
  await clock.advance(4000);
  expect(screen.getByText(supportCode.description)).toBeOnTheScreen();
});

test("a link that the device refuses is told until the next one opens", async () => {
  refusedLinks.add("https://maker.test/support/");
  await press(legal.contactUs);
  expect(screen.getByText(legal.openFailed)).toBeOnTheScreen();
  refusedLinks.clear();
  await press(legal.contactUs);
  expect(screen.queryByText(legal.openFailed)).toBeNull();
  // The refused press left no entry; only the second one counts as opened.
  expect(openedLinks).toEqual(["https://maker.test/support/"]);
});
