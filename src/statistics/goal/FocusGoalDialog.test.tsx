/*
 * Plays one edit of a stored goal through the real provider and storage, with only the key-value
 * store faked. The first save is held open and then fails, the second goes through. Between them
 * the sheet must stay open with its form intact.
 */
import { act, fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { focusGoal as texts } from "@/core/texts/app/focusGoal";
import { pressBack } from "@/platform/backAction.fake";
import { keyValueStore } from "@/platform/keyValue.fake";
import { testGoals, TODAY } from "@/statistics/testHistory";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { FocusGoalDialog } from "./FocusGoalDialog";
import { FocusGoalProvider } from "./FocusGoalProvider";
import { loadFocusGoalPreferences } from "./focusGoalStorage";

test("the sheet stays while it saves, keeps the form after a failure, and saves from today", async () => {
  const clock = stopClock(`${TODAY}T09:00`);
  keyValueStore.entries.set(...testGoals({ "2026-02-01": 5 }));
  const onDismiss = jest.fn();
  renderScreen(<FocusGoalDialog onDismiss={onDismiss} visible />, {
    within: (sheet) => (
      <FocusGoalProvider>
        <Portal.Host>{sheet}</Portal.Host>
      </FocusGoalProvider>
    ),
  });
  await clock.advance(1000);
  fireEvent.press(screen.getByLabelText(texts.increaseHours));

  // Replaced by the promise's own reject, so the test decides when the write fails.
  let failWrite = (_error: Error) => {};
  // Only the next write is caught; the second save reaches the fake store.
  jest.spyOn(keyValueStore, "setItem").mockReturnValueOnce(new Promise((_, reject) => (failWrite = reject)));
  fireEvent.press(screen.getByText(texts.saveChanges));
  await clock.advance(100);
  // Back is pressed while the write is still pending, and must not dismiss the sheet.
  act(() => void pressBack());
  await clock.advance(1000);
  failWrite(new Error("full"));
  await clock.advance(100);
  screen.getByText(texts.saveFailed);
  expect(onDismiss).not.toHaveBeenCalled();

  fireEvent.press(screen.getByText(texts.saveChanges));
  await clock.advance(100);
  expect(onDismiss).toHaveBeenCalledTimes(1);
  // The old goal keeps its day and today gets its own. The 6 is the stored 5 plus the one press
  // made before the failure, which proves that the form was kept.
  expect((await loadFocusGoalPreferences()).revisions).toMatchObject([
    { effectiveFromDayKey: "2026-02-01", goalHours: 5 },
    { effectiveFromDayKey: TODAY, goalHours: 6 },
  ]);
});
