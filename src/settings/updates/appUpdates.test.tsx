/*
 * Runs the provider, card, settings and gate together against a fake fetch, fake storage and a
 * stopped clock. A test sets the answer, starts the app and moves time or app activity by hand;
 * what it expects is read from the screen and from the number of checks. Storage is emptied before
 * a test but survives restart, which is how the tests tell remembered state from state of one run.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedLinks, refusedLinks } from "@/platform/links.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { AppUpdateCard } from "./AppUpdateCard";
import { AppUpdateSettings } from "./AppUpdateSettings";
import { AppUpdatesProvider } from "./AppUpdatesProvider";
import { RequiredUpdateGate } from "./RequiredUpdateGate";

/**
 * Jest lifts the mock above the imports and lets its factory use outer variables only when their
 * names begin with "mock". The getters read the value at each access, so a test can change the
 * server between two starts.
 */
const mockSettings = { CONTENT_API_BASE: "" };
jest.mock("@/core/settings", () => ({
  PLAY_STORE_HOST: "play.google.com",
  get CONTENT_API_BASE() {
    return mockSettings.CONTENT_API_BASE;
  },
  get LEGACY_CONTENT_API_BASE() {
    return mockSettings.CONTENT_API_BASE;
  },
}));

const MINUTE = 60_000;
const DAY = 1440 * MINUTE;
const texts = appStrings.preferences.appUpdates;
const storeUrl = "https://play.google.com/store/apps/details?id=com.vardel.vererazu";
const newer = { recommendedVersion: "2.0.0", description: "أسرع", storeUrl };

/**
 * An object or null becomes the android entry of the document; the two words stand for a request
 * that never ends and one that fails at once.
 */
let answer: object | null | "silence" | "offline";
let clock: ReturnType<typeof stopClock>;
const checks = jest.fn(async () => {
  // This promise never settles and takes no notice of an abort, so ending the check is left to the
  // code under test.
  if (answer === "silence") return new Promise<Response>(() => {});
  if (answer === "offline") throw new TypeError("Network request failed");
  const body = JSON.stringify({ schemaVersion: 1, platforms: { android: answer } });
  return {
    ok: true,
    status: 200,
    headers: new Map([["content-type", "application/json"]]),
    text: async () => body,
  };
});

beforeEach(() => {
  clock = stopClock("2026-03-02T09:00");
  globalThis.fetch = checks.mockClear() as never;
  mockSettings.CONTENT_API_BASE = "https://content.test/v1";
  answer = newer;
  keyValueStore.reset();
  openedLinks.length = 0;
  refusedLinks.clear();
  moveApp("active");
});

async function start() {
  const app = renderScreen(
    <AppUpdatesProvider>
      <Portal.Host>
        <AppUpdateCard allowed bottomOffset={100} />
        <AppUpdateSettings />
      </Portal.Host>
      <RequiredUpdateGate />
    </AppUpdatesProvider>,
  );
  // The short step lets stored values and the answer arrive; the longer one gives the card time to
  // appear.
  await clock.advance(10);
  await clock.advance(700);
  return app;
}
/**
 * The clock and the storage carry on, so this is a second run on the same device.
 */
async function restart() {
  screen.unmount();
  await start();
}
async function press(text: string) {
  // The same words can stand in several places. The gate is rendered last, so its button is the
  // one pressed when it has these words.
  fireEvent.press(screen.getAllByText(text).at(-1)!);
  await clock.advance(10);
}
const shows = (text: string) => screen.queryByText(text, { includeHiddenElements: true }) !== null;

test("a card that was put off stays away for a week, over restarts, and returns by itself", async () => {
  await start();
  await press(texts.later);
  expect(shows(texts.title)).toBe(false);
  await restart();
  // The press and the restart already took 720 ms, so this stops about 59 seconds before the
  // deferral ends, and the next minute passes it.
  await clock.advance(7 * DAY - MINUTE);
  expect(shows(texts.title)).toBe(false);
  await clock.advance(MINUTE);
  await clock.advance(700);
  expect(shows(texts.title)).toBe(true);
});

test("a deferral that cannot be stored still holds for this run, and says so", async () => {
  await start();
  keyValueStore.failWrites = new Error("full");
  await press(texts.later);
  expect(shows(texts.title)).toBe(false);
  // The message is expected in two places at once.
  expect(screen.getAllByText(texts.storageFailed)).toHaveLength(2);
});

test("a silent server is a failed check, tried again after a quarter of an hour; a success waits six hours", async () => {
  answer = "silence";
  await start();
  await clock.advance(12_000);
  expect(shows(texts.checkFailedValue)).toBe(true);
  answer = null;
  await clock.advance(15 * MINUTE);
  expect(shows(texts.noUpdateValue)).toBe(true);
  // The retry ran some seconds before the last step ended. 359 more minutes therefore fall short
  // of the six hours, and one more minute passes them.
  await clock.advance(359 * MINUTE);
  expect(checks).toHaveBeenCalledTimes(2);
  await clock.advance(MINUTE);
  expect(checks).toHaveBeenCalledTimes(3);
});

test("leaving the app ends a check without a failure, and none runs in the background", async () => {
  answer = "silence";
  await start();
  act(() => moveApp("background"));
  await clock.advance(DAY);
  expect(shows(texts.checkFailedValue)).toBe(false);
  expect(checks).toHaveBeenCalledTimes(1);
  act(() => moveApp("active"));
  // The retry time set when the check was aborted is long past after a day, so coming back checks
  // at once.
  await clock.advance(10);
  expect(checks).toHaveBeenCalledTimes(2);
});

// The changes are functions because the clock exists only once beforeEach has run. The check
// happens on 2 March at 09:00: a minute short of seven days still counts, a minute over doesn't,
// and two minutes back is more than the tolerated one.
test.each([
  ["within a week", () => clock.setTime("2026-03-09T08:59"), true],
  ["after a week", () => clock.setTime("2026-03-09T09:01"), false],
  ["with the clock set back", () => clock.setTime("2026-03-02T08:58"), false],
  ["of another server", () => void (mockSettings.CONTENT_API_BASE = "https://other.test/v1"), false],
])("offline, the stored policy %s", async (_, change, isUsed) => {
  await start();
  answer = "offline";
  change();
  // A new start has no policy in memory and the fetch fails, so only the cache can supply the
  // version.
  await restart();
  expect(shows(texts.updateTo("2.0.0"))).toBe(isUsed);
});

test("the gate stays until it is set aside, and returns with another policy or the next start", async () => {
  answer = { ...newer, minimumVersion: "1.5.0" };
  await start();
  refusedLinks.add(storeUrl);
  await press(texts.update);
  expect(screen.getByTestId("required-update-gate")).toHaveTextContent(texts.storeFailed, { exact: false });
  refusedLinks.clear();
  // Two presses with no time between them: the second finds the store already opening, so the link
  // is opened once.
  fireEvent.press(screen.getAllByText(texts.update).at(-1)!);
  await press(texts.update);
  expect(openedLinks).toEqual([storeUrl]);
  // Opening the store puts the reminder off, but a required update takes no account of the
  // deferral.
  expect([shows(texts.requiredTitle), shows(texts.title)]).toEqual([true, false]);

  await press(texts.continueLocally);
  await press(texts.check);
  expect(shows(texts.requiredTitle)).toBe(false);
  // A different minimum makes it another policy, and the press on continueLocally relies on the
  // gate being back.
  answer = { ...newer, minimumVersion: "1.6.0" };
  await press(texts.check);
  await press(texts.continueLocally);
  await restart();
  expect(shows(texts.requiredTitle)).toBe(true);
});
