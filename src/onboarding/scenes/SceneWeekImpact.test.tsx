/*
 * Runs the week's scene on a stopped clock to check when `onBloom` fires, and which callback gets
 * it, through replays, a rerender and an unmount.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import { AccessibilityInfo } from "react-native";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { SceneWeekImpact } from "./SceneWeekImpact";

test("only a play that is left alone blooms, and a new callback starts none", async () => {
  jest.spyOn(AccessibilityInfo, "isReduceMotionEnabled").mockResolvedValue(false);
  const clock = stopClock("2026-03-02T09:00");
  const blooms: string[] = [];
  const week = (name: string) => (
    <SceneWeekImpact intention="  " memorize onBloom={() => blooms.push(name)} />
  );
  renderScreen(week("first"));
  const card = screen.getByRole("button", {
    name: "نية واضحة: أول شيء تريد إنجازه. خطوة صغيرة: بطاقات تعود إليك في وقتها. سبعة أيام متصلة",
  });
  // Each tap comes before the bloom at 1450 ms and cancels it.
  for (let tap = 0; tap < 3; tap += 1) {
    await clock.advance(1000);
    fireEvent.press(card);
  }
  await clock.advance(1000);
  screen.rerender(week("second"));
  // 1000 + 450 reaches 1450 ms only if the rerender did not restart the play.
  await clock.advance(450);
  expect(blooms).toEqual(["second"]);

  fireEvent.press(card);
  screen.unmount();
  await clock.advance(5000);
  expect(blooms).toEqual(["second"]);
});
