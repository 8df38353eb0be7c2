import { changeFields, createSignal } from "@/core/state/signal";
import type { LocalDayKey } from "@/core/time/days";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { PlanningIntentionInput } from "@/planning/model/plannedIntention";
import type { ReminderPermission } from "@/planning/reminders/planningReminders";
import {
  changeDate,
  findFault,
  type FormFault,
  type IntentionForm,
  isReminderPast,
  openForm,
  toDraft,
} from "./intentionForm";

export type EditorPage = "date" | "recurrence" | "end" | "reminder" | "tag" | "focus" | "activity";
export type EditorError = FormFault | "permission" | "settings" | "save";

export interface EditorState {
  form: IntentionForm;
  /** Null for the main form. */
  page: EditorPage | null;
  error: EditorError | null;
  isSaving: boolean;
  /** The part of saving during which the editor may still be closed. */
  isAskingPermission: boolean;
  /** The last change has put the reminder into the past; one that has come already is no loss. */
  isReminderLost: boolean;
}

const REMINDER_FIELDS = ["date", "kind", "hasReminder", "reminderMinutes"] as const;
const PAGE_OF_FAULT = { title: null, weekdays: "recurrence", "end-date": "end" } as const;

export type EditorStore = ReturnType<typeof createEditorStore>;

/** One opening of the editor. */
export function createEditorStore(
  occurrence: PlanningOccurrence | null,
  day: LocalDayKey,
  requestPermission: () => Promise<ReminderPermission>,
) {
  const opened = openForm(occurrence, day);
  const state = createSignal<EditorState>({
    form: opened,
    page: null,
    error: null,
    isSaving: false,
    isAskingPermission: false,
    isReminderLost: false,
  });
  const patch = (next: Partial<EditorState>) => changeFields(state, next);
  let isClosed = false;

  /** `mends` names the errors that this change answers. */
  function change(fields: Partial<IntentionForm>, ...mends: EditorError[]) {
    const { error } = state.get();
    const form = { ...state.get().form, ...fields };
    const isReminderChanged = REMINDER_FIELDS.some((key) => form[key] !== opened[key]);
    patch({
      form,
      error: error && mends.includes(error) ? null : error,
      isReminderLost: form.hasReminder && isReminderChanged && isReminderPast(form, new Date()),
    });
  }

  async function save(store: (draft: PlanningIntentionInput) => Promise<void>, withoutReminder = false) {
    if (state.get().isSaving) return;
    const fault = findFault(toDraft(state.get().form, occurrence), occurrence);
    if (fault) return patch({ error: fault, page: PAGE_OF_FAULT[fault] });
    if (withoutReminder) change({ hasReminder: false });
    const draft = toDraft(state.get().form, occurrence);
    const needsPermission = draft.reminderMinutes !== null;
    patch({ error: null, isSaving: true, isAskingPermission: needsPermission });
    try {
      const permission = needsPermission ? await requestPermission() : "granted";
      patch({ isAskingPermission: false });
      if (isClosed) return;
      if (permission === "granted") await store(draft);
      else patch({ error: permission === "settings-required" ? "settings" : "permission" });
    } catch {
      patch({ error: "save" });
    } finally {
      patch({ isSaving: false, isAskingPermission: false });
    }
  }

  return {
    state,
    change,
    save,
    /** Of what would be saved: a hidden value, like the time of a reminder that is off, is no change. */
    hasUnsaved: () =>
      JSON.stringify(toDraft(state.get().form, occurrence)) !== JSON.stringify(toDraft(opened, occurrence)),
    showPage: (page: EditorPage | null) => patch({ page }),
    changeDate(date: LocalDayKey | null) {
      const next = changeDate(state.get().form, date);
      if (date) change(next, "end-date");
      else change(next, "weekdays", "end-date", "permission", "settings");
    },
    /** A save that still waits for the permission stores nothing. */
    close: () => void (isClosed = true),
  };
}
