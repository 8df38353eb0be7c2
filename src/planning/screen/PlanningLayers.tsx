/*
 * Puts the intention editor, the question of how far a change to a recurring intention reaches,
 * and the feedback bar over the planning tab. The store's signal says which of them is open, and
 * their buttons call the store back, so nothing is kept here. Losing focus hides the dialogs
 * without closing them, while a shown message is dismissed.
 */
import { useIsFocused } from "expo-router";
import { useEffect } from "react";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { GlassDialog } from "@/core/dialogs/GlassDialog";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { usePresence } from "@/core/kit/usePresence";
import { useSignal } from "@/core/state/signal";
import { useHeldBySave } from "@/core/storage/useHeldBySave";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { PlanningIntentionDialog } from "@/planning/editor/PlanningIntentionDialog";
import { usePlanning } from "@/planning/PlanningProvider";
import type { Feedback, ScreenStore } from "./screenStore";

const texts = appStrings.planning;

/** What lies over the tab. Each layer is mounted when it opens, and so lies above the earlier ones. */
export function PlanningLayers({ screen, day }: { screen: ScreenStore; day: LocalDayKey }) {
  const { editing, isEditorOpen, choice, isChoiceOpen, isApplying, feedback } = useSignal(screen.state);
  const isFocused = useIsFocused();
  // Cancelling goes by this flag, while the scope buttons go by `isApplying` itself.
  const isHeld = useHeldBySave(isApplying);
  // The store leaves `editing` and `choice` set after closing, so these two flags decide when the
  // dialogs are unmounted.
  const hasEditor = usePresence(isEditorOpen);
  const hasChoice = usePresence(isChoiceOpen);
  useEffect(() => {
    // Under the editor it would be out of reach, and over it in the way of its buttons.
    const { feedback: shown } = screen.state.get();
    // Read through `get()` and not from the render, so the effect runs when the editor or the
    // focus changes, and a message that arrives later is not dismissed at once.
    if (shown && (!isFocused || isEditorOpen)) screen.dismissFeedback(shown);
  }, [isEditorOpen, isFocused, screen]);

  return (
    <>
      {editing && hasEditor ? (
        <PlanningIntentionDialog
          key={editing.id}
          // A tapped notification may lead away from under it: it then waits unseen, with all that was typed.
          visible={isEditorOpen && isFocused}
          occurrence={editing.occurrence}
          day={day}
          onSave={screen.saveEditor}
          onDelete={screen.requestDelete}
          onDismiss={screen.closeEditor}
        />
      ) : null}
      {choice && hasChoice ? (
        <AppPortal>
          <GlassDialog
            visible={isChoiceOpen && isFocused}
            dismissable={!isHeld}
            onDismiss={screen.cancelScope}
            icon={choice.draft ? "calendar-sync-outline" : "calendar-remove-outline"}
            title={choice.draft ? texts.scope.editTitle : texts.scope.deleteTitle}
            actions={[
              ...choice.scopes.map((scope) => ({
                label: texts.scope[scope],
                tone: "choice" as const,
                disabled: isApplying,
                // `applyScope` turns a failure into feedback instead of rejecting, so its promise
                // can be dropped. A second tap before the buttons are disabled is ignored by the
                // store.
                onPress: () => void screen.applyScope(scope),
              })),
              { label: appStrings.common.cancel, disabled: isHeld, onPress: screen.cancelScope },
            ]}
          />
        </AppPortal>
      ) : null}
      {feedback && isFocused ? <FeedbackBar key={feedback.id} screen={screen} feedback={feedback} /> : null}
    </>
  );
}

function FeedbackBar({ screen, feedback }: { screen: ScreenStore; feedback: Feedback }) {
  // Compared by identity: once the plan holds another data object the button goes, though the
  // message stays. With a null `undoFrom` there is no button from the start.
  const canUndo = usePlanning((planning) => planning.data === feedback.undoFrom);
  // The bar adds the safe area itself.
  const bottom = useTabContentInset() - useSafeAreaInsets().bottom - 12;
  return (
    <AppPortal>
      <AppSnackbar
        visible
        tone={feedback.isFailure ? "error" : "success"}
        action={
          canUndo ? { label: texts.feedback.undo, onPress: () => void screen.undo(feedback) } : undefined
        }
        onDismiss={() => screen.dismissFeedback(feedback)}
        wrapperStyle={{ bottom }}
      >
        {feedback.message}
      </AppSnackbar>
    </AppPortal>
  );
}
