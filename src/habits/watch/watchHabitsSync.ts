import { asFields } from "@/core/parse";
import type { ReadonlySignal } from "@/core/state/signal";
import { isWatchOperationId } from "@/habits/records/habit";
import type { Habits } from "@/habits/store/habits";
import { parseWatchHabitOperation } from "./watchHabitOperations";
import type { WatchNative } from "./watchNative";
import { createWatchRuns } from "./watchRuns";

/** Takes the watch's marks, each answered only once it is stored, and gives it today's habits. */
export function createWatchHabitsSync(watch: WatchNative, habits: ReadonlySignal<Habits>) {
  return createWatchRuns(watch, async () => {
    if (asFields(await watch.getStatus())?.habitsSupported !== true || !habits.get().ready) return undefined;
    let sawInvalid = false;
    for (const record of await watch.habitOperations()) {
      const operation = parseWatchHabitOperation(record);
      const id = asFields(record)?.id;
      sawInvalid ||= !operation;
      // Without an id there is nothing to answer to.
      if (!isWatchOperationId(id)) continue;
      const result = operation
        ? await habits.get().importWatchOperation(operation)
        : { id, outcome: "invalid" };
      await watch.acknowledgeHabit(JSON.stringify(result));
    }
    await watch.publishHabits(JSON.stringify(await habits.get().getWatchSnapshot()));
    return sawInvalid ? "sawInvalid" : "sound";
  });
}
