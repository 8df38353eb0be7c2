/*
 * Checks the words about flowers through real gardens built from short descriptions: the
 * companion's speech, the news lines of a single flower, and the written range of a week.
 */
import { bloomSpeech } from "./bloomSpeech";
import { flowerNews } from "./flowerNews";
import { flowerNewsLines } from "./flowerNewsLines";
import type { FlowerLook } from "./flowerSpecies";
import { gardenWeekRange } from "./gardenDate";
import type { GrowthPlant } from "./growthPlant";
import { testPlant } from "./testGarden";

type Flower = Partial<FlowerLook> & Pick<GrowthPlant, "reason">;

/**
 * An empty description becomes a plain light jasmine without dew, because gardenOf fills in the
 * rest.
 */
const jasmines = (count: number): Flower[] => Array.from({ length: count }, () => ({}));
const gardenOf = (flowers: Flower[]) =>
  flowers.map(({ reason, ...look }, index) =>
    testPlant(`1:${index}`, 1, "jasmine", {
      reason,
      look: { species: "jasmine", color: "light", dew: false, ...look },
    }),
  );

// The columns are the earlier flowers, the fresh ones and the expected speech. In the first row
// neither the species nor the dew is new, and a pearl colour alone is not spoken of.
test.each<[Flower[], Flower[], string[] | null]>([
  [[{ dew: true }], [{ color: "pearl", dew: true }], null],
  [
    jasmines(1),
    [{ species: "rose", dew: true }],
    ["أول وايلا الورد في حديقتك · 2 من 28.", "وعليها قطرات ندى لأنك لم توقف الجولة مؤقتًا."],
  ],
  [
    jasmines(9),
    [{ dew: true }],
    ["هذه زهرتك رقم 10 في حديقتك.", "تفتّحت وايلا الياسمين بقطرات ندى لأنك لم توقف الجولة مؤقتًا."],
  ],
  [
    jasmines(1),
    [{ species: "orchid", reason: "longRound" }],
    ["وايلا السحلبية، زهرة نادرة ظهرت لأنك أكملت جولة 45 دقيقة أو أكثر."],
  ],
  [jasmines(1), jasmines(2), ["أزهرت زهرتان خلال تركيزك: وايلا الياسمين."]],
  [
    jasmines(8),
    [{ species: "rose" }, { species: "lily", reason: "calmStreak" }],
    [
      "هذه زهرتك رقم 10 في حديقتك.",
      "أزهرت زهرتان خلال تركيزك: وايلا الورد، وايلا الزنبق.",
      "منها زهرة نادرة: وايلا الزنبق.",
    ],
  ],
])("the words about a bloom, case %#", (earlier, fresh, speech) => {
  // No plant has the id 9:9, so each row also shows that an unknown id is passed over.
  const plants = gardenOf([...earlier, ...fresh]);
  expect(bloomSpeech(plants, ["9:9", ...plants.slice(earlier.length).map(({ id }) => id)])).toEqual(speech);
});

test("a flower's news looks only at the flowers before it", () => {
  const plants = gardenOf([{ color: "pearl" }, { color: "alt", dew: true }, { color: "alt", dew: true }]);
  expect(plants.map((_, index) => flowerNewsLines(flowerNews(plants, index)!).lines)).toEqual([
    ["الأولى من نوعها في حديقتك · 1 من 28", "لون لؤلؤي نادر"],
    ["لون جديد لهذا النوع", "لم تضغط الإيقاف المؤقت، فتفتّحت زهرتك بقطرات الندى"],
    ["عليها ندى: جولة بلا إيقاف مؤقت"],
  ]);
});

// The range is the given day plus six, whatever weekday it is: 28 March ends on 3 April. The year
// is written twice when it changes.
test.each([
  ["2024-06-02", "2 – 8 يونيو 2024"],
  ["2024-03-28", "28 مارس – 3 أبريل 2024"],
  ["2024-12-29", "29 ديسمبر 2024 – 4 يناير 2025"],
])("the week from %s reads %s", (week, words) => expect(gardenWeekRange(week)).toBe(words));
