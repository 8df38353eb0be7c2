/*
 * Reduces what goes on around home to one boolean: timer, open questions, summaries, editing,
 * panels and failed saves. A single blocking state is enough to make it false. useHomeVoice feeds
 * the result to chooseHomeVoice, where voices marked "rest" wait for it while those marked "front"
 * do not.
 */
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { isReadinessSheetOpen } from "@/home/readiness/isReadinessSheetOpen";
import { useHome } from "@/home/session/useHome";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { useThoughtVault } from "@/readiness/vault/ThoughtVaultProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { pendingFocusStart } from "@/timer/session/focusStartRequest";

/** Nothing runs, nothing is asked and nothing waits: the moment for an offer. */
export function useIsAtRest(): boolean {
  const { timer, starting, control, summaries, missedEnd, draft, isFocused, quiet } = useHome();
  const isStarting = useSignal(starting.state, ({ question, isBusy, isStartDue, fallback, hasFailed }) =>
    Boolean(question || isBusy || isStartDue || fallback || hasFailed),
  );
  const isInSession = useSignal(
    control.state,
    ({ isStopAsked, isExtensionAsked, skip, extension, openBreak }) =>
      Boolean(isStopAsked || isExtensionAsked || skip || extension || openBreak),
  );
  // A closed summary still counts, as long as the store holds it, so an offer can't follow
  // directly on the user's answer. Of the values of `ending`, just "ending" blocks.
  const isSummedUp = useSignal(summaries.state, ({ summary, closed, unseen, ending }) =>
    Boolean(summary || closed || unseen || ending === "ending"),
  );
  // Compared with null rather than by truthiness, so that a missed end of 0 minutes would block as
  // well.
  const hasMissedEnd = useSignal(missedEnd.state, (state) => state.minutes !== null);
  const isEditing = useSignal(draft.state, (state) => state.isFieldFocused);
  const isPanelVisible = useAmbientAudio((audio) => audio.isPanelVisible);
  const hasSaveError = useAppPreferences((preferences) => preferences.hasPreferencesPersistenceError);
  const hasStorageError = useIntentions((intentions) => intentions.hasStorageError);
  const isReviewRequested = useThoughtVault((vault) => vault.isReviewRequested);
  const isChoosingExercise = useSignal(isReadinessSheetOpen);
  const isStartRequested = useSignal(pendingFocusStart);
  // The hooks all ran above, because a hook inside this chain would be skipped whenever an earlier
  // condition is false.
  return (
    timer.isReady &&
    !timer.isCycleInProgress &&
    isFocused &&
    !quiet.isOn &&
    !isEditing &&
    !isStarting &&
    !isStartRequested &&
    !hasMissedEnd &&
    !isPanelVisible &&
    !isReviewRequested &&
    !isChoosingExercise &&
    !isInSession &&
    !isSummedUp &&
    !hasSaveError &&
    !hasStorageError
  );
}
