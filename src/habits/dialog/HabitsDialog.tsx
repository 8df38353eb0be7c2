/*
 * Puts the habits dialog together: header, scrolling pages, error line and footer, all fed by one
 * flow object. The flow owns the dialog's state and its actions, while dialogFacts derives from
 * that state and the habits data what the parts need to know. A question takes over the header and
 * the footer and hides the page beneath it without unmounting it. Effects tell the host about
 * unsaved changes and close the dialog when its habit is gone.
 */
import { useEffect, useRef, useState } from "react";
import { Keyboard, StyleSheet, View } from "react-native";
import { GestureDetector } from "react-native-gesture-handler";
import { useTheme } from "react-native-paper";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { returnToTab } from "@/core/kit/pageNavigation";
import { radius, space } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { useHeldBySave } from "@/core/storage/useHeldBySave";
import { appStrings } from "@/core/texts/appStrings";
import { useHabitsSignal } from "@/habits/HabitsProvider";
import { HabitGridRegion } from "@/habits/journey/HabitGridRegion";
import { HabitScrollView } from "@/habits/journey/HabitScrollView";
import { HabitText } from "@/habits/parts/HabitText";
import { StepGuard } from "@/habits/parts/StepGuard";
import { useNoticeablyBusy } from "@/habits/parts/useNoticeablyBusy";
import type { Habit } from "@/habits/records/habit";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { usePlanning } from "@/planning/PlanningProvider";
import { dialogFacts } from "./dialogFacts";
import { createDialogFlow } from "./dialogFlow";
import { DialogFooter } from "./DialogFooter";
import { DialogHeader, QuestionHeader } from "./DialogHeader";
import { DialogPages } from "./DialogPages";
import { dialogQuestion } from "./dialogQuestion";
import type { HabitsDialogTarget } from "./dialogState";
import { HabitConfirmationContent } from "./HabitConfirmation";
import { useDialogScroll } from "./useDialogScroll";

interface Props {
  /** Both are taken once: another target is another dialog. */
  target: HabitsDialogTarget;
  onDismiss: () => void;
  onTodayMissed: (habit: Habit) => void;
  onLateFailure: (message: string) => void;
  /** Told whether the dialog holds something that is not saved yet. */
  onWritingChange: (isWriting: boolean) => void;
  /** False while another page is in front: the dialog then waits unseen, with all that was typed. */
  visible: boolean;
}

