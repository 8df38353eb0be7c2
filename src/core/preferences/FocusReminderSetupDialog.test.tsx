/*
 * Takes the setup dialog through three failed attempts to save: no day chosen, notifications
 * blocked in the system, and the question declined. The real provider and store run on a fake
 * key-value store, and only the permission answer changes from step to step.
 */
import { act, fireEvent, render, screen } from "@testing-library/react-native";
import { PaperProvider } from "react-native-paper";
import { SafeAreaProvider } from "react-native-safe-area-context";
import { lightPaperTheme } from "@/core/look/theme";
import { keyValueStore } from "@/platform/keyValue.fake";
import { AppPreferencesProvider } from "./AppPreferencesProvider";
import { FocusReminderSetupDialog } from "./FocusReminderSetupDialog";
import type { AppPreferencesServices, NotificationPermissionAnswer } from "./preferencesServices";

/**
 * Each step sets one answer just before it saves; the first step sets none, as it must not get
 * that far.
 */
const ask = jest.fn<Promise<NotificationPermissionAnswer>, []>();
const services = {
  areNotificationsSupported: true,
  areAlarmsSupported: false,
  setTimerNotificationsEnabled: () => undefined,
  setTimerFocusAlertsEnabled: () => undefined,
  requestFocusReminderPermissionAsync: ask,
  getFocusReminderPermissionAsync: async () => false,
  replaceFocusReminderNotificationsAsync: async () => undefined,
  cancelFocusReminderNotificationsAsync: async () => undefined,
} as unknown as AppPreferencesServices;

const screenOfPhone = {
  frame: { x: 0, y: 0, width: 390, height: 844 },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

/**
 * Lets promises that are already under way finish inside act, so that the store's updates are
 * drawn before the next check.
 */
const settle = () => act(async () => void (await new Promise(setImmediate)));

async function press(label: string) {
  fireEvent.press(screen.getByText(label));
  await settle();
}

test("tells what keeps the reminder from being saved", async () => {
  // Has to be stored before rendering, as the provider reads it on start. Day 3 is Wednesday and
  // 1080 minutes are 18:00.
  keyValueStore.entries.set("@vererazu/focus-reminder-v1", '{"weekdays":[3],"timeMinutes":1080}');
  render(
    <SafeAreaProvider initialMetrics={screenOfPhone}>
      <AppPreferencesProvider services={services}>
        <PaperProvider theme={lightPaperTheme}>
          <FocusReminderSetupDialog visible onDismiss={() => undefined} />
        </PaperProvider>
      </AppPreferencesProvider>
    </SafeAreaProvider>,
  );
  await settle();

  // Wednesday is the only day chosen, so this press takes it away and leaves none.
  await press("الأربعاء");
  await press("احفظ الموعد");
  expect(screen.getByRole("alert")).toHaveTextContent("اختر يومًا واحدًا على الأقل.");
  expect(ask).not.toHaveBeenCalled();

  ask.mockResolvedValueOnce("settings-required");
  await press("الأحد");
  // Choosing a day clears the message at once, without another save.
  expect(screen.queryByRole("alert")).toBeNull();
  await press("احفظ الموعد");
  expect(screen.getByRole("alert")).toHaveTextContent(/ممنوعة/);
  expect(screen.getByText("افتح الإعدادات")).toBeOnTheScreen();
  // The refused save has kept the choice, so the user can try again without starting over.
  expect(screen.getByRole("checkbox", { name: "الأحد" })).toBeChecked();

  // The user's own refusal now takes the place of the message about the blocked permission.
  ask.mockResolvedValueOnce("denied");
  await press("احفظ الموعد");
  expect(screen.getByRole("alert")).toHaveTextContent(/لم تسمح/);
});
