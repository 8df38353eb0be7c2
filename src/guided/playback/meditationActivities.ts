import { createShared } from "@/core/async/shared";
import { randomId } from "@/core/hash";
import type { Signal } from "@/core/state/signal";
import type { ActivityNotice } from "@/guided/guidedViews";

interface Activity {
  /** The same in every try, so that the sessions' store counts it once. */
  id: string;
  title: string;
  durationSeconds: number;
}

/** Records finished meditations as calm time, and keeps those that could not be recorded for another try. */
export function createMeditationActivities(
  notice: Signal<ActivityNotice>,
  record: (title: string, durationSeconds: number, id: string) => Promise<void>,
) {
  const failed = new Set<Activity>();

  const save = createShared(
    async (activity: Activity) => {
      try {
        await record(activity.title, activity.durationSeconds, activity.id);
        failed.delete(activity);
        if (failed.size === 0) notice.set(null);
      } catch {
        failed.add(activity);
        notice.set({ retrySave, dismissNotice: () => notice.set(null) });
      }
    },
    ({ id }) => id,
  );

  function retrySave() {
    for (const activity of [...failed]) void save(activity);
  }

  return {
    retrySave,
    queueActivity(title: string, durationSeconds: number) {
      const id = `meditation-${Date.now()}-${randomId().slice(-10)}`;
      void save({ id, title, durationSeconds });
    },
  };
}
