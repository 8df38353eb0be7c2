import { act, fireEvent, screen } from "@testing-library/react-native";
import { appStrings } from "@/core/texts/appStrings";
import { moveApp } from "@/platform/appState.fake";
import { allowExactAlarms } from "@/platform/exactAlarms.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedPages } from "@/platform/links.fake";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { TestPreferences } from "@tests/TestPreferences";
import { NotificationSettings } from "./NotificationSettings";

const texts = appStrings.preferences;
let clock: ReturnType<typeof stopClock>;

beforeEach(() => {
  clock = stopClock("2026-03-02T09:00");
  keyValueStore.reset();
  notifications.reset();
  openedPages.length = 0;
});

async function open() {
  renderScreen(<NotificationSettings />, { within: (page) => <TestPreferences>{page}</TestPreferences> });
  await clock.advance(100);
}
async function leaveAndReturn() {
  act(() => moveApp("background"));
  act(() => moveApp("active"));
  await clock.advance(100);
}

test.each([
  ["alarms", [texts.timerAlertsAssuredLabel, texts.timerAlertsStandardLabel, texts.timerAlertsOffLabel]],
  ["notifications", [texts.timerAlertsStandardLabel, texts.timerAlertsOffLabel]],
  ["neither", [texts.timerAlertsOffLabel]],
])("a device with %s offers what it has, and shows the strongest as chosen", async (has, modes) => {
  Object.assign(notifications, { supported: has !== "neither", hasChannels: has === "alarms" });
  await open();
  expect(screen.getAllByRole("radio").map(({ props }) => props.accessibilityLabel)).toEqual(modes);
  expect(screen.getByRole("radio", { selected: true })).toHaveAccessibleName(modes[0]!);
});

test("plain notifications ask for the right to come on the minute until the user has given it", async () => {
  allowExactAlarms(false);
  await open();
  fireEvent.press(screen.getByText(texts.timerAlertsStandardLabel));
  await clock.advance(100);
  fireEvent.press(screen.getByText(appStrings.prayerReminders.exactAlarm));
  await clock.advance(100);
  expect(openedPages).toEqual(["exactAlarms"]);
  allowExactAlarms(true);
  await leaveAndReturn();
  expect(screen.queryByText(appStrings.prayerReminders.exactAlarm)).toBeNull();
});

test("a ticked mode that was never allowed says so, until a press on it asks", async () => {
  await open();
  expect(screen.getByText(texts.timerAlertsNotYetAllowed)).toBeOnTheScreen();
  fireEvent.press(screen.getByText(texts.timerAlertsStandardLabel));
  await clock.advance(100);
  expect(screen.queryByText(texts.timerAlertsNotYetAllowed)).toBeNull();
  expect(screen.getByLabelText(texts.liveStatusAccessibility)).toBeEnabled();
});

test("where no status can stand outside the app, there is no switch for it and the intention needs none", async () => {
  await open();
  fireEvent.press(screen.getByText(texts.timerAlertsStandardLabel));
  await clock.advance(100);
  fireEvent.press(screen.getByText(texts.liveStatusLabel));
  await clock.advance(1000);
  expect(screen.getByLabelText(texts.lockScreenIntentionAccessibility)).toBeDisabled();
  screen.unmount();

  Object.assign(notifications, { keepsStatus: false });
  await open();
  expect(screen.queryByText(texts.liveStatusLabel)).toBeNull();
  expect(screen.getByLabelText(texts.lockScreenIntentionAccessibility)).toBeEnabled();
});

test("a permission that only the system's settings can give leads there once, and holds on the return", async () => {
  notifications.current = notifications.answer = { granted: false, canAskAgain: false, status: "denied" };
  await open();
  fireEvent.press(screen.getByText(texts.timerAlertsStandardLabel));
  await clock.advance(100);
  await leaveAndReturn();
  expect(screen.getByText(texts.timerAlertsSettingsRequired)).toBeOnTheScreen();
  expect(screen.getByLabelText(texts.liveStatusAccessibility)).toBeDisabled();
  expect(openedPages).toEqual(["app"]);

  fireEvent.press(screen.getByText(texts.timerAlertsStandardLabel));
  await clock.advance(100);
  notifications.current = notifications.answer = { granted: true, canAskAgain: true, status: "granted" };
  await leaveAndReturn();
  expect(screen.queryByText(texts.timerAlertsSettingsRequired)).toBeNull();
  expect(screen.getByLabelText(texts.liveStatusAccessibility)).toBeEnabled();
});
