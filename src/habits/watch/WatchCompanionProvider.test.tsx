/*
 * Renders the watch provider and its settings inside the providers they draw on, with a test watch
 * in place of the native module. Scenarios put receipts or marks on the watch, signal a change,
 * let the clock run, and then check what was acknowledged, which configuration was sent back and
 * what the settings say. Between tests the native modules, key-value store, databases and mocks
 * are reset, so no session or habit carries over.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { AppPreferencesProvider } from "@/core/preferences/AppPreferencesProvider";
import { watchStrings as texts } from "@/core/texts/watchStrings";
import { HabitsProvider } from "@/habits/HabitsProvider";
import { FIRST_DAY as TODAY, testData, testHabit } from "@/habits/records/testHabits";
import { createHabitStorage } from "@/habits/store/habitStorage";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { PlanningProvider, usePlanning } from "@/planning/PlanningProvider";
import type { Planning } from "@/planning/planningStore";
import { resetDatabases } from "@/platform/database.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { nativeModules } from "@/platform/nativeModule.fake";
import { FocusGoalProvider } from "@/statistics/goal/FocusGoalProvider";
import { preferencesServices } from "@/timer/alerts/preferencesServices";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { createTestWatch } from "./testWatch";
import { WatchCompanionProvider } from "./WatchCompanionProvider";
import { WatchSettings } from "./WatchSettings";

const NOW = new Date(`${TODAY}T09:00`).getTime();
/**
 * A sound session by default: it starts 30 minutes before now and ends 5 minutes before, which
 * makes the 1500 seconds it reports. `fields` overrides parts of it, to plan it or to spoil it.
 */
const receipt = (cycleId: string, fields: object = {}) => ({
  id: `watch-${cycleId}-1`,
  cycleId,
  intention: "كيمياء",
  startedAt: NOW - 1_800_000,
  endedAt: NOW - 300_000,
  actualSeconds: 1500,
  plannedSeconds: 1500,
  completed: true,
  ...fields,
});

/**
 * Takes the planning store out of the tree on each render of `Probe`, so that `plan` gives the
 * latest one to tests that act on it or read it.
 */
const reported = jest.fn<void, [Planning]>();
const plan = () => reported.mock.lastCall![0];
function Probe() {
  reported(usePlanning());
  return null;
}

afterEach(() => {
  nativeModules.clear();
  keyValueStore.reset();
  resetDatabases();
  jest.restoreAllMocks();
});

/**
 * With null, no native module is registered, which is how a phone without a watch connection looks
 * to the provider. The habit is stored before rendering, so the habits provider finds it on
 * loading.
 */
async function open(watch: ReturnType<typeof createTestWatch> | null) {
  const clock = stopClock(`${TODAY}T09:00`);
  if (watch) nativeModules.set("watchNative", watch);
  await createHabitStorage().persistHabits(testData(testHabit()));
  renderScreen(
    <AppPreferencesProvider services={preferencesServices}>
      <FocusGoalProvider>
        <IntentionsProvider>
          <PlanningProvider>
            <HabitsProvider>
              <WatchCompanionProvider>
                <Probe />
                <WatchSettings />
              </WatchCompanionProvider>
            </HabitsProvider>
          </PlanningProvider>
        </IntentionsProvider>
      </FocusGoalProvider>
    </AppPreferencesProvider>,
  );
  // Each store below is drawn only once the one above it has loaded.
  for (let round = 0; round < 4; round += 1) await clock.advance(100);
  return {
    clock,
    // Signals a change from the watch and gives the work that follows two rounds of the clock to
    // settle.
    async news() {
      act(() => watch?.change());
      for (let round = 0; round < 2; round += 1) await clock.advance(100);
    },
  };
}

test("without a watch connection there is nothing to retry", async () => {
  await open(null);
  expect(screen.getByText(texts.unavailable)).toBeTruthy();
  expect(screen.queryByText(texts.retry)).toBeNull();
});

test("a session whose acknowledgement failed comes again and counts once", async () => {
  const watch = createTestWatch();
  const { news, clock } = await open(watch);
  // Rejects on every call until restored below, so the receipt stays unacknowledged through the
  // whole first run.
  jest.spyOn(watch, "acknowledge").mockRejectedValue(new Error("out of reach"));
  watch.waitingReceipts = [receipt("a")];
  await news();
  expect(screen.getByText(texts.syncError)).toBeTruthy();

  jest.mocked(watch.acknowledge).mockRestore();
  fireEvent.press(screen.getByText(texts.retry));
  await clock.advance(100);
  expect(screen.queryByText(texts.syncError)).toBeNull();
  // The same receipt was met in both runs, yet today's total is 1500 seconds and not 3000, and its
  // id is listed once.
  expect(watch.messages.at(-1)).toMatchObject({
    version: 1,
    phoneTimer: null,
    configuration: {
      settings: { focusMinutes: 25 },
      dayKey: TODAY,
      todaySeconds: 1500,
      includedReceiptIds: ["watch-a-1"],
      intentions: [{ title: "كيمياء", pathId: "watch-path-a", planningDay: TODAY }],
    },
  });
});

