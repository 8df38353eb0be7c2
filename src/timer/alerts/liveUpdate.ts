import { createLatest } from "@/core/async/latest";
import { createQueue } from "@/core/async/queue";
import { androidApiLevel } from "@/platform/androidApiLevel";
import { createLiveUpdateOptions } from "./liveStatus";
import type { TimerNotificationContext } from "./notificationTypes";
import { timerModule } from "./timerModule";

/** From here on Android keeps a running activity in sight. */
const API_LEVEL_WITH_LIVE_UPDATES = 36;

/** Android's live update of the timer. Of the calls that wait for their turn only the newest is carried out. */
export function createLiveUpdate() {
  const enqueue = createQueue();
  const begin = createLatest();

  function runIfNewest<T>(call: () => Promise<T> | undefined): Promise<T | null> {
    const isNewest = begin();
    return enqueue(async () => (isNewest() ? ((await call()) ?? null) : null));
  }

  async function stop(): Promise<void> {
    const module = timerModule();
    if (!module) return;
    try {
      await runIfNewest(() => module.stopAsync?.());
    } catch {
      // The next call tries again.
    }
  }

  return {
    stop,
    /** True when it is showing. One that was switched off is taken away. */
    async show(endsAt: number | null, context: TimerNotificationContext): Promise<boolean> {
      const module = timerModule();
      if (!module) return false;
      if (!context.liveStatusEnabled) {
        await stop();
        return false;
      }
      if ((androidApiLevel() ?? 0) < API_LEVEL_WITH_LIVE_UPDATES) return false;
      try {
        const answer = await runIfNewest(() =>
          module.startOrUpdateAsync?.(createLiveUpdateOptions(endsAt, context)),
        );
        return answer?.posted ?? false;
      } catch {
        return false;
      }
    },
  };
}
