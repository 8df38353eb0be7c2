/*
 * Runs the statistics page with its real providers over fake storage, clock, haptics and capture,
 * and follows what a user sees when reading, saving or refreshing goes wrong. openPage fills the
 * store, wraps the repository's operations and renders; tests then press by label or text. They
 * can delay or break a database operation at any time by changing the hooks they passed in.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { useEffect } from "react";
import { Portal } from "react-native-paper";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { appStrings } from "@/core/texts/appStrings";
import * as repositories from "@/intentions/database/createIntentionRepository";
import type { IntentionRepository } from "@/intentions/database/repository";
import { IntentionsProvider } from "@/intentions/IntentionsProvider";
import { PlanningProvider, usePlanningSignal } from "@/planning/PlanningProvider";
import { moveApp } from "@/platform/appState.fake";
import { captures } from "@/platform/captureView.fake";
import { resetDatabases } from "@/platform/database.fake";
import { playedHaptics } from "@/platform/haptics.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { TestPreferences } from "@tests/TestPreferences";
import { FocusGoalProvider } from "./goal/FocusGoalProvider";
import { StatisticsScreen } from "./StatisticsScreen";
import { testGoals, testHistory, TODAY } from "./testHistory";

jest.mock("expo-router", () => ({ useIsFocused: () => true }));
jest.mock("@/core/launch/AppLaunchProvider", () => ({
  useAppLaunchFinished: () => true,
  useAppLaunchScreenReady() {},
}));
jest.setTimeout(60_000);

/**
 * The total that the six days of history add up to; finding it means that the figures are on the
 * page.
 */
const WEEK = "التركيز: 10 ساعات و20 دقيقة";
/**
 * Taken before a spy replaces the module's property, so that openPage wraps the real operations.
 */
const { createIntentionRepository } = repositories;

// The fakes are shared by the whole module, so anything stored or broken in one test would reach
// the next.
afterEach(() => {
  jest.restoreAllMocks();
  resetDatabases();
  keyValueStore.reset();
  captures.failure = null;
});

/**
 * Filled by Plan from inside the providers, so that tests can read and change the plan without
 * going through the page.
 */
let planning: ReturnType<typeof usePlanningSignal>;

function Plan() {
  const signal = usePlanningSignal();
  // The void keeps the assigned signal from being returned, as React would take it for a cleanup.
  useEffect(() => void (planning = signal), [signal]);
  return null;
}

/** The page over six days of focus. `before` runs ahead of the database's operation of that name, and may hold it up or fail it. */
async function openPage(
  records: [string, string][] = [],
  before: { [Name in keyof IntentionRepository]?: () => unknown } = {},
) {
  const clock = stopClock(`${TODAY}T09:00`);
  // The test's own records come last, so one with the history's key takes its place.
  for (const [key, text] of [testHistory(6), ...records]) keyValueStore.entries.set(key, text);
  const operations = Object.entries(createIntentionRepository()).map(([name, operation]) => [
    name,
    (...values: unknown[]) => {
      // Looked up at each call and not when wrapping, so a test can add or delete a hook while the
      // page is open.
      const hook = before[name as keyof IntentionRepository];
      // The async wrapper turns a hook that throws into a rejected promise, as a failing database
      // would give, and a hook that returns a promise holds the operation until it resolves.
      // Without a hook the operation's own result passes through untouched.
      return hook ? (async () => (await hook(), operation(...values)))() : operation(...values);
    },
  ]);
  // Must come before the render, in which the provider asks for its repository.
  jest.spyOn(repositories, "createIntentionRepository").mockReturnValue(Object.fromEntries(operations));
  renderScreen(<StatisticsScreen />, {
    within: (page) => (
      <TestPreferences>
        <FocusGoalProvider>
          <IntentionsProvider>
            <PlanningProvider>
              <Plan />
              <Portal.Host>{page}</Portal.Host>
            </PlanningProvider>
          </IntentionsProvider>
        </FocusGoalProvider>
      </TestPreferences>
    ),
  });
  async function settle() {
    for (let step = 0; step < 3; step += 1) await clock.advance(400);
  }
  // Prefers accessibility labels and falls back to visible text. Of several matches it presses the
  // last in the tree, and getAllByText fails the test if there is none.
  async function press(name: string | RegExp) {
    const labelled = screen.queryAllByLabelText(name);
    fireEvent.press((labelled.length > 0 ? labelled : screen.getAllByText(name)).at(-1)!);
    await settle();
  }
  await settle();
  return { clock, press, settle, before };
}

