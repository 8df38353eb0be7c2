/*
 * Tests the prayer settings page together with its real provider, while storage, location,
 * notifications and links are fakes. Before each test the clock is stopped, the fakes for storage,
 * notifications and location are reset, the page is rendered and the reminders are switched on.
 * The tests then press by visible text or label and check both the screen and what was stored.
 * Time passes only through the stopped clock, so press advances it after each event.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { setAndroidApiLevel } from "@/platform/androidApiLevel.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedPages } from "@/platform/links.fake";
import type { Position } from "@/platform/location";
import { deviceLocation, resetLocation } from "@/platform/location.fake";
import { notifications } from "@/platform/notifications.fake";
import { PrayerRemindersProvider } from "@/prayer/PrayerRemindersProvider";
import { PRAYER_STORAGE_KEY } from "@/prayer/prayerStorage";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { PrayerReminderSettings } from "./PrayerReminderSettings";

const texts = appStrings.prayerReminders;
const TOKYO = { latitude: 35.68, longitude: 139.69 };
let clock: ReturnType<typeof stopClock>;

const page = (content = <PrayerReminderSettings />) => <Portal.Host>{content}</Portal.Host>;
/**
 * Reads the stored preferences, not the screen, so a test can tell a saved choice from a displayed
 * one.
 */
const stored = async () => JSON.parse((await keyValueStore.getItem(PRAYER_STORAGE_KEY))!).preferences;
async function press(name: string) {
  // Takes the last match, since the same words can stand on the page and again in an open sheet.
  // Labels are tried only if no text matches.
  fireEvent.press((screen.queryAllByText(name).at(-1) ?? screen.getAllByLabelText(name).at(-1))!);
  await clock.advance(600);
}

beforeEach(async () => {
  clock = stopClock("2026-03-02T12:00Z");
  keyValueStore.reset();
  notifications.reset();
  resetLocation();
  setAndroidApiLevel(36);
  renderScreen(page(), { within: (inner) => <PrayerRemindersProvider>{inner}</PrayerRemindersProvider> });
  await clock.advance(600);
  await press(texts.enabled);
});

test("a refusal is told and tried again; a place without a name keeps its own clock", async () => {
  // The place lookup gets a promise that never settles, so the position has to be saved without a
  // name.
  Object.assign(deviceLocation, { isAllowed: false, position: TOKYO, place: new Promise(() => {}) });
  await press(texts.locate);
  expect(screen.getByText(texts.locationError)).toBeOnTheScreen();
  deviceLocation.isAllowed = true;
  await press(texts.retry);
  // Lets the wait for the name run out. The stored location then has the general label and the
  // code ZZ, but the time zone of Tokyo.
  await clock.advance(4000);
  const place = { label: texts.currentLocation, countryCode: "ZZ", timeZone: "Asia/Tokyo" };
  expect((await stored()).location).toMatchObject(place);
  // Nine in the evening there: the night prayer has passed.
  expect(screen.getByText(/الفجر.*04:4\d/)).toBeOnTheScreen();
});

// The second entries are functions because they must run in the middle of the test, after the
// position has been asked for.
test.each([
  ["the picker is closed", () => press(texts.close)],
  ["the reminders are switched off and on", () => press(texts.enabled).then(() => press(texts.enabled))],
  ["the page is left", async () => screen.rerender(page(<></>))],
])("a position that comes after %s saves nothing", async (name, moveOn) => {
  // The promise runs its executor at once, so arrive is set before it is called; the exclamation
  // mark tells the compiler so.
  let arrive!: (position: Position) => void;
  deviceLocation.position = new Promise((resolve) => (arrive = resolve));
  // Only the first case needs the picker open, as it is the one that closes it.
  if (name.includes("picker")) await press(texts.manualTitle);
  await press(texts.locate);
  await moveOn();
  expect(screen.queryByText(texts.locating)).toBeNull();
  // The position comes after the user has moved on; the stored location must still be null.
  await act(async () => arrive(TOKYO));
  await clock.advance(600);
  expect((await stored()).location).toBeNull();
});

test("the options are saved by Done on their first page alone, and outlast a failed save", async () => {
  await press(texts.locate);
  await press(texts.options);
  await press(texts.prayers);
  // All five are selected at first. The first four presses leave the night prayer alone, the fifth
  // does nothing because the last one is disabled, and the sixth brings noon back. That leaves
  // dhuhr and isha.
  for (const name of ["الفجر", "الظهر", "العصر", "المغرب", "العشاء", "الظهر"]) await press(name);
  // Pressed on the page of prayers, Done just goes back to the overview, so the store still holds
  // five.
  await press(texts.done);
  expect((await stored()).prayers).toHaveLength(5);

  keyValueStore.failWrites = new Error("full");
  // Now on the overview, Done does save, and the write fails. The edited names must still be on
  // the screen.
  await press(texts.done);
  expect(screen.getByText("الظهر، العشاء")).toBeOnTheScreen();
  keyValueStore.failWrites = null;
  await press(texts.retry);
  expect(await stored()).toMatchObject({ prayers: ["dhuhr", "isha"], method: "egyptian" });
  // The note belongs to the sheet, so its absence shows that the successful retry closed it.
  expect(screen.queryByText(texts.optionsNote)).toBeNull();
});

// Android has had a permission for exact alarms since level 31, so 30 lies just below it.
test.each([
  [36, true],
  [30, false],
  [null, false],
])("on level %j exact alarms are offered with the notifications: %s", async (level, isOffered) => {
  setAndroidApiLevel(level);
  await press(texts.locate);
  // Checked before notifications are switched on, to show that the offer comes with them and not
  // earlier.
  expect(screen.queryByText(texts.exactAlarm)).toBeNull();
  await press(texts.notifications);
  expect(screen.getByText(/الإشعارات جاهزة حتى/)).toBeOnTheScreen();
  expect(screen.queryByText(texts.exactAlarm) !== null).toBe(isOffered);
  if (!isOffered) return;
  await press(texts.exactAlarm);
  // Compares the whole list, so opening a second page would fail the test as well.
  expect(openedPages).toEqual(["exactAlarms"]);
});
