import { useEffect, useState } from "react";
import { recordGrowthFocusTotal } from "@/garden/model/growthStore";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";

/** Today's focus with the running session; null until it is read. The running seconds are followed only while `isShown`. */
export function useTodayFocusSeconds(isShown = true): number | null {
  const isReady = useIntentions((intentions) => intentions.isReady);
  const pulse = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const getSnapshot = useIntentions((intentions) => intentions.getAchievementSnapshot);
  const sessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const running = useActiveIntentionSession(
    (session) => (isShown ? session?.actualDurationSeconds : session?.completedFocusSeconds) ?? 0,
  );
  const [finalized, setFinalized] = useState<number | null>(null);

  useEffect(() => {
    if (!isReady) return;
    let isCurrent = true;
    getSnapshot({ includeActiveSession: false }).then(
      ({ finalizedTodayFocusSeconds, totalFocusSeconds }) => {
        if (!isCurrent) return;
        setFinalized(finalizedTodayFocusSeconds);
        recordGrowthFocusTotal(totalFocusSeconds);
      },
      () => undefined,
    );
    return () => void (isCurrent = false);
  }, [getSnapshot, isReady, pulse, sessionId]);

  return finalized === null ? null : finalized + running;
}
