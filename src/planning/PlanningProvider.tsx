import { createContext, type PropsWithChildren, use, useEffect, useState } from "react";
import { captureError } from "@/core/errors/captureError";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { useToday } from "@/core/time/useToday";
import { getPlanningDaySummary, listPlanningOccurrences } from "./model/occurrences";
import { createPlanningStore, type Planning, type PlanningStore } from "./planningStore";
import { createPlanningRepository } from "./storage/planningRepository";

const PlanningContext = createContext<PlanningStore | null>(null);

export function PlanningProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createPlanningStore(createPlanningRepository(), reportLoadFailure));
  useEffect(() => store.start(), [store]);
  return <PlanningContext value={store}>{children}</PlanningContext>;
}

function reportLoadFailure(error: unknown) {
  captureError(error, {
    operation: "planning.storage.initialize",
    safeMessage: "Planning storage could not be opened",
  });
}

/** Without a choice the component draws again at every change of the plan. */
export function usePlanning(): Planning;
export function usePlanning<T>(choose: (planning: Planning) => T): T;
export function usePlanning(choose?: (planning: Planning) => unknown) {
  return useSignal(usePlanningSignal(), choose);
}

/** For work that outlives a drawing and needs the plan as it is then. */
export function usePlanningSignal(): ReadonlySignal<Planning> {
  const store = use(PlanningContext);
  if (!store) throw new Error("usePlanning must be used inside PlanningProvider");
  return store.planning;
}

export function useTodayPlanningRemaining(): number {
  const today = useToday();
  const data = usePlanning((planning) => (planning.isReady ? planning.data : null));
  return data ? getPlanningDaySummary(listPlanningOccurrences(data, today, today)).remaining : 0;
}
