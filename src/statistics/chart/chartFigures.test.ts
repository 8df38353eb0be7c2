/*
 * Checks the numbers and colours behind the chart: the split by tag, the top of the axis and the
 * drawn tag colours.
 */
import { statisticsTagColor } from "@/statistics/kit/statisticsColors";
import { statisticsAxisMaximum } from "./statisticsAxisMaximum";
import { statisticsTagChart } from "./statisticsTagChart";

const tag = (id: string, seconds: number) => ({ id, name: id, color: "#000000", seconds });

test("the three leading tags are those of the whole period", () => {
  const buckets = [
    { from: "2026-03-02", to: "2026-03-03", seconds: 700 },
    { from: "2026-03-04", to: "2026-03-05", seconds: 50 },
  ];
  // Tags a and c tie at 200, so the id decides and a comes first. Tag e has no time and takes no
  // place.
  const tags = [tag("c", 200), tag("d", 50), tag("b", 300), tag("a", 200), tag("e", 0)];
  // Out of order on purpose of the sort, with one day before the first bucket and one after the
  // last; neither 9 may be counted.
  const rows = [
    { ...tag("d", 50), day: "2026-03-05" },
    { ...tag("b", 100), day: "2026-03-03" },
    { ...tag("a", 9), day: "2026-03-01" },
    { ...tag("a", 9), day: "2026-03-06" },
    ...["a", "b", "c"].map((id) => ({ ...tag(id, 200), day: "2026-03-02" })),
  ];
  const chart = statisticsTagChart(buckets, tags, rows);
  expect(chart.series.map(({ key }) => key)).toEqual(["tag:b", "tag:a", "tag:c", "other"]);
  expect(chart.buckets.map(({ segments }) => segments.map(({ seconds }) => seconds))).toEqual([
    [300, 200, 200, 0],
    [0, 0, 0, 50],
  ]);
  // Without c just three tags have time, so no series for the others is added.
  expect(statisticsTagChart(buckets, tags.slice(1), rows).series).toHaveLength(3);
});

// For 3601 the step is 1800, and rounding up gives three steps, 5400.
test.each([
  [0, 120],
  [121, 240],
  [3600, 3600],
  [3601, 5400],
  [14_401, 18_000],
  [86_401, 108_000],
  [604_801, 691_200],
])("%i seconds get an axis up to %i", (seconds, maximum) => {
  expect(statisticsAxisMaximum([1, seconds])).toBe(maximum);
});

test.each([
  ["#FFFFFF", false, "#717171"],
  ["#4E8066", false, "#4a7960"],
  ["#376D63", false, "#376D63"],
  ["#FFF", false, "#FFF"],
  ["#FFFFFF", true, "#FFFFFF"],
])("%s, dark %s, is drawn as %s", (color, dark, drawn) => {
  expect(statisticsTagColor(color, dark)).toBe(drawn);
});
