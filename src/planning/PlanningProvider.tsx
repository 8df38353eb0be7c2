import { type PropsWithChildren, useEffect, useState } from "react";
import { captureError } from "@/core/errors/captureError";
import { useAppLaunchFinished } from "@/core/launch/AppLaunchProvider";
import { createStoreContext } from "@/core/state/storeContext";
import { useToday } from "@/core/time/useToday";
import { foundCategory } from "@/intentions/store/foundCategory";
import { getPlanningDaySummary, listPlanningOccurrences } from "./model/occurrences";
import { createPlanningStore, type Planning } from "./planningStore";
import { createPlanningRepository } from "./storage/planningRepository";

export const [PlanningContext, usePlanning, usePlanningSignal] = createStoreContext<Planning>(
  "usePlanning must be used inside PlanningProvider",
);

export function PlanningProvider({ children }: PropsWithChildren) {
  const [store] = useState(() => createPlanningStore(createPlanningRepository(), reportLoadFailure));
  const isLaunched = useAppLaunchFinished();
  useEffect(() => store.start(), [store]);
  useEffect(() => {
    if (isLaunched) void store.planning.get().loadWholePlan();
  }, [isLaunched, store]);
  useEffect(
    () =>
      foundCategory.subscribe(() => {
        const { pathId, categoryId } = foundCategory.get()!;
        // A plan that can't be written now keeps its card without a tag.
        store.planning
          .get()
          .suggestLinkedIntentionCategory(pathId, categoryId)
          .catch(() => undefined);
      }),
    [store],
  );
  return <PlanningContext value={store.planning}>{children}</PlanningContext>;
}

function reportLoadFailure(error: unknown) {
  captureError(error, {
    operation: "planning.storage.initialize",
    safeMessage: "Planning storage could not be opened",
  });
}

export function useTodayPlanningRemaining(): number {
  const today = useToday();
  const data = usePlanning((planning) => (planning.hasToday ? planning.data : null));
  return data ? getPlanningDaySummary(listPlanningOccurrences(data, today, today)).remaining : 0;
}