test("a planned intention goes to the first session that names it, and an unsound receipt holds up none", async () => {
  const watch = createTestWatch();
  const { news } = await open(watch);
  await act(() =>
    plan().createIntention({
      title: "فيزياء",
      notes: "",
      scheduledDate: TODAY,
      recurrence: createPlanningRecurrence(),
      reminderMinutes: null,
    }),
  );
  // Both sessions name the same planned intention. Only the first may take it over, so the one
  // intention sent back carries the path of "a", while "b" is acknowledged too.
  const planned = { intention: "فيزياء", planningId: plan().data.intentions[0]!.id, planningDay: TODAY };
  // The unsound receipt comes first on purpose: its `completed` is a string, and those behind it
  // must still get through. It is not acknowledged, and the error stays on screen.
  watch.waitingReceipts = [
    receipt("bad", { completed: "yes" }),
    receipt("a", planned),
    receipt("b", planned),
  ];
  await news();
  expect(watch.acknowledgedIds).toEqual(["watch-a-1", "watch-b-1"]);
  expect(watch.messages.at(-1)?.configuration.intentions).toMatchObject([
    { title: "فيزياء", pathId: "watch-path-a" },
  ]);
  expect(screen.getByText(texts.syncError)).toBeTruthy();
});

test("a mark is answered only once it is stored, and the watch then sees it", async () => {
  const watch = createTestWatch();
  const { news } = await open(watch);
  // A mark must name the habit as the watch was told of it, so its journey, definition and
  // revision are copied from the snapshot sent.
  const { id: habitId, journeyId, definition, revision } = watch.snapshot!.items[0]!;
  const mark = {
    version: 1,
    id: "habit-1",
    habitId,
    journeyId,
    day: TODAY,
    status: "success",
    definition,
    revision,
    predecessorId: null,
    recordedAt: NOW,
  };
  // One sound mark, one with nothing but an id, and one whose id is not a string. The second can
  // still be answered as invalid; the third gets no answer at all.
  watch.waitingMarks = [mark, { id: "habit-2" }, { id: 7 }];
  // While the store cannot write, no mark is answered, so the watch keeps them for a later round.
  keyValueStore.failWrites = new Error("full");
  await news();
  expect(watch.results).toEqual([]);

  keyValueStore.failWrites = null;
  // Loses one answer after the mark may already be stored. The second round answers it again, and
  // the outcome is still "accepted".
  jest.spyOn(watch, "acknowledgeHabit").mockRejectedValueOnce(new Error("out of reach"));
  await news();
  await news();
  expect(watch.results).toEqual([
    { id: "habit-1", outcome: "accepted" },
    { id: "habit-2", outcome: "invalid" },
  ]);
  expect(watch.snapshot?.items).toMatchObject([{ status: "success" }]);
});

test("three requests during a run cost one further pass", async () => {
  const watch = createTestWatch();
  const { news, clock } = await open(watch);
  // Spied on after opening, so earlier reads do not count. The first read lasts 5 seconds and
  // holds the run open; the first request starts it, and the other three fall within it and share
  // a single second read.
  const receipts = jest
    .spyOn(watch, "receipts")
    .mockImplementationOnce(() => new Promise((resolve) => setTimeout(resolve, 5000, [])));
  for (let request = 0; request < 4; request += 1) await news();
  await clock.advance(5000);
  expect(receipts).toHaveBeenCalledTimes(2);
});

test("a connection that is starting is looked at again, and a watch without the app gets the settings alone", async () => {
  const watch = createTestWatch();
  Object.assign(watch.status, { initializing: true, installed: false });
  const { clock } = await open(watch);
  expect(screen.getByText(texts.connecting)).toBeTruthy();
  // Changed without a signal from the watch, so only the provider's own timer can find it out.
  watch.status.initializing = false;
  await clock.advance(16_000);
  fireEvent.press(screen.getByText(texts.installHelp));
  expect(screen.getByText(/افتح متجر التطبيقات/)).toBeTruthy();
  // Joining the keys and collecting them in a set shows that each message sent had these two and
  // no more, with no session data among them.
  expect(new Set(watch.messages.map(({ configuration }) => Object.keys(configuration).join()))).toEqual(
    new Set(["settings,notificationsEnabled"]),
  );
});
