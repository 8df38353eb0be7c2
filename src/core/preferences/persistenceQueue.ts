import type { ExperiencePreferences } from "./experiencePreferences";
import type { FocusReminderPreferences } from "./focusReminder";
import {
  saveCustomVererazuSettings,
  saveExperiencePreferences,
  saveFocusReminderPreferences,
  saveThemeMode,
  saveVererazuSettings,
} from "./preferencesStorage";
import type { AppThemeMode } from "./themeMode";
import type { VererazuSettings } from "./timerSettings";

/** Whole records by name, never patches: the newest of a name is the one to write. */
export interface PreferencesPart {
  vererazuSettings?: VererazuSettings;
  customVererazuSettings?: VererazuSettings | null;
  experiencePreferences?: ExperiencePreferences;
  focusReminderPreferences?: FocusReminderPreferences;
  themeMode?: AppThemeMode;
}

export type PersistenceStatus = "saving" | "saved" | "error";

interface PreferencesPersistenceQueue {
  /** Settles when the writes that cover the part end. A failure shows only in the status. */
  enqueue(part: PreferencesPart): Promise<void>;
  /** Writes what is pending after a failure, or joins the writes under way. */
  retry(): Promise<void>;
  getStatus(): PersistenceStatus;
}

interface Options {
  onStatusChange(status: PersistenceStatus): void;
  persist(part: PreferencesPart): Promise<void>;
}

/** Gathers changes while a write is under way and writes them together; what fails stays pending. */
export function createPreferencesPersistenceQueue({
  onStatusChange,
  persist,
}: Options): PreferencesPersistenceQueue {
  let pending: PreferencesPart = {};
  let writing: Promise<void> | null = null;
  let status: PersistenceStatus = "saved";

  function setStatus(next: PersistenceStatus) {
    if (next === status) return;
    status = next;
    onStatusChange(next);
  }

  async function write() {
    while (hasPendingWrites(pending)) {
      const batch = pending;
      pending = {};
      try {
        await persist(batch);
      } catch {
        pending = { ...batch, ...pending };
        writing = null;
        setStatus("error");
        return;
      }
    }
    writing = null;
    setStatus("saved");
  }

  function retry(): Promise<void> {
    if (writing) return writing;
    if (!hasPendingWrites(pending)) {
      setStatus("saved");
      return Promise.resolve();
    }
    const started = write();
    writing = started;
    setStatus("saving");
    return started;
  }

  return {
    enqueue(part) {
      pending = { ...pending, ...part };
      return retry();
    },
    retry,
    getStatus: () => status,
  };
}

export function hasPendingWrites(part: PreferencesPart): boolean {
  return Object.keys(part).length > 0;
}

/** One after another, so that a failure leaves the later records for the next attempt. */
export async function persistPreferences(part: PreferencesPart): Promise<void> {
  if (part.vererazuSettings) await saveVererazuSettings(part.vererazuSettings);
  if (part.customVererazuSettings !== undefined) {
    await saveCustomVererazuSettings(part.customVererazuSettings);
  }
  if (part.experiencePreferences) await saveExperiencePreferences(part.experiencePreferences);
  if (part.focusReminderPreferences) await saveFocusReminderPreferences(part.focusReminderPreferences);
  if (part.themeMode) await saveThemeMode(part.themeMode);
}
