import { AbsentProvider, AbsentScreen } from "@/core/kit/absent";
import { appStrings } from "@/core/texts/appStrings";
import { isLocalDayKey, type LocalDayKey } from "@/core/time/days";
import type { ShownNotification } from "@/platform/notifications";
import type { FocusPlanning } from "@/timer/session/focusPlanningSync";
import type { PlanningFocusRequest } from "@/timer/session/focusStartRequest";

// Planning is not built yet: this module gives the shell and the home screen what they ask of it.

export const PlanningProvider = AbsentProvider;

export function createPlanningRecurrence() {
  return { kind: "none" as const, weekdays: [], monthDay: null, endsOn: null, endsAfterOccurrences: null };
}

export interface PlanningIntentionInput {
  title: string;
  notes: string;
  scheduledDate: LocalDayKey | null;
  recurrence: ReturnType<typeof createPlanningRecurrence>;
  /** Minute of the day. */
  reminderMinutes: number | null;
  categoryId: string | null;
  focusPlan: null;
}

interface Planning {
  isReady: boolean;
  hasStorageError: boolean;
  /** Null while there is no planning; what needs it then doesn't show. */
  createIntention: ((input: PlanningIntentionInput, importKey?: string) => Promise<unknown>) | null;
  requestReminderPermission: () => Promise<"granted" | "denied" | "settings-required">;
}

const planning: Planning = {
  isReady: true,
  hasStorageError: false,
  createIntention: null,
  requestReminderPermission: async () => "denied",
};

export function usePlanning(): Planning {
  return planning;
}

export function useTodayPlanningRemaining(): number {
  return 0;
}

export function getPlanningReminderNavigation({ content }: ShownNotification): LocalDayKey | null {
  const { scope, day } = content.data;
  return scope === "planning-intention-reminder" && isLocalDayKey(day) ? day : null;
}

export function getPlanningReminderTarget(
  notification: ShownNotification,
): { day: LocalDayKey; intentionId: string } | null {
  const day = getPlanningReminderNavigation(notification);
  const { intentionId } = notification.content.data;
  return day !== null && typeof intentionId === "string" ? { day, intentionId } : null;
}

export function PlanningScreen() {
  return <AbsentScreen title={appStrings.navigation.planning} isTab />;
}

/** What a focus session asks of the day's plan. */
export interface PlanningForFocus extends FocusPlanning {
  /** The occurrence planned for the day under this text. */
  findOccurrence(
    text: string,
    day: LocalDayKey,
  ): (PlanningFocusRequest & { categoryId: string | null }) | null;
  completeLinkedIntention(pathId: string): Promise<unknown>;
  reopenLinkedIntention(pathId: string): Promise<unknown>;
}

/** Null while there is no plan. */
export function usePlanningForFocus(): PlanningForFocus | null {
  return null;
}
