/*
 * Renders the whole planning tab within its providers over a fake database, with routing, launch
 * state and the clock replaced. Tests press what a user would see, and make changes from outside
 * the screen through the planning value that `Probe` reports. The databases are reset after each
 * test.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { AppPreferencesProvider } from "@/core/preferences/AppPreferencesProvider";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import { input } from "@/planning/model/testPlan";
import { PlanningProvider, usePlanning } from "@/planning/PlanningProvider";
import type { Planning } from "@/planning/planningStore";
import * as database from "@/platform/database.fake";
import { preferencesServices } from "@/timer/alerts/preferencesServices";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { PlanningScreen } from "./PlanningScreen";

jest.mock("expo-router", () => ({ useIsFocused: () => true, useLocalSearchParams: () => ({}) }));
jest.mock("@/core/launch/AppLaunchProvider", () => ({
  useAppLaunchFinished: () => true,
  useAppLaunchScreenReady() {},
}));

/**
 * The clock is stopped on this day, so intentions dated with it land on the day the tab opens
 * with.
 */
const TODAY = "2026-03-02";
const report = jest.fn<void, [Planning]>();
/**
 * Looks up the latest report at each call, so a test must not call it before the tab is rendered.
 */
const planning = () => report.mock.lastCall![0];

function Probe() {
  report(usePlanning());
  return null;
}

async function openTab() {
  const clock = stopClock(`${TODAY}T09:00`);
  renderScreen(<PlanningScreen />, {
    // The portal host sits inside the providers, so what the tab lays over itself is mounted
    // within them too.
    within: (tab) => (
      <AppPreferencesProvider services={preferencesServices}>
        <IntentionsProvider>
          <PlanningProvider>
            <Probe />
            <Portal.Host>{tab}</Portal.Host>
          </PlanningProvider>
        </IntentionsProvider>
      </AppPreferencesProvider>
    ),
  });
  await clock.advance(500);
  return async (label: string) => {
    // Tries the accessibility label first and then the visible text, and throws when neither is
    // there.
    fireEvent.press(screen.queryByLabelText(label) ?? screen.getByText(label));
    await clock.advance(500);
  };
}

afterEach(database.resetDatabases);

test("the offer to undo goes as soon as anything else changes the plan", async () => {
  const press = await openTab();
  await act(() => planning().createIntention(input("قراءة", TODAY)));
  await press("أنجزت «قراءة»");
  expect(screen.getByText("تراجع")).toBeTruthy();
  // Made past the screen store, so the bar is still the one from the tick, but the plan is no
  // longer the data it points to.
  await act(() => planning().createIntention(input("كتابة", TODAY)));
  expect(screen.queryByText("تراجع")).toBeNull();
});

test("a double tap does not tick the card that slid under the finger", async () => {
  await openTab();
  await act(() => planning().createIntention(input("قراءة", TODAY)));
  await act(() => planning().createIntention(input("كتابة", TODAY)));
  // Looks for the first open card at each tap: after the first tick that is the other intention.
  const tapFirst = () => act(async () => fireEvent.press(screen.getAllByLabelText(/^أنجزت/)[0]!));
  await tapFirst();
  await screen.findByLabelText("إعادة فتح «قراءة»");
  await tapFirst();
  // Awaiting one more operation gives a wrongly accepted second tick time to show.
  await act(() => planning().createBackup());
  expect(screen.getByLabelText("أنجزت «كتابة»")).toBeTruthy();
});

test("a plan that cannot be opened says so until a retry works; a refused edit hides nothing", async () => {
  const file = await database.openDatabase("ostrel-planning.db");
  // Set before the tab is rendered, so that opening the plan fails; it is lifted again before the
  // retry.
  await file.exec("PRAGMA query_only = ON");
  const press = await openTab();
  expect(screen.getByText(/^تعذّر فتح خطتك/)).toBeTruthy();
  await file.exec("PRAGMA query_only = OFF");
  await press("إعادة المحاولة");
  // The blank title is refused. The rejection is swallowed here because the test is about what the
  // screen shows afterwards.
  await act(() =>
    planning()
      .createIntention(input(" ", TODAY))
      .catch(() => undefined),
  );
  expect(screen.queryByText(/^تعذّر فتح خطتك/)).toBeNull();
  expect(screen.getByText("يومك صفحة بيضاء")).toBeTruthy();
});

test("a long day shows thirty cards, and the rest when asked", async () => {
  const press = await openTab();
  await act(async () => {
    // One more than the thirty shown, hence the 1 in the button's label. They are created one
    // after the other, so number 31 is the one held back.
    for (let count = 1; count <= 31; count += 1)
      await planning().createIntention(input(`نية ${count}`, TODAY));
  });
  expect(screen.queryByLabelText("تفاصيل «نية 31»")).toBeNull();
  await press("عرض المزيد (1)");
  expect(screen.getByLabelText("تفاصيل «نية 31»")).toBeTruthy();
});
