import { useEffect } from "react";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { finishPendingTicks } from "./pendingTicks";
import { usePlanning } from "./PlanningProvider";

/** Once both databases are open. What fails stays noted for the next start. */
export function usePendingTicks(): void {
  const getLatestData = usePlanning((planning) => (planning.isReady ? planning.getLatestData : null));
  const updateIntentionPathStatus = useIntentions((paths) =>
    paths.isReady ? paths.updateIntentionPathStatus : null,
  );
  useEffect(() => {
    if (!getLatestData || !updateIntentionPathStatus) return;
    finishPendingTicks({ getLatestData }, { updateIntentionPathStatus }).catch(() => undefined);
  }, [getLatestData, updateIntentionPathStatus]);
}
