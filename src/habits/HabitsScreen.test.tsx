/*
 * Drives the whole habits tab through its real providers and storage code, over fake platform
 * modules and a stopped clock. `openTab` stores the habits, renders the tab and waits for it to
 * load; the tests then press by visible text or label and check the screen, the stored records or
 * both. Time moves only when a test advances it, so states that last a moment can be caught
 * between two steps.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { appStrings } from "@/core/texts/appStrings";
import { PlanningProvider } from "@/planning/PlanningProvider";
import { resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { notifications } from "@/platform/notifications.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { HabitsProvider } from "./HabitsProvider";
import { HabitsScreen } from "./HabitsScreen";
import type { Habit } from "./records/habit";
import { day, testData, testHabit } from "./records/testHabits";
import * as journeyDays from "./rules/habitJourneyDays";
import { createHabitStorage } from "./store/habitStorage";

// Jest lifts these mocks above the imports, so the screen gets them when it is first loaded.
jest.mock("expo-router", () => ({ useIsFocused: () => true, useLocalSearchParams: () => ({}) }));
jest.mock("@/core/launch/AppLaunchProvider", () => ({
  useAppLaunchScreenReady() {},
  // The launch waits for this tab, so the tab must not wait for the launch.
  useAppLaunchFinished: () => false,
}));

const texts = appStrings.habits;
/**
 * Reads through a new storage object, so it tells what was written and not what the screen holds
 * in memory.
 */
const storedHabits = async () => (await createHabitStorage().loadHabits()).habits;

afterEach(() => {
  keyValueStore.reset();
  notifications.reset();
  resetDatabases();
  jest.restoreAllMocks();
});

/** So many days after the habits' first. */
async function openTab(days: number, ...habits: Habit[]) {
  // The clock stops before the habits are stored and rendered, so "today" is the same for both.
  const clock = stopClock(`${day(days)}T09:00`);
  // Stored before rendering, because the provider reads the storage once the tab asks for it.
  await createHabitStorage().persistHabits(testData(...habits));
  renderScreen(<HabitsScreen />, {
    within: (tab) => (
      <PlanningProvider>
        <HabitsProvider>
          <Portal.Host>{tab}</Portal.Host>
        </HabitsProvider>
      </PlanningProvider>
    ),
  });
  await clock.advance(500);
  // Presses the last match, with labels placed after texts, so a label wins over a text. With two
  // equal cards it is the lower one. The second, short step lets follow-up work of the first
  // settle.
  async function press(name: string | RegExp, ms = 400) {
    fireEvent.press([...screen.queryAllByText(name), ...screen.queryAllByLabelText(name)].at(-1)!);
    await clock.advance(ms);
    await clock.advance(20);
  }
  return { clock, press };
}

// The spy is set after the tab has opened, so only the tap's own work is counted. `press` picks
// the second card, whose id is "h-read". The second press comes 70 ms after the first and finds
// the button already offering to undo; the box staying checked shows that it was ignored.
test("a tap works out one card's journey again, and a double tap counts once", async () => {
  const { press } = await openTab(1, testHabit("s", { id: "h-other" }), testHabit("s"));
  const journeys = jest.spyOn(journeyDays, "habitDayJourney");
  await press(texts.success, 50);
  await press(texts.undoToday);
  expect(screen.getByRole("checkbox", { checked: true })).toBeTruthy();
  expect(new Set(journeys.mock.calls.map(([habit]) => (habit as Habit).id))).toEqual(new Set(["h-read"]));
});

// The write fails after 2000 ms. At 40 ms the box is still enabled, so a quick save wouldn't
// flicker; at 540 it is disabled; at 2540 the failure shows and the box is unchecked and usable
// again.
test("a save that takes long turns the controls off, and one that fails says so", async () => {
  const { press, clock } = await openTab(0, testHabit());
  jest
    .spyOn(keyValueStore, "multiSet")
    .mockImplementation(() => new Promise((_, reject) => setTimeout(reject, 2000)));
  await press(texts.success, 20);
  expect(screen.getByRole("checkbox")).toBeEnabled();
  await clock.advance(500);
  expect(screen.getByRole("checkbox")).toBeDisabled();
  await clock.advance(2000);
  expect(screen.getByText(texts.saveFailed)).toBeTruthy();
  expect(screen.getByRole("checkbox", { checked: false })).toBeEnabled();
});

