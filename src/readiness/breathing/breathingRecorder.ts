interface Activity {
  id: string;
  title: string;
  durationSeconds: number;
}

export function createBreathingActivityId(): string {
  return `breathing-session-${Date.now()}-${Math.random().toString(36).slice(2, 9)}`;
}

/** Keeps what could not be saved, under its id, so that a retry never counts an exercise twice. */
export function createBreathingRecorder(
  save: (title: string, durationSeconds: number, id: string) => Promise<void>,
) {
  const unsaved = new Set<Activity>();

  async function attempt(activity: Activity): Promise<boolean> {
    try {
      await save(activity.title, activity.durationSeconds, activity.id);
      unsaved.delete(activity);
      return true;
    } catch {
      unsaved.add(activity);
      return false;
    }
  }

  return {
    record: (title: string, durationSeconds: number) =>
      attempt({ id: createBreathingActivityId(), title, durationSeconds }),
    /** Answers whether everything is saved now. */
    async retry(): Promise<boolean> {
      for (const activity of [...unsaved]) await attempt(activity);
      return unsaved.size === 0;
    },
  };
}
