/*
 * Checks on a stopped clock when the bloom notice comes, clears the unseen list and goes again.
 * Each case fills the garden store, renders the notice with the companion near, then steps past
 * the wait, the reading time and the fade.
 */
import { screen } from "@testing-library/react-native";
import { flushGrowth, getGrowthSnapshot, updateGrowth } from "@/garden/model/growthStore";
import { testGarden, testPlant } from "@/garden/model/testGarden";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { BloomNotice } from "./BloomNotice";

const FIRST = "أول وايلا الياسمين في حديقتك · 1 من 28.";
const TENTH =
  "هذه زهرتك رقم 10 في حديقتك. أول وايلا الورد في حديقتك · 2 من 28. وعليها قطرات ندى لأنك لم توقف الجولة مؤقتًا.";

const jasmine = (round: number) => testPlant(`1:${round}`, "2026-03-02T08:00");
const rose = testPlant("1:10", "2026-03-02T08:00", "rose", {
  look: { species: "rose", color: "light", dew: true },
});

// The last column is how many seconds the words must still stand: 10 for the longer text, 4 for
// the short one.
test.each([
  [FIRST, [jasmine(1)], 4],
  [TENTH, [...Array.from({ length: 9 }, (_, round) => jasmine(round + 1)), rose], 10],
])(
  "a new flower is left to the companion for three seconds, then told of for as long as it takes to read: %s",
  async (news, plants, seconds) => {
    const clock = stopClock("2026-03-02T09:00");
    // Only the last plant is unseen; in the second case the nine before it bring the count to ten.
    updateGrowth(() => testGarden(plants, { unseen: [plants.at(-1)!.id] }));
    await flushGrowth();
    renderScreen(<BloomNotice hasRoom wrapperStyle={null} wyla="near" />);
    await clock.advance(2900);
    expect(screen.queryByText(news)).toBeNull();
    // 2900 + 200 ms is just past the three seconds.
    await clock.advance(200);
    expect(getGrowthSnapshot().state.unseen).toEqual([]);
    await clock.advance(seconds * 1000);
    screen.getByText(news);
    await clock.advance(2000);
    // It fades.
    await clock.advance(500);
    expect(screen.queryByText(news)).toBeNull();
  },
);