function fail() {
  throw new Error("locked");
}

test("a database that cannot open shows an error and no zeros, until the retry opens it", async () => {
  jest.spyOn(console, "warn").mockImplementation(() => undefined);
  const { press, before } = await openPage([], { initializeIntentionRepository: fail });
  screen.getByText(texts.loadError);
  expect(screen.queryByLabelText(/^التركيز:/)).toBeNull();
  // Takes the failure away, so the retry reaches the real operation.
  delete before.initializeIntentionRepository;
  await press("إعادة المحاولة");
  screen.getByLabelText(WEEK);
  screen.getByText(texts.journey.lifetime);
});

test("a stored period in the future can be left, also while choices cannot be saved", async () => {
  const period = { preset: "custom", from: "2026-03-01", to: "2026-04-01" };
  const { press } = await openPage([
    ["@vererazu/statistics-view-v1", JSON.stringify({ version: 1, expanded: false, period })],
  ]);
  screen.getByText(texts.loadError);
  // Set only now, since the page must first read the stored period. The new choice still applies
  // on screen, with a notice that it was not kept.
  keyValueStore.failWrites = new Error("full");
  await press(texts.periods.custom);
  screen.getByText(texts.invalidDates);
  await press(texts.periods["last-seven"]);
  screen.getByLabelText(WEEK);
  screen.getByText(texts.preferencesFailed);

  keyValueStore.failWrites = null;
  await press("إعادة المحاولة");
  expect(screen.queryByText(texts.preferencesFailed)).toBeNull();
  // The retry writes the choice made while saving failed, without the user choosing again.
  expect(keyValueStore.entries.get("@vererazu/statistics-view-v1")).toContain("last-seven");
});

test("refreshes keep the figures, the selected column and the visit, and rest in the background", async () => {
  // This list is not emptied after each test, and the count at the end would include earlier
  // haptics.
  playedHaptics.length = 0;
  const seen = JSON.stringify({ version: 1, seenFocusSeconds: 0, seenMilestones: [] });
  const { clock, press, settle, before } = await openPage([
    ["@vererazu/statistics-journey-v1", seen],
    testGoals({ "2026-02-01": 1, [TODAY]: 4 }),
  ]);
  await press(/^1 مارس 2026: /);
  // Both a hook and a counter: it fails each refresh and shows how many were tried.
  const failing = (before.getStoredStatistics = jest.fn(fail));
  await clock.advance(60_000);
  screen.getByText(texts.refreshFailed);
  screen.getByLabelText(WEEK);

  act(() => moveApp("background"));
  await clock.advance(180_000);
  // Still the one call from the minute in the foreground; three minutes in the background added
  // none.
  expect(failing).toHaveBeenCalledTimes(1);
  delete before.getStoredStatistics;
  act(() => moveApp("active"));
  await settle();
  expect(screen.queryByText(texts.refreshFailed)).toBeNull();
  // The column chosen before the failure is still selected, and is measured by the goal of one
  // hour that held on its day, not by the 4 that starts today.
  screen.getByText(/^الهدف ساعة · حققت هدفك وزدت ساعة و20/);
  screen.getByText(/^زدت 10/);
  // One confirmation for the whole visit: the refreshes did not play it again.
  expect(playedHaptics.filter((haptic) => haptic === "confirm")).toHaveLength(1);
});

test("rows of a filter that was given up never show", async () => {
  const { press, settle, before } = await openPage();
  let release = () => {};
  // Holds the first request for rows until release is called. Deleting the hook below lets later
  // requests through while this one still waits.
  before.getStoredStatisticsSessions = () => new Promise<void>((resolve) => (release = resolve));
  await press(/^دراسة\. /);
  delete before.getStoredStatisticsSessions;
  await press("دراسة");
  fireEvent.press(screen.getByText(texts.clearTags));
  await press("بدون وسم");
  await press(texts.showSessions);
  // The old answer arrives last, after the filter has moved to untagged sessions, and must not
  // replace their rows.
  release();
  await settle();
  screen.getByText("تلخيص المحاضرة");
  expect(screen.queryByText("مراجعة الفيزياء")).toBeNull();
});

