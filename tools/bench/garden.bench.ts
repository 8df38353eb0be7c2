/*
 * Measures a large garden in three ways: reading it back from storage, recording a finished round
 * until a subscriber hears of it, and working out the views drawn from its plants. The garden is
 * first written to an in-memory key-value store and flushed, which the reading needs. The finished
 * rounds go into that same growth store, so the last figure works on the garden as they left it.
 */
import { assignMeadowSlots } from "@/garden/meadow/assignMeadowSlots";
import { isletMeadowArt } from "@/garden/meadow/isletMeadowArt";
import { gardenFocusSeconds } from "@/garden/model/chooseFlower";
import { flowerBookEntries, nearestRare } from "@/garden/model/flowerBookEntries";
import { pearlSpecies } from "@/garden/model/flowerNews";
import { FLOWER_SPECIES } from "@/garden/model/flowerSpecies";
import { inBloomOrder } from "@/garden/model/growthPlant";
import { todayPlants } from "@/garden/model/growthState";
import { createGrowthStore } from "@/garden/model/growthStore";
import { currentMeadow, pastMeadowWeeks } from "@/garden/model/meadowWeeks";
import { gardenDays, localDayNumber, plantsOfDays } from "@/garden/model/plantDays";
import { testGarden, testPlant } from "@/garden/model/testGarden";
import { weekStory } from "@/garden/weeks/weekStory";
import { createMemoryKeyValueStore } from "@/platform/keyValue.fake";
import { median, print, time } from "./figures";

const FLOWERS = 20_000;
const NOW = Date.UTC(2026, 2, 2, 9);
const HOUR = 3_600_000;

// Six rounds a day for nine years, in cycles of four that each have their own intention.
const plants = Array.from({ length: FLOWERS }, (_, index) => {
  // Indexes 0 to 3 belong to cycle 1, 4 to 7 to cycle 2; the number after the colon in an id runs
  // from 1 to 4 within its cycle.
  const cycle = Math.floor(index / 4) + 1;
  const details = {
    intentionText: `مراجعة الفصل ${cycle}`,
    tagColor: "#71807B",
    tagName: "دراسة",
    calm: true,
  };
  // Flowers stand four hours apart, which makes six a day, and the last one lies four hours before
  // `NOW`, so none is in the future.
  return testPlant(
    `${1.7e12 + cycle}:${(index % 4) + 1}`,
    NOW - (FLOWERS - index) * 4 * HOUR,
    FLOWER_SPECIES[index % 28],
    details,
  );
});
/**
 * The four plants of a cycle share the part before the colon and so end up in one entry: 20,000
 * plants give 5,000 cycles.
 */
const cycles = Object.fromEntries(plants.map(({ id }) => [id.split(":")[0], { summaryDismissed: true }]));

const storage = createMemoryKeyValueStore();
const store = createGrowthStore(storage);
store.updateGrowth(() => testGarden(plants, { cycles }));
await store.flushGrowth();

async function timeCompletions(): Promise<number> {
  const times: number[] = [];
  for (let round = 1; round <= 9; round += 1) {
    const start = performance.now();
    // Only the first notice of a round is timed, because the listener then removes itself. It can
    // do so only if the notice comes after `subscribeGrowth` has returned `stop`.
    const stop = store.subscribeGrowth(() => {
      times.push(performance.now() - start);
      stop();
    });
    // The round number and the completion time change with each pass, so no report repeats an
    // earlier one.
    const report = { cycleSeed: NOW, round, final: false, completedAt: NOW + round, durationSeconds: 1500 };
    store.recordGrowthCompletion({ ...report, kind: "structured", intentionText: "نية جديدة" });
    // Lets the writing of this round end before the next one starts its clock.
    await store.flushGrowth();
  }
  return median(times);
}

function openDialog() {
  const { state } = store.getGrowthSnapshot();
  // A garden whose days have not been worked out yet.
  const all = [...state.plants];
  todayPlants({ plants: all }, NOW);
  plantsOfDays(all, localDayNumber(NOW) - 2, Infinity);
  gardenDays(all, 8);
  flowerBookEntries(all, gardenFocusSeconds(all));
  pearlSpecies(all);
  nearestRare(all, NOW);
  const { week } = currentMeadow({ plants: all, memory: state.meadow, weekStartDay: 6 })!;
  // However many weeks the garden has, at most three get a story and places for their flowers.
  for (const past of pastMeadowWeeks(all, 6, week).slice(0, 3)) {
    weekStory(past.week, past.plants);
    assignMeadowSlots(inBloomOrder(past.plants), isletMeadowArt);
  }
}

const ms = (value: number) => `${value.toFixed(1)} ms`;
console.log("\nA garden of 20,000 flowers");
// Each run makes a new store over the same storage, so none finds the garden already in a store's
// memory.
print("read and checked (aim 150)", ms(await time(5, () => createGrowthStore(storage).flushGrowth())));
print("from a round's end to its flower (aim 30)", ms(await timeCompletions()));
print("counts, days, book and three islands (aim 60)", ms(await time(7, openDialog)));
