import { screen } from "@testing-library/react-native";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { testGarden, testPlant } from "@/garden/model/testGarden";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { BloomNotice } from "./BloomNotice";

const NEWS = "أول وايلا الياسمين في حديقتك · 1 من 28.";

test("a new flower is left to the companion for three seconds, then told of for four", async () => {
  const clock = stopClock("2026-03-02T09:00");
  updateGrowth(() => testGarden([testPlant("1:1", "2026-03-02T08:00")], { unseen: ["1:1"] }));
  await flushGrowth();
  renderScreen(<BloomNotice hasRoom wrapperStyle={null} wyla="near" />);
  await clock.advance(2900);
  expect(screen.queryByText(NEWS)).toBeNull();
  await clock.advance(200);
  screen.getByText(NEWS);
  expect(getGrowthSnapshot().state.unseen).toEqual([]);
  await clock.advance(4000);
  // It fades.
  await clock.advance(500);
  expect(screen.queryByText(NEWS)).toBeNull();
});
