/*
 * Tests the screen store on a planning store over the fake database, with only the focus paths
 * mocked. Each test acts through the store's methods as the tab would, then reads the plan, the
 * feedback or the open layers. Several leave a promise unawaited or make a path call fail, to
 * check what happens when changes overlap or succeed only in part.
 */
import { createPlanningRecurrence as repeat } from "@/planning/model/planningRecurrence";
import { calendarOf, input, on } from "@/planning/model/testPlan";
import { createPlanningStore } from "@/planning/planningStore";
import { createPlanningRepository } from "@/planning/storage/planningRepository";
import { resetDatabases } from "@/platform/database.fake";
import { createScreenStore } from "./screenStore";

const DAY = "2025-03-01";

afterEach(resetDatabases);

async function openScreen() {
  const planning = createPlanningStore(createPlanningRepository()).planning.get();
  // Awaited first, so that the plan is open before a test changes it.
  await planning.retryStorage();
  const paths = {
    renameIntentionPath: jest.fn(async () => true),
    updateIntentionPathCategory: jest.fn(async () => true),
    updateIntentionPathStatus: jest.fn(async () => undefined),
  };
  const screen = createScreenStore(planning, paths);
  return {
    planning,
    paths,
    screen,
    // Reads the plan at each call: an occurrence fetched before a change does not show it.
    at: (day = DAY) => on(planning.getLatestData(), day),
    calendar: () => calendarOf(planning.getLatestData()),
    feedback: () => screen.state.get().feedback!,
    // Creates an intention linked to a path, so that ticking or editing it reaches the mocks
    // above.
    focusOn: (title: string) =>
      planning.captureFocusIntention({ title, pathId: "path", sourceSessionId: "s", scheduledDate: DAY }),
  };
}

test("renaming from the 8th of 10 leaves 10, and waits for its scope", async () => {
  const { planning, screen, at, calendar } = await openScreen();
  const recurrence = repeat("daily", [], null, null, 10);
  await planning.createIntention(input("a", DAY, { recurrence }));
  await screen.saveEditor(at("2025-03-08"), input("b", "2025-03-08", { recurrence }));
  // Saving a recurring intention only opens the question; the plan is still untouched.
  expect(calendar().join()).not.toContain("b");
  // The first call sets `isApplying` before it waits, so the second is dropped. Had "all" run too,
  // there would be no "a" left: days 1 to 7 keep it, and 8 to 10 turn to "b".
  await Promise.all([screen.applyScope("future"), screen.applyScope("all")]);
  expect(
    calendar()
      .map((line) => line.at(-1))
      .join(""),
  ).toBe("aaaaaaabbb");
});

test("a save that was left closes no editor that was opened since, and tells when it fails", async () => {
  const { planning, screen, at, feedback } = await openScreen();
  screen.openEditor(null);
  // Not awaited: the save has already noted which opening it belongs to. The later `openEditor`
  // sets a new object, so the finished save finds another one and leaves it open.
  const saving = screen.saveEditor(null, input("a", DAY));
  screen.closeEditor();
  screen.openEditor(null);
  await saving;
  expect([at()?.title, screen.state.get().isEditorOpen]).toEqual(["a", true]);

  jest.spyOn(planning, "createIntention").mockRejectedValue(new Error("full"));
  const failing = screen.saveEditor(null, input("b", DAY));
  screen.closeEditor();
  // The error reaches the caller even though the closed editor makes the store tell it as well.
  await expect(failing).rejects.toThrow("full");
  expect(feedback().isFailure).toBe(true);
});

test("the undo of a deletion never takes back a later change", async () => {
  const { planning, screen, at, calendar, feedback } = await openScreen();
  await planning.createIntention(input("a", DAY));
  await screen.requestDelete(at());
  await screen.undo(feedback());
  expect(calendar()).toEqual(["03-01 a"]);

  await screen.requestDelete(at());
  // Creating a dated intention tells nothing, so `feedback()` below is still that of the deletion.
  // Its data is no longer the latest, and the undo is refused.
  await screen.saveEditor(null, input("b", DAY));
  await screen.undo(feedback());
  expect(calendar()).toEqual(["03-01 b"]);
});

test("a tick that its path cannot follow is taken back, and nothing else with it", async () => {
  const { planning, paths, screen, at, calendar, feedback, focusOn } = await openScreen();
  await focusOn("a");
  paths.updateIntentionPathStatus.mockRejectedValueOnce(new Error("full"));
  await screen.toggleIntention(at());
  expect([calendar(), feedback().isFailure]).toEqual([["03-01 a"], true]);

  // Puts another change between the tick and the failure. Simply undoing the last change would
  // take "b" away here.
  paths.updateIntentionPathStatus.mockImplementationOnce(async () => {
    await planning.createIntention(input("b", DAY));
    throw new Error("full");
  });
  await screen.toggleIntention(at());
  expect(calendar()).toEqual(["03-01 a", "03-01 b"]);
});

test("a move offers undo unless the same edit changed the path", async () => {
  const { paths, screen, at, feedback, focusOn } = await openScreen();
  await focusOn("a");
  // Title and tag stay the same, so only the day moves and the undo covers the whole edit.
  await screen.saveEditor(at(), input("a", "2025-03-02"));
  expect([screen.state.get().chosenDay, feedback().undoFrom !== null]).toEqual(["2025-03-02", true]);

  paths.renameIntentionPath.mockRejectedValueOnce(new Error("full"));
  await screen.saveEditor(at("2025-03-02"), input(" b ", DAY, { categoryId: "study" }));
  // The refused rename neither stops the tag from being updated nor makes the save a failure. The
  // path gets the trimmed title.
  expect(feedback()).toMatchObject({ undoFrom: null, isFailure: false });
  expect(paths.renameIntentionPath).toHaveBeenCalledWith("path", "b");
  expect(paths.updateIntentionPathCategory).toHaveBeenCalledWith("path", "study");
});