test("saving without a weekday leads to the days and stores nothing", async () => {
  const { press } = await openTab(0);
  await press(texts.suggestions.walk);
  await press(/^الأيام:/);
  // Every weekday is pressed once to take it out of the suggestion's choice, which leaves none.
  for (const weekday of texts.weekdays) await press(weekday, 0);
  await press(texts.backToHabit);
  await press(texts.startJourney);
  // A weekday's checkbox on screen proves that the form has gone back to the page with the days,
  // where the alert belongs.
  expect(screen.getByRole("checkbox", { name: texts.weekdays[0] })).toBeTruthy();
  expect(screen.getByRole("alert")).toHaveTextContent(texts.fieldErrors.weekdays);
  expect(await storedHabits()).toEqual([]);
});

// Five successes give a credit of 5, and a miss costs 3, which leaves 2. Just after confirming,
// the old 5 still shows; about 800 ms later the 2 and its price are there, and after another 1200
// ms the price is gone.
test("a miss counts the credit down and tells its price for a moment", async () => {
  const { press, clock } = await openTab(5, testHabit("sssss", { setback: { kind: "deduct", days: 3 } }));
  // A function, because the bar has to be read again after each step.
  const credit = () => screen.getByRole("progressbar").props["aria-valuenow"];
  await press(/^قراءة\./);
  await press(texts.setbackAction);
  await press(texts.setbackConfirm, 0);
  expect(credit()).toBe(5);
  await clock.advance(800);
  expect([credit(), screen.queryByText(texts.creditChange(3)) !== null]).toEqual([2, true]);
  await clock.advance(1200);
  expect(screen.queryByText(texts.creditChange(3))).toBeNull();
});

// Every entry starts with a note. After the obstacle is chosen, the stored entry must hold both,
// so the new answer may not replace the whole record. Today is day 3 and the entry is of day 1,
// which shows that the older scope was used.
test("the review keeps its scope under the obstacle's page, and a day's note under its answer", async () => {
  const habit = testHabit("-um", { setback: { kind: "reset" } });
  const { press } = await openTab(3, {
    ...habit,
    entries: habit.entries.map((entry) => ({ ...entry, note: "سفر" })),
  });
  await press(texts.reviewTitle);
  await press(texts.reviewOlder);
  await press(texts.setbackAction);
  await press(texts.setbackConfirm);
  await press(texts.addObstacle);
  await press(texts.obstacles.time);
  await press(texts.close);
  expect(screen.getByText(texts.reviewOlderHint)).toBeTruthy();
  // Read from storage, so the obstacle has been saved and not just shown.
  expect((await storedHabits())[0]?.entries.at(-1)).toMatchObject({
    day: day(1),
    note: "سفر",
    obstacle: "time",
  });
});

// The habit has its reminder on, so the notice has a reason to appear; a button would lead nowhere
// on such a device.
test("where there are no notifications the notice says so and offers nothing", async () => {
  Object.assign(notifications, { supported: false });
  await openTab(0, testHabit("", { reminderEnabled: true }));
  expect(screen.getByText(texts.reminderUnsupported)).toBeTruthy();
  expect(screen.queryByRole("button", { name: texts.reminderAction })).toBeNull();
});

// 7 * 60 minutes after midnight is 7:00, the one reminder set here. Permission is granted before
// the tab opens, so the page can list times that really ring.
test("the reminder's page names only the times at which something rings", async () => {
  await notifications.askPermission();
  const { press } = await openTab(0, testHabit("", { reminderEnabled: true, reminderMinutes: 7 * 60 }));
  await press(texts.reminderAction);
  expect(screen.getByText(/7:00/)).toBeTruthy();
  expect(screen.queryByText(/8:00/)).toBeNull();
});
