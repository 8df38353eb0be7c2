/*
 * Wraps another source of suggestions and puts the first open intention planned for today at its
 * head. Choosing or dismissing that title is handled here, while other texts go on to the wrapped
 * source.
 */
import { useState } from "react";
import { useToday } from "@/core/time/useToday";
import { toIntentionMatchKey } from "@/intentions/records/intentionMatch";
import { isOpen, listPlanningOccurrences } from "@/planning/model/occurrences";
import { usePlanning } from "@/planning/PlanningProvider";

interface Suggestions {
  texts: string[];
  select: (text: string) => void;
  dismiss: (text: string) => void;
}

/** Puts today's first open planned intention before the other suggestions. */
export function usePlannedSuggestion(others: Suggestions): Suggestions {
  const today = useToday();
  const data = usePlanning((planning) => planning.data);
  const prepareFocus = usePlanning((planning) => planning.prepareFocus);
  /** Match keys of the titles; the intentions themselves stay in the plan. */
  const [hidden, setHidden] = useState<readonly string[]>([]);
  const planned = listPlanningOccurrences(data, today, today).find(isOpen);
  // Must stay below the hooks, which have to run on every render.
  if (!planned) return others;

  const key = toIntentionMatchKey(planned.title);
  // Compared by match key, so a title that is also among the others shows once. After a dismissal
  // the filter still applies, or the same intention would return from there.
  const rest = others.texts.filter((text) => toIntentionMatchKey(text) !== key);
  return {
    texts: hidden.includes(key) ? rest : [planned.title, ...rest],
    select: (text) => (text === planned.title ? prepareFocus(planned) : others.select(text)),
    dismiss: (text) => (text === planned.title ? setHidden([...hidden, key]) : others.dismiss(text)),
  };
}
