import { useEffect, useState } from "react";
import { useIntentions } from "@/intentions/IntentionsProvider";
import type { IntentionPathActivity } from "@/intentions/records/path";

/** The focus spent on a path: undefined while it is read, null when there is none to show. */
export function usePathActivity(pathId: string | null): IntentionPathActivity | null | undefined {
  const read = useIntentions((intentions) => intentions.getIntentionPathActivity);
  const [activity, setActivity] = useState<IntentionPathActivity | null>();
  useEffect(() => {
    if (!pathId) return;
    let isCurrent = true;
    void read(pathId)
      .catch(() => null)
      .then((found) => isCurrent && setActivity(found?.sessions.length ? found : null));
    return () => void (isCurrent = false);
  }, [pathId, read]);
  return activity;
}
