import { useEffect, useState } from "react";
import { toLocalDayKey } from "@/core/time/days";
import { useToday } from "@/core/time/useToday";
import { recordGrowthFocusTotal } from "@/garden/model/growthStore";
import { useActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";

/** Today's focus with the running session; null until it is read. The running seconds are followed only while `isShown`. */
export function useTodayFocusSeconds(isShown = true): number | null {
  const isReady = useIntentions((intentions) => intentions.isReady);
  const pulse = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const getSnapshot = useIntentions((intentions) => intentions.getAchievementSnapshot);
  const sessionId = useActiveIntentionSession((session) => session?.id ?? null);
  const today = useToday();
  const running = useActiveIntentionSession((session) => {
    // As in the statistics, a session belongs to the day on which it began.
    if (!session || toLocalDayKey(session.startedAt) !== today) return 0;
    return isShown ? session.actualDurationSeconds : session.completedFocusSeconds;
  });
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
  }, [getSnapshot, isReady, pulse, sessionId, today]);

  return finalized === null ? null : finalized + running;
}
