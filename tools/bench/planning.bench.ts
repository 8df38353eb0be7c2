import { addDays } from "@/core/time/days";
import { listPlanningOccurrences, summarizePlanningDays } from "@/planning/model/occurrences";
import { createPlannedIntention, plainIntentionInput } from "@/planning/model/plannedIntention";
import { EMPTY_PLANNING_DATA, type PlanningOccurrenceState } from "@/planning/model/planningData";
import { getPlanningMonthGrid } from "@/planning/model/planningDays";
import { createPlanningRecurrence } from "@/planning/model/planningRecurrence";
import { createPlanningStore } from "@/planning/planningStore";
import { createPlanningRepository, PLANNING_DATABASE_NAME } from "@/planning/storage/planningRepository";
import { openDatabase } from "@/platform/database";
import { print, time } from "./figures";

const INTENTIONS = 10_000;
const STATES = 15_000;
const SERIES = 30;
const DAYS = 3650;
const TODAY = "2026-03-02";
const days = Array.from({ length: DAYS }, (_, index) => addDays(TODAY, index + 1 - DAYS));
const KINDS = ["daily", "weekly", "monthly"] as const;

const intentions = Array.from({ length: INTENTIONS }, (_, index) => {
  const input = plainIntentionInput(`مراجعة الفصل ${index}`, days[Math.floor((index * DAYS) / INTENTIONS)]!);
  if (index < SERIES) input.recurrence = createPlanningRecurrence(KINDS[index % 3], [0, 2, 4]);
  return createPlannedIntention(input, `planned-intention-1772400000000-${index}`, index);
});
/** One for each one-time intention, and the rest on the days of the daily series. */
const occurrenceStates = Array.from({ length: STATES }, (_, index): PlanningOccurrenceState => {
  const isOnce = index >= SERIES && index < INTENTIONS;
  const intention = intentions[isOnce ? index : (index % 10) * 3]!;
  return {
    intentionId: intention.id,
    occurrenceDate: isOnce ? intention.scheduledDate! : days.at(-1 - Math.floor(index / 10))!,
    status: "completed",
    completedAt: index,
    linkedPathId: `intention-1772400000000-${index}`,
    sourceSessionId: `intention-1772400000000-${index}`,
    updatedAt: index,
  };
});

const repository = createPlanningRepository();
await repository.initializePlanningRepository();
await repository.savePlanningData(EMPTY_PLANNING_DATA, {
  ...EMPTY_PLANNING_DATA,
  intentions,
  occurrenceStates,
});
const planning = createPlanningStore(repository).planning.get();
const database = await openDatabase(PLANNING_DATABASE_NAME);
const countWrites = async () => (await database.first<{ n: number }>("SELECT total_changes() AS n"))!.n;
const ms = (value: number) => `${value.toFixed(1)} ms`;

console.log("\nPlanning, ten years: 10,000 intentions, 15,000 states, 30 series");
print("the load (aim: 400 ms)", ms(await time(5, planning.retryStorage)));
if (planning.getLatestData().occurrenceStates.length !== STATES)
  throw new Error("The plan did not load whole");

const [card] = listPlanningOccurrences(planning.getLatestData(), TODAY, TODAY);
const tick = () => planning.toggleOccurrence(card!);
print("a tick, until it is published (aim: 20 ms)", ms(await time(21, tick)));
const before = await countWrites();
await planning.toggleOccurrence({ ...card!, status: card!.status === "open" ? "completed" : "open" });
print("rows that it writes (aim: 1)", String((await countWrites()) - before));

function summarizeMonth() {
  const grid = getPlanningMonthGrid("2026-02-15");
  return summarizePlanningDays(listPlanningOccurrences(planning.getLatestData(), grid[0]!, grid.at(-1)!));
}
print("a month's 42 days with their marks (aim: 10 ms)", ms(await time(21, summarizeMonth)));
