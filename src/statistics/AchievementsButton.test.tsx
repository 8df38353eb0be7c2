/*
 * Changes a mock store under the mounted button and measures how bright its two halos become while
 * a stopped clock moves on. Brightness is opacity times ten, rounded, so the progress peak of 0.42
 * reads as 4, the insight peak of 0.5 as 5 and a resting insight halo of 0.2 as 2.
 */
import { screen } from "@testing-library/react-native";
import { AccessibilityInfo, StyleSheet } from "react-native";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { AchievementsButton } from "./AchievementsButton";

/**
 * Jest lifts the mock factory above this line and lets it refer to outer variables only if their
 * names begin with "mock".
 */
const mockStore = {
  unseenAchievementInsights: [] as string[],
  achievementProgressPulseId: 5,
  isFocusing: false,
};
jest.mock("@/intentions/IntentionsProvider", () => ({
  useIntentions: (choose: (store: object) => unknown) => choose(mockStore),
  useHasActiveIntentionSession: () => mockStore.isFocusing,
}));

/** The brightest that each halo gets after the change. */
function openButton(reducesMotion: boolean) {
  const clock = stopClock("2026-03-02T09:00");
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(reducesMotion);
  // The pulse id is carried over from the test before, which is harmless because the button takes
  // the id at mounting as seen.
  Object.assign(mockStore, { unseenAchievementInsights: [], isFocusing: false });
  renderScreen(<AchievementsButton />);
  // A halo that is not rendered counts as 0.
  const opacityOf = (id: string) =>
    Number(StyleSheet.flatten(screen.queryByTestId(id)?.props.style)?.opacity ?? 0);
  return async (change: Partial<typeof mockStore>) => {
    Object.assign(mockStore, change);
    screen.rerender(<AchievementsButton />);
    const brightest = { progress: 0, insight: 0 };
    // Thirty steps of 40 ms cover 1200 ms, longer than the insight pulse of 940 ms.
    for (let step = 0; step < 30; step += 1) {
      await clock.advance(40);
      brightest.progress = Math.max(brightest.progress, Math.round(opacityOf("progress-halo") * 10));
      brightest.insight = Math.max(brightest.insight, Math.round(opacityOf("insight-halo") * 10));
    }
    return brightest;
  };
}

test("it pulses for news, but not during focus, nor later for what happened then", async () => {
  const after = openButton(false);
  expect(await after({})).toEqual({ progress: 0, insight: 0 });
  expect(await after({ achievementProgressPulseId: 6 })).toEqual({ progress: 4, insight: 0 });
  expect(await after({ achievementProgressPulseId: 7, isFocusing: true })).toEqual({
    progress: 0,
    insight: 0,
  });
  // Id 7 was used up during focus, so its end brings no late pulse.
  expect(await after({ isFocusing: false })).toEqual({ progress: 0, insight: 0 });
  expect(await after({ unseenAchievementInsights: ["intention-naming"], isFocusing: true })).toEqual({
    progress: 0,
    insight: 0,
  });
  // An unseen insight does wait: the mark appears when focus ends, and pulses then.
  expect(await after({ isFocusing: false })).toEqual({ progress: 0, insight: 5 });
  // While the mark stands, progress stays dark and the insight halo rests at 0.2.
  expect(await after({ achievementProgressPulseId: 8 })).toEqual({ progress: 0, insight: 2 });
});

test("with reduced motion the mark shows and nothing pulses", async () => {
  const after = openButton(true);
  expect(await after({ achievementProgressPulseId: 9 })).toEqual({ progress: 0, insight: 0 });
  expect(await after({ unseenAchievementInsights: ["intention-naming"] })).toEqual({
    progress: 0,
    insight: 2,
  });
});
