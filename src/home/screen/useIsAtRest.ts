import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { isReadinessSheetOpen } from "@/home/readiness/isReadinessSheetOpen";
import { useHome } from "@/home/session/useHome";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";

/** Nothing runs, nothing is asked and nothing waits: the moment for an offer. */
export function useIsAtRest(): boolean {
  const { timer, starting, control, summaries, missedEnd, draft, isFocused, quiet } = useHome();
  const start = useSignal(starting.state);
  const session = useSignal(control.state);
  const cycle = useSignal(summaries.state);
  const hasMissedEnd = useSignal(missedEnd.state, (state) => state.minutes !== null);
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const isPanelVisible = useAmbientAudio((audio) => audio.isPanelVisible);
  const hasSaveError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const isReviewRequested = useThoughtVault((vault) => vault.isReviewRequested);
  const isChoosingExercise = useSignal(isReadinessSheetOpen);
  const isAsked =
    start.question || start.isBusy || start.fallback || start.hasFailed || hasMissedEnd || isPanelVisible;
  const isInSession =
    session.isStopAsked || session.isExtensionAsked || session.skip || session.extension || session.openBreak;
  const isSummedUp = cycle.summary || cycle.closed || cycle.unseen || cycle.ending === "ending";
  return (
    timer.isReady &&
    !timer.isCycleInProgress &&
    isFocused &&
    !quiet.isOn &&
    !isEditing &&
    !isAsked &&
    !isReviewRequested &&
    !isChoosingExercise &&
    !isInSession &&
    !isSummedUp &&
    !hasSaveError &&
    !hasStorageError
  );
}
