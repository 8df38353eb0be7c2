/*
 * Runs the garden dialog and the statistics card against the real growth store, with the clock
 * stopped on Monday, 2 March 2026, and with fakes for capture, files and sharing. Each test fills
 * the store through show, then presses buttons by their accessible names and reads the Arabic
 * texts.
 */
import { fireEvent, screen } from "@testing-library/react-native";
import type { GrowthPlant } from "@/garden/model/growthPlant";
import type { GrowthState } from "@/garden/model/growthState";
import { flushGrowth, updateGrowth } from "@/garden/model/growthStore";
import { testGarden, testPlant } from "@/garden/model/testGarden";
import { captures } from "@/platform/captureView.fake";
import { files } from "@/platform/files.fake";
import { sharedFiles, shareSheet } from "@/platform/share.fake";
import { stopClock } from "@tests/clock";
import { renderScreen } from "@tests/renderScreen";
import { GrowthDialog } from "./GrowthDialog";
import { GrowthGardenCard } from "./GrowthGardenCard";

/** One flower on each of these days before Monday, 2 March. */
const daysAgo = (...days: number[]) =>
  days.map((ago) => testPlant(`${100 - ago}:1`, new Date(2026, 2, 2 - ago, 8).getTime()));

/**
 * The clock stops before anything is stored or drawn, so that today is the same for both. The
 * updater ignores the former state, so no flowers of an earlier test remain. The 600 ms let
 * pending work and animations pass before the first query.
 */
async function show(view: React.ReactElement, plants: GrowthPlant[], more?: Partial<GrowthState>) {
  const clock = stopClock("2026-03-02T09:00");
  updateGrowth(() => testGarden(plants, more));
  await flushGrowth();
  renderScreen(view);
  await clock.advance(600);
  async function press(name: string | RegExp) {
    // Several buttons may share a name; the last in the tree is pressed. With no match the query
    // throws, which fails the test.
    fireEvent.press(screen.getAllByRole("button", { name }).at(-1)!);
    await clock.advance(600);
  }
  return { clock, press };
}

const dialog = <GrowthDialog onDismiss={() => undefined} visible />;

test("the garden counts its flowers, and shows older days and weeks a few at a time", async () => {
  // The week runs from Saturday, so 2, 1 and 0 days ago make 3, and Friday's flower belongs to the
  // week before. Eight days have a flower and seven are shown at first, which leaves 2 February,
  // 28 days ago, for the button.
  const { press } = await show(dialog, daysAgo(28, 21, 14, 7, 3, 2, 1, 0));
  for (const count of ["اليوم: 1", "هذا الأسبوع: 3", "منذ البداية: 8"]) screen.getByLabelText(count);
  screen.getByText("أمس");
  expect(screen.queryByText("2 فبراير 2026")).toBeNull();
  await press("أيام أقدم");
  screen.getByText("2 فبراير 2026");
  expect(screen.getAllByText("صورة الأسبوع")).toHaveLength(3);
  await press("أسابيع أقدم");
  screen.getByLabelText("أسبوع 31 يناير – 6 فبراير 2026، زهرة واحدة");
  expect(screen.queryByText(/أقدم/)).toBeNull();
});

test("a card tells what is remembered of its flower, and a failed share can be tried again", async () => {
  const look = { species: "orchid", color: "pearl", dew: false } as const;
  const orchid = testPlant("7:1", "2026-03-02T08:00", "orchid", {
    look,
    reason: "longRound",
    tagName: "دراسة",
  });
  // Plant 7:1 goes with cycle 7, whose title and outcome the card must show.
  const { clock, press } = await show(dialog, [orchid], {
    cycles: { 7: { outcome: "unable", title: "جبر" } },
  });
  await press("وايلا السحلبية · جولة تركيز مكتملة");
  for (const text of ["نادرة", "جبر", "نتيجة هذه الدورة: لم أتمكن", "25 دقيقة · الوسم: دراسة · 2 مارس 2026"])
    screen.getByText(text);

  // With no share sheet the first try must end in the error text; the sheet is then brought back
  // for the retry.
  shareSheet.missing = true;
  await press("مشاركة");
  screen.getByText("تعذّرت مشاركة الزهرة. حاول مجددًا.");
  shareSheet.missing = false;
  // The spy starts after the failed try, so it records removals from here on, and it still calls
  // the real fake.
  const remove = jest.spyOn(files, "remove");
  fireEvent.press(screen.getByText("مشاركة"));
  // The second press follows after only 100 ms. The array match below also checks the length, so
  // two presses must give one share.
  await clock.advance(100);
  await press("مشاركة");
  expect(screen.queryByText(/تعذّرت/)).toBeNull();
  expect(sharedFiles).toMatchObject([
    { uri: captures.made[0]!.uri, title: "مشاركة زهرتي", mimeType: "image/png" },
  ]);
  expect(remove).toHaveBeenCalledWith(sharedFiles[0]!.uri);
});

// Days ago, the card's props, and the texts expected. In the second case the flowers of 21
// February and 2 March both miss the range, which ended yesterday; in the third the range runs
// until 6 March, so its text differs. The fourth has flowers on four days.
test.each<[number[], Parameters<typeof GrowthGardenCard>[0], (string | RegExp)[]]>([
  [
    [],
    { lifetimeFocusSeconds: 60 },
    [/^تبدأ حديقتك/, "دفتر الأزهار · 0 من 28", "وقت التركيز: جارٍ تحميل غرسك…"],
  ],
  [
    [9, 0],
    { range: { from: "2026-02-28", to: "2026-03-01" } },
    ["لم تتفتح زهرة في هذه الفترة.", "منذ البداية: 2"],
  ],
  [[9], { range: { from: "2026-02-28", to: "2026-03-06" } }, [/الفترة بعد/]],
  [[9, 2, 1, 0], {}, ["4 أزهار", "28 فبراير 2026", "بدأت حديقتك في 21 فبراير 2026"]],
])("the statistics' card, case %#", async (days, props, texts) => {
  await show(<GrowthGardenCard {...props} />, daysAgo(...days));
  for (const text of texts) screen.getByText(text);
});

test("a flower that has not been revealed is a bud that opens no card", async () => {
  // daysAgo(0) gives the id 100:1, the one listed as unseen. Its species still counts in the book,
  // hence 1 of 28.
  const { press } = await show(<GrowthGardenCard />, daysAgo(0), { unseen: ["100:1"] });
  await press("برعم");
  expect(screen.queryByText("مشاركة")).toBeNull();
  await press(/^.?دفتر الأزهار/);
  screen.getByText("المكتشفة: 1 من 28");
});