test("a tag that was not written leaves its row in the review", async () => {
  // Fails the write of the tag, so the first choice must leave the row where it is.
  const { press, before } = await openPage([], { updateStoredIntentionPathCategory: fail });
  await press(texts.reviewUnclassified);
  await press(/^تلخيص المحاضرة/);
  await press("قراءة");
  screen.getByText("تلخيص المحاضرة", { includeHiddenElements: true });
  delete before.updateStoredIntentionPathCategory;
  await press("قراءة");
  screen.getByText(texts.classificationSaved);
  // Hidden elements are searched too, so finding nothing means that the row has gone and is not
  // just covered by a dialog.
  expect(screen.queryByText("تلخيص المحاضرة", { includeHiddenElements: true })).toBeNull();
});

test("a tag that is changed or deleted in the log reaches the rows and the intention's card in the plan", async () => {
  const { press } = await openPage();
  const { timeline, categoryRename } = appStrings.intentions;
  // Reads the plan afresh at each call; a value kept from before would miss the changes made in
  // the log.
  const plannedTag = () => planning.get().data.intentions[0]!.categoryId;
  // Puts a card in the plan that shares its path with the sessions in the log, so a tag changed
  // there has something to reach.
  await act(() =>
    planning.get().captureFocusIntention({
      title: "مراجعة الفيزياء",
      pathId: "physics",
      sourceSessionId: "session-1-7",
      scheduledDate: TODAY,
      focusedAt: Date.now(),
      categoryId: "learning-and-study",
    }),
  );
  await press(texts.sessionLog);
  await press(/^مراجعة الفيزياء/);
  await press(texts.changeTag);
  await press(timeline.chooseNamedCategory("قراءة"));
  expect(plannedTag()).toBe("reading");
  await press(/^مراجعة الفيزياء/);
  await press(texts.changeTag);
  await press(timeline.resetPathCategory);
  expect(plannedTag()).toBeNull();
  await press(/^مراجعة الفيزياء/);
  await press(texts.addTags);
  // With no tag left there is nothing to reset, so the picker does not offer it.
  expect(screen.queryByText(timeline.resetPathCategory)).toBeNull();
  await press(timeline.chooseNamedCategory("قراءة"));
  expect(plannedTag()).toBe("reading");

  await press(timeline.manageCategories);
  await press(timeline.manageNamedCategory("قراءة"));
  await press(categoryRename.delete);
  await press(categoryRename.confirmDelete);
  await press(timeline.closePicker);
  // Deleting the category clears it from the card as well, while the sessions themselves remain in
  // the log.
  expect(plannedTag()).toBeNull();
  screen.getAllByText("مراجعة الفيزياء");
  expect(screen.queryAllByText(/قراءة/)).toHaveLength(0);
});

test("somebody who has never focused is not told to look elsewhere in the log", async () => {
  const [key, stored] = testHistory(0);
  // Keeps the rest of the stored history and empties only its sessions.
  const { press } = await openPage([[key, JSON.stringify({ ...JSON.parse(stored), sessions: [] })]]);
  await press(texts.sessionLog);
  screen.getByText(appStrings.intentions.timeline.emptyTitle);
  expect(screen.queryByText(texts.adjustSessionFilters)).toBeNull();
});

test("a failed capture leaves the dialog open with its error", async () => {
  const { press } = await openPage();
  await press(texts.shareImage);
  // Nothing is really laid out in a test, so the picture's layout event has to be sent by hand.
  fireEvent(screen.getByTestId("shared-image"), "layout");
  captures.failure = new Error("no picture");
  await press(texts.share);
  screen.getByText(texts.exportError);
  // The brand line belongs to the picture, so finding it shows that the dialog is still open.
  screen.getByText(texts.imageBrand);
});