export function HabitsDialog({ target, onWritingChange, visible, ...host }: Props) {
  const { onDismiss, onLateFailure } = host;
  const { colors } = useTheme();
  // This is the signal itself, not its value: the flow is handed the signal, and the component
  // subscribes to it through useSignal further down.
  const habits = useHabitsSignal();
  const prepareNamedFocus = usePlanning((planning) => planning.prepareNamedFocus);
  // Created once per mounted dialog. The flow keeps the callbacks of the first render, and a new
  // target prop does not reach it; showing another target takes a new mount.
  const [flow] = useState(() =>
    createDialogFlow(target, habits, {
      ...host,
      prepareNamedFocus,
      showTimer: () => returnToTab("/"),
    }),
  );
  const { data, today, busy } = useSignal(habits);
  const state = useSignal(flow.state);
  // While writingFrom is set, the facts come from that data instead of the live data, so the page
  // does not shift under the user before the write has ended.
  const facts = dialogFacts(target, state, state.writingFrom ?? data, today);
  // True for a write of this dialog and also while the habits signal reports itself busy.
  const isWriting = busy || state.writingFrom !== null;
  const disabled = useNoticeablyBusy(isWriting);
  const isHeld = useHeldBySave(isWriting);
  // A write that useHeldBySave does not report as held. The dialog then accepts touches again
  // although its controls are disabled, and a request to close skips flow.goBack, so the user is
  // not locked in by a long save.
  const isSlow = isWriting && !isHeld;
  const view = { facts, flow, disabled };
  const question = dialogQuestion(facts);
  const { page, option, error } = state;
  // A key made of page, question and visibility. It tells the scroll hook and the StepGuard that
  // something else is now on screen, so whatever should count as a new view must be part of it or
  // be added to the step at the end.
  const shown = `${page} ${facts.question} ${visible}`;
  const [scrollView, viewportHeight, scroll] = useDialogScroll(shown, option);
  // The edit page holds its height and lets the scroll area grow to fill it; a question on top
  // gives that up and shrinks to its content.
  const keepsHeight = page === "edit" && !question;
  // Recording today and extending the journey each put other buttons into the footer.
  const standing = facts.habit && `${facts.habit.target} ${habitEntryOn(facts.habit, today)?.status}`;

  // What attend returns serves as the effect's clean-up. It is passed on its own, so it must work
  // without being called on the flow object.
  useEffect(flow.attend, [flow]);
  // Holds whether there were unsaved changes, despite its name, as of the last time the habit
  // still existed.
  const wasWriting = useRef(false);
  // The ref is updated only while the habit exists, because the facts of a vanished habit no
  // longer tell whether work was lost. The dialog closes first, and the late message follows only
  // if something was unsaved. The callbacks are dependencies, so the host should keep them stable.
  useEffect(() => {
    if (facts.isGone) {
      onDismiss();
      if (wasWriting.current) onLateFailure(appStrings.habits.deletedMeanwhile);
    } else wasWriting.current = facts.hasUnsavedChanges;
  }, [facts.isGone, facts.hasUnsavedChanges, onDismiss, onLateFailure]);
  // The clean-up reports false, so the owner is not left believing in unsaved changes after the
  // dialog unmounts.
  useEffect(() => {
    onWritingChange(facts.hasUnsavedChanges);
    return () => onWritingChange(false);
  }, [facts.hasUnsavedChanges, onWritingChange]);

  // A question has no text field, so a keyboard left open by the page would only cover its
  // buttons.
  useEffect(() => {
    if (facts.question) Keyboard.dismiss();
  }, [facts.question]);

  // The footer and the error line stand outside the scroll view and stay in sight. StepGuard gets
  // a longer key than the scrolling does: option, stored obstacle, selected day, target and
  // today's status also count as a step there, since each can change the buttons without changing
  // the page.
  return (
    <>
      <SwipeDismissableDialog
        visible={visible}
        opaque={target.kind === "details" || target.kind === "create"}
        maintainHeight={keepsHeight}
        interactionEnabled={!disabled || isSlow}
        canStartContentDrag={scroll.canDragDialog}
        onDismiss={onDismiss}
        onDismissRequest={isSlow ? leaveAtOnce : flow.goBack}
        style={styles.dialog}
      >
        {({ androidScrollGesture, contentPanHandlers, dismiss }) => (
          <>
            <View {...contentPanHandlers}>
              {question ? (
                <QuestionHeader {...question} />
              ) : (
                <DialogHeader {...view} canLeave={!disabled || isSlow} dismiss={dismiss} />
              )}
            </View>
            <GestureDetector gesture={androidScrollGesture}>
              <HabitScrollView
                ref={scrollView}
                nestedScrollEnabled
                trackViewport={page === "details" || page === "complete"}
                onLayout={scroll.onLayout}
                onScroll={scroll.onScroll}
                style={{ flexGrow: keepsHeight ? 1 : 0 }}
              >
                <HabitGridRegion style={[styles.content, question && styles.asking]}>
                  {question ? (
                    <HabitConfirmationContent description={question.description} detail={question.detail} />
                  ) : null}
                  {/* A page that the user may yet return to keeps its month and its unfolded options. */}
                  <View style={question && styles.hidden}>
                    <DialogPages
                      {...view}
                      dismiss={dismiss}
                      viewportHeight={viewportHeight}
                      onReveal={scroll.onReveal}
                      onTimeInteractionChange={scroll.onWheelTouch}
                    />
                  </View>
                </HabitGridRegion>
              </HabitScrollView>
            </GestureDetector>
            {/* Outside the scrolling, where the end of a long page would hide it. */}
            {error ? (
              <HabitText
                tone="error"
                centred
                role="alert"
                aria-live="assertive"
                style={[styles.error, { backgroundColor: `${colors.error}14` }]}
              >
                {error}
              </HabitText>
            ) : null}
            <DialogFooter {...view} question={question} dismiss={dismiss} />
          </>
        )}
      </SwipeDismissableDialog>
      <StepGuard step={`${shown} ${option} ${state.isObstacleAnswered} ${state.selectedDay} ${standing}`} />
    </>
  );
}

/**
 * Stands in for flow.goBack during a slow write: it lets the dismissal proceed without asking the
 * flow.
 */
function leaveAtOnce(proceed: () => void) {
  proceed();
}

const styles = StyleSheet.create({
  dialog: { borderRadius: radius.row, maxWidth: 480, width: "100%" },
  content: { paddingHorizontal: space.lg, paddingVertical: space.md },
  asking: { paddingBottom: space.lg, paddingTop: space.xs },
  hidden: { display: "none" },
  error: { paddingHorizontal: space.lg, paddingVertical: space.xs },
});
