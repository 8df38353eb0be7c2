import type { RefObject } from "react";
import type { FocusCompanionHandle } from "@/companion/focus/useFocusCompanion";
import type { AppPreferences } from "@/core/preferences/appPreferences";
import type { Intentions } from "@/intentions/store/intentions";
import type { PlanningForFocus } from "@/planning/planningForFocus";
import type { ThoughtVaultActions } from "@/readiness/vault/thoughtVaultStore";
import type { useTimerAlertRepair } from "@/timer/alerts/useTimerAlertRepair";
import type { VererazuTimer } from "@/timer/engine/vererazuTimer";
import type { VererazuFocusDisplay } from "@/timer/session/focusDisplay";
import type { useFocusPlanningSync } from "@/timer/session/useFocusPlanningSync";
import type { useIntentionCompletion } from "@/timer/session/useIntentionCompletion";

/** What the home screen's stores use of the app. */
export interface HomeApp {
  /** The home screen is in front. */
  isFocused: boolean;
  timer: VererazuTimer;
  intentions: Intentions;
  preferences: Pick<
    AppPreferences,
    | "configureTimerAlerts"
    | "prepareTimerNotificationsForStart"
    | "recordCompletedFocusRoundForReminder"
    | "timerAlertMode"
    | "timerAlertsConfigured"
  >;
  alertRepair: ReturnType<typeof useTimerAlertRepair>;
  completion: Pick<ReturnType<typeof useIntentionCompletion>, "complete" | "isBusy">;
  planning: PlanningForFocus;
  planningSync: Pick<ReturnType<typeof useFocusPlanningSync>, "synchronize" | "reopenLinkedIntention">;
  thoughts: Pick<ThoughtVaultActions, "getSuggestions" | "dismissSuggestions" | "dismissReview">;
  focusDisplay: Pick<VererazuFocusDisplay, "isFocusSessionMinimized" | "minimizeFocusSession">;
  noteProtectedFocusRoundCompleted(): void;
  companion: RefObject<FocusCompanionHandle | null>;
}

/** Always the latest, so that a step that was put off never works with what was true before it. */
export interface LatestHomeApp {
  get(): HomeApp;
}

/** Filled by every drawing of the home screen. */
export function createLatestHomeApp() {
  let latest: HomeApp | null = null;
  return {
    get(): HomeApp {
      if (!latest) throw new Error("The home screen's stores were used before its first drawing.");
      return latest;
    },
    set(app: HomeApp): void {
      latest = app;
    },
  };
}
