/*
 * Saves ten years of plans through the repository, then times the load, a tick and a month's
 * summary on one store. The order matters: the plan must be saved before the store loads it, and
 * the ticked card comes from the loaded data.
 */
import { listPlanningOccurrences, summarizePlanningDays } from "@/planning/model/occurrences";
import { EMPTY_PLANNING_DATA } from "@/planning/model/planningData";
import { getPlanningMonthGrid } from "@/planning/model/planningDays";
import { createPlanningStore } from "@/planning/planningStore";
import { createPlanningRepository, PLANNING_DATABASE_NAME } from "@/planning/storage/planningRepository";
import { openDatabase } from "@/platform/database";
import { print, time } from "./figures";
import { tenYearsOfPlans } from "./tenYearsOfPlans";

const TODAY = "2026-03-02";
const plan = tenYearsOfPlans(TODAY);

const repository = createPlanningRepository();
await repository.initializePlanningRepository();
await repository.savePlanningData(EMPTY_PLANNING_DATA, plan);
const planning = createPlanningStore(repository).planning.get();
const database = await openDatabase(PLANNING_DATABASE_NAME);
/**
 * SQLite counts here the rows changed since the connection was opened, so a write's share is the
 * difference of two readings.
 */
const countWrites = async () => (await database.first<{ n: number }>("SELECT total_changes() AS n"))!.n;
const ms = (value: number) => `${value.toFixed(1)} ms`;

console.log("\nPlanning, ten years: 10,000 intentions, 15,000 states, 30 series");
print("the load (aim: 400 ms)", ms(await time(5, planning.retryStorage)));
// A load that dropped states would look fast, so the counts must agree before any later figure is
// taken.
if (planning.getLatestData().occurrenceStates.length !== plan.occurrenceStates.length)
  throw new Error("The plan did not load whole");

const [card] = listPlanningOccurrences(planning.getLatestData(), TODAY, TODAY);
const tick = () => planning.toggleOccurrence(card!);
print("a tick, until it is published (aim: 20 ms)", ms(await time(21, tick)));
const before = await countWrites();
// The ticks above passed the card with its listed status. This one passes the other: an open card
// goes in as completed.
await planning.toggleOccurrence({ ...card!, status: card!.status === "open" ? "completed" : "open" });
print("rows that it writes (aim: 1)", String((await countWrites()) - before));

function summarizeMonth() {
  const grid = getPlanningMonthGrid("2026-02-15");
  // The grid's first and last day bound the list, so the days it shows of the neighbouring months
  // are summed up too.
  return summarizePlanningDays(listPlanningOccurrences(planning.getLatestData(), grid[0]!, grid.at(-1)!));
}
print("a month's 42 days with their marks (aim: 10 ms)", ms(await time(21, summarizeMonth)));
