import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { Intentions } from "@/intentions/store/intentions";
import type { PlanningIntentionInput } from "./model/plannedIntention";
import { followTick, withPendingTick } from "./pendingTicks";
import type { Planning } from "./planningStore";

// An intention that was focused on has a path in the record of focus, which follows what becomes of it in the plan.

/** Where the path can't follow, the tick is taken back. */
export async function toggleWithPath(
  planning: Pick<Planning, "toggleOccurrence" | "undoLastMutation" | "getLatestData">,
  paths: Pick<Intentions, "updateIntentionPathStatus">,
  occurrence: PlanningOccurrence,
): Promise<void> {
  const { intentionId, occurrenceDate, linkedPathId: pathId, sourceSessionId, status } = occurrence;
  if (!pathId || !sourceSessionId) return planning.toggleOccurrence(occurrence);
  const tick = { intentionId, occurrenceDate, pathId, isDone: status === "open" };
  await withPendingTick(tick, async () => {
    const before = planning.getLatestData();
    await planning.toggleOccurrence(occurrence);
    const after = planning.getLatestData();
    try {
      await followTick(tick, paths);
    } catch (error) {
      // After another change, undo would take that one back.
      if (after !== before && planning.getLatestData() === after) await planning.undoLastMutation();
      else await planning.toggleOccurrence({ ...occurrence, status: tick.isDone ? "completed" : "open" });
      throw error;
    }
  });
}

/** Gives the path the edit's title and tag; answers whether it had to. The plan keeps its change in any case. */
export async function editPath(
  paths: Pick<Intentions, "renameIntentionPath" | "updateIntentionPathCategory">,
  { linkedPathId: pathId, title: formerTitle, categoryId: formerCategory }: PlanningOccurrence,
  draft: PlanningIntentionInput,
): Promise<boolean> {
  if (!pathId) return false;
  const title = draft.title.trim();
  const categoryId = draft.categoryId ?? null;
  const isRenamed = title !== "" && title !== formerTitle;
  const isRetagged = categoryId !== formerCategory;
  if (isRenamed) await paths.renameIntentionPath(pathId, title).catch(() => undefined);
  if (isRetagged) {
    const tag = categoryId ?? UNCLASSIFIED_CATEGORY_ID;
    await paths.updateIntentionPathCategory(pathId, tag).catch(() => undefined);
  }
  return isRenamed || isRetagged;
}
