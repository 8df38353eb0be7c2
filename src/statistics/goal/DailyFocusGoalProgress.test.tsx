/*
 * Renders the progress in both its forms, a row and a capsule in a reserved slot, under a stopped
 * clock. Each case reads the wording, crosses midnight, and presses the progress to open the
 * sheet.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { Portal } from "react-native-paper";
import { keyValueStore } from "@/platform/keyValue.fake";
import { testGoals, TODAY } from "@/statistics/testHistory";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { DailyFocusGoalProgress } from "./DailyFocusGoalProgress";
import { FocusGoalProvider } from "./FocusGoalProvider";

test.each([
  { form: { row: true }, words: "1 س 59 د من ساعتين", tomorrow: "1 س 59 د من 3 ساعات" },
  {
    form: { reserveSpace: true },
    words: "اليوم: 1 س 59 د من ساعتين",
    tomorrow: "اليوم: 1 س 59 د من 3 ساعات",
  },
])("$form never rounds up to the goal, follows the day, and opens the sheet", async (row) => {
  const clock = stopClock(`${TODAY}T23:59`);
  keyValueStore.entries.set(...testGoals({ [TODAY]: 2, "2026-03-03": 3 }));
  // 7190 seconds are 1 h 59 min 50 s: rounding to the nearest minute would already show the full
  // two hours.
  renderScreen(<DailyFocusGoalProgress {...row.form} totalFocusSeconds={7190} />, {
    within: (progress) => (
      <FocusGoalProvider>
        <Portal.Host>{progress}</Portal.Host>
      </FocusGoalProvider>
    ),
  });
  await clock.advance(1000);
  screen.getByText(row.words);
  // The clock moves from 23:59:01 to 00:00:03, where the goal of 3 hours takes over from that of
  // 2.
  await clock.advance(62_000);
  fireEvent.press(screen.getByText(row.tomorrow));
  await clock.advance(1000);
  screen.getByText("ركّزت اليوم ساعة و59 دقيقة");
});
