/*
 * Changes the intention list of a plan without touching the data passed in: a new intention is
 * appended, some exchange places, or those of one category lose their reference to it. Reordering
 * and clearing return the very same object when nothing would change, so a caller can compare by
 * identity.
 */
import { createPlannedIntention, type PlanningIntentionInput } from "./plannedIntention";
import { appendIntention, type PlanningData } from "./planningData";

export function addPlanningIntention(
  data: PlanningData,
  input: PlanningIntentionInput,
  id: string,
  now: number,
): PlanningData {
  return appendIntention(data, createPlannedIntention(input, id, now));
}

/** The named intentions exchange their places among themselves; every other keeps its own. */
export function reorderPlanningIntentions(data: PlanningData, ids: readonly string[]): PlanningData {
  const named = new Set(ids);
  const stored = data.intentions.filter(({ id }) => named.has(id));
  const byId = new Map(stored.map((intention) => [intention.id, intention]));
  // The set keeps the order of first mention, so a repeated id counts once and an unknown one
  // drops out.
  const wanted = [...named].flatMap((id) => byId.get(id) ?? []);
  // The lengths differ only if stored intentions share an id; then there would be more slots than
  // replacements.
  if (wanted.length !== stored.length || wanted.every((one, index) => one === stored[index])) return data;
  let slot = 0;
  return { ...data, intentions: data.intentions.map((old) => (named.has(old.id) ? wanted[slot++]! : old)) };
}

export function clearPlanningCategoryReferences(
  data: PlanningData,
  categoryId: string,
  now: number,
): PlanningData {
  // Without this check the map below would build a new object even for an unused category.
  if (!data.intentions.some((intention) => intention.categoryId === categoryId)) return data;
  const intentions = data.intentions.map((intention) =>
    intention.categoryId === categoryId ? { ...intention, categoryId: null, updatedAt: now } : intention,
  );
  return { ...data, intentions };
}
