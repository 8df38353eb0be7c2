/*
 * Checks the sums and timing behind a week's picture: the story drawn from its plants, the stage's
 * place on the lake, the preview's scale in several windows, and the change from the moving pose
 * to the still one. The boxes are compared as text with two decimals, so a change to the stage's
 * constants shows up here. The last test moves a stopped clock by hand.
 */
import { act, render, screen } from "@testing-library/react-native";
import { Image } from "expo-image";
import { testPlant } from "@/garden/model/testGarden";
import { stopClock } from "@tests/clock";
import { weekPhotoScale } from "./weekPhotoScale";
import { weekPose, weekStory } from "./weekStory";
import { WeekWyla } from "./WeekWyla";
import { weekWylaScene } from "./weekWylaScene";

test("a week's star is its last rare or pearl flower, and its pose goes by their number", () => {
  const pearl = testPlant("1:2", 20, "rose", {
    look: { species: "rose", color: "pearl", dew: false },
    durationSeconds: undefined,
  });
  // The pearl stands before the orchid and still becomes the star, so the order must come from the
  // blooming and not from the list. It has no duration and adds nothing to the 3000 seconds.
  const plants = [
    testPlant("1:3", 30, "rose"),
    pearl,
    testPlant("1:1", 10, "orchid", { reason: "longRound" }),
  ];
  expect(weekStory("2026-02-28", plants)).toMatchObject({
    flowers: 3,
    focusSeconds: 3000,
    species: 2,
    rare: 2,
    star: pearl,
  });
  expect([6, 7, 24, 25].map(weekPose)).toEqual(["calm", "wave", "wave", "gift"]);
});

test("figure, pot and flower stand on the islet as they do on the stage", () => {
  const boxes = Object.values(weekWylaScene()).map((box) =>
    Object.values(box)
      .map((value) => value.toFixed(2))
      .join(" "),
  );
  expect(boxes).toEqual([
    "230.78 643.14 179.98 299.96",
    "368.41 796.24 100.95 145.82",
    "355.90 688.74 124.25 124.25",
  ]);
});

// The rows meet the cap, the height, the floor and the width in turn. In the second, 640 less 72
// for insets and 88 for Android leaves 480; less 76, 126 and 16 that is 262, and 262 / 640 =
// 0.4094.
test.each([
  [411, 891, 0.66],
  [360, 640, 0.4094],
  [360, 520, 0.3],
  [300, 891, 0.5367],
])("a window of %d by %d shows the picture at %d", (width, height, scale) => {
  const insets = { top: 24, bottom: 48, left: 0, right: 0 };
  expect(weekPhotoScale({ width, height, fontScale: 1, insets, platform: "android" })).toBeCloseTo(scale, 3);
});

test("a pose plays once from its loading on, and then holds its still picture", async () => {
  const clock = stopClock("2026-03-02T09:00");
  render(<WeekWyla moving onLoad={() => undefined} pictures={{ still: 1, moving: 2 }} pose="wave" />);
  const pictures = () => screen.UNSAFE_getAllByType(Image);
  await clock.advance(5000);
  act(() => pictures()[1]!.props.onDisplay());
  // The five seconds before the display do not count. From there the wave takes 1300 ms plus a
  // margin of 150, so both pictures are present at 1400 and only the still one at 1500.
  await clock.advance(1400);
  expect(pictures()).toHaveLength(2);
  await clock.advance(100);
  expect(pictures().map(({ props }) => props.source)).toEqual([1]);
});
