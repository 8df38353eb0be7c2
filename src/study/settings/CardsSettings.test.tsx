/*
 * Runs the cards settings and the reminder dialog against fakes for storage, notifications and
 * system pages, with the real provider between them. The tests press what a user would press, then
 * compare the screen with what the fakes hold. They cover failed writes and reads, a refused
 * permission, the offer, and a platform without notifications.
 */
import { act, fireEvent, screen, waitFor } from "@testing-library/react-native";
import type { ReactElement } from "react";
import { Portal } from "react-native-paper";
import { CardsProvider } from "@/cards/CardsProvider";
import { CARD_REMINDER_KEY, DEFAULT_CARD_REMINDER, readCardReminder } from "@/cards/reminders/cardReminder";
import { emptyDevice } from "@/cards/store/testStore";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { WheelValueField } from "@/core/wheels/WheelValueField";
import { keyValueStore } from "@/platform/keyValue.fake";
import { openedPages } from "@/platform/links.fake";
import { notifications } from "@/platform/notifications.fake";
import { renderScreen } from "@tests/renderScreen";
import { CardReminderDialog } from "./CardReminderDialog";
import { CardsSettings } from "./CardsSettings";

const { reminder: texts, settings } = cardsStrings;

/**
 * The portal host sits inside the provider, so dialogs that render through it can still read the
 * cards store.
 */
async function show(view: ReactElement) {
  renderScreen(view, {
    within: (all) => (
      <CardsProvider>
        <Portal.Host>{all}</Portal.Host>
      </CardsProvider>
    ),
  });
  // Waits one turn of the timer queue inside `act`, so that work started on mount can settle
  // before the first press.
  await act(() => new Promise((resolve) => setTimeout(resolve)));
}
const press = async (text: string) => {
  const button = await screen.findByText(text);
  await act(async () => fireEvent.press(button));
};
/**
 * Reads the wheel's props directly, which lets a test see its options and call `onChange` without
 * imitating a gesture.
 */
const wheel = () => screen.UNSAFE_getByType(WheelValueField).props;

// The fakes are shared by the tests in this file, so each test starts from an emptied device and
// reset notifications.
beforeEach(async () => {
  await emptyDevice();
  notifications.reset();
});

test("a switch that could not be stored stays as it was, and says so", async () => {
  await show(<CardsSettings />);
  // The fake fails writes until this is set back to null, so the press below meets the error and
  // the later one succeeds.
  keyValueStore.failWrites = new Error("full");
  await press(settings.showInTabBar);
  await screen.findByText(settings.saveFailed);
  // Still checked: the switch shows the stored value, not the one that failed to be written.
  expect(screen.getByRole("switch", { name: settings.showInTabBar })).toBeChecked();
  keyValueStore.failWrites = null;
  await press(settings.showInTabBar);
  await waitFor(() => expect(screen.getByRole("switch", { name: settings.showInTabBar })).not.toBeChecked());
  expect(screen.queryByText(settings.saveFailed)).toBeNull();
});

test("a refused permission leaves the switch off, and leads to the system's settings", async () => {
  // Denied for good: with `canAskAgain` false, only the system's settings can change it.
  notifications.current = { granted: false, canAskAgain: false, status: "denied" };
  await show(<CardsSettings />);
  await press(texts.title);
  await press(texts.enabled);
  await press(texts.openSettings);
  expect(screen.getByRole("switch", { name: texts.enabled })).not.toBeChecked();
  expect(openedPages).toEqual(["app"]);
});

test("a retry after a failed read keeps the user's own time, odd minutes included", async () => {
  keyValueStore.entries.set(
    CARD_REMINDER_KEY,
    JSON.stringify({ ...DEFAULT_CARD_REMINDER, timeMinutes: 1297 }),
  );
  // Set before the first render, so that the provider's initial read fails and the record's own
  // time is unknown to the form.
  keyValueStore.failReads = new Error("busy");
  await show(<CardsSettings />);
  await press(texts.title);
  keyValueStore.failReads = null;
  // The retry sends no time, as the record is not ready. Sending the default would overwrite the
  // stored 1297.
  await press(texts.retry);
  await waitFor(() => expect(screen.queryByText(texts.failed)).toBeNull());
  // 1297 is no multiple of 5, so it must appear as an extra option between its neighbours 1295 and
  // 1300.
  expect(wheel()).toMatchObject({ value: 1297, options: expect.arrayContaining([1295, 1297, 1300]) });
});

test("the offer writes nothing until it is taken, and then closes", async () => {
  const onDismiss = jest.fn();
  await show(<CardReminderDialog offer visible onDismiss={onDismiss} />);
  // Choosing 7:00, which is 420 minutes, changes only the form while the offer is open; the stored
  // time is still 1200 afterwards.
  await act(async () => wheel().onChange(7 * 60));
  expect(await readCardReminder()).toMatchObject({ timeMinutes: 1200, offerUsed: false });
  await press(texts.enable);
  await waitFor(() => expect(onDismiss).toHaveBeenCalled());
  // One press stores both the switch and the time that was chosen before it.
  expect(await readCardReminder()).toMatchObject({ enabled: true, timeMinutes: 420 });
});

test("without notifications there is neither the row nor the offer", async () => {
  Object.assign(notifications, { supported: false });
  await show(
    <>
      <CardsSettings />
      <CardReminderDialog offer visible onDismiss={() => {}} />
    </>,
  );
  // The other settings are still there, which shows that the page was rendered and only the
  // reminder is missing.
  screen.getByText(settings.showInTabBar);
  expect([screen.queryByText(texts.title), screen.queryByText(texts.offerTitle)]).toEqual([null, null]);
});
