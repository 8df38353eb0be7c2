/*
 * Turns the dialog's current page into its body. Facts supply what is shown, and the callbacks of
 * the flow carry each choice back, so nothing is stored here. A page whose habit cannot be found
 * draws nothing instead of failing. The review and obstacle pages share one branch so that the
 * review can survive underneath the question.
 */
import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { HabitEditor } from "@/habits/editor/HabitEditor";
import { HabitJourneyExplanation } from "@/habits/journey/HabitJourneyExplanation";
import { habitDraftErrors } from "@/habits/rules/habitDraft";
import type { DialogView } from "./dialogView";
import { HabitCompletion } from "./HabitCompletion";
import { HabitDetail } from "./HabitDetail";
import { HabitObstaclePrompt } from "./HabitObstaclePrompt";
import { HabitReview } from "./HabitReview";
import { HistoryPage } from "./HistoryPage";
import { ObstacleButton } from "./ObstacleButton";
import { ReminderPage } from "./ReminderPage";

/**
 * The picked props follow the editor's own types, and only the editor receives them.
 */
interface Props
  extends
    DialogView,
    Pick<ComponentProps<typeof HabitEditor>, "viewportHeight" | "onReveal" | "onTimeInteractionChange"> {
  /** Goes back, or closes the dialog, as its own buttons do. */
  dismiss: () => void;
}

export function DialogPages({ viewportHeight, onReveal, onTimeInteractionChange, dismiss, ...view }: Props) {
  const { facts, flow, disabled } = view;
  const { target, habit, today, page } = facts;
  const chosenObstacle = facts.obstacleAttempt?.obstacle;
  switch (page) {
    // Errors are computed only once there is a focusRequest, so a draft just opened is not marked
    // as wrong. `setbackPolicy` is true only for an existing habit whose setback kind is something
    // other than "keep"; a new habit gives false.
    case "edit":
      return (
        <HabitEditor
          draft={facts.draft}
          editing={target.kind === "details"}
          setbackPolicy={habit !== undefined && habit.setback.kind !== "keep"}
          disabled={disabled}
          errors={facts.focusRequest ? habitDraftErrors(facts.draft) : {}}
          focusRequest={facts.focusRequest}
          option={facts.option}
          today={today}
          viewportHeight={viewportHeight}
          onChange={flow.changeDraft}
          onOptionChange={flow.chooseOption}
          onReveal={onReveal}
          onTimeInteractionChange={onTimeInteractionChange}
        />
      );
    // beforeChange goes along with the current habit, so the detail view has both states at hand.
    case "details":
      return habit ? (
        <HabitDetail
          habit={habit}
          beforeChange={facts.beforeChange}
          today={today}
          disabled={disabled}
          onDay={flow.openDay}
          onHistory={flow.openCalendar}
          onExplain={flow.explain}
          onReview={flow.openReview}
          onFocus={flow.focusOnHabit}
        />
      ) : null;
    // Both pages return the same tree, with null holding the prompt's place on the review page.
    // React therefore keeps the one HabitReview mounted when the page changes between them, and
    // its state is still there after the answer. Separate branches with different shapes would
    // mount it anew.
    case "review":
    case "obstacle":
      return (
        <>
          {page === "obstacle" ? (
            <HabitObstaclePrompt
              disabled={disabled}
              current={chosenObstacle}
              isAnswered={facts.isObstacleAnswered}
              onChoose={flow.saveObstacle}
              onClose={dismiss}
            />
          ) : null}
          {/* It waits under the question, with its scope and the miss it was about to confirm. */}
          <View style={page === "obstacle" && styles.hidden}>
            <HabitReview
              habits={facts.data.habits}
              today={today}
              habitId={target.kind === "details" ? target.id : undefined}
              disabled={disabled}
              lastSetback={
                facts.obstacleTarget && (
                  <ObstacleButton
                    chosen={chosenObstacle}
                    disabled={disabled}
                    onPress={flow.askLastObstacle}
                  />
                )
              }
              onRecord={flow.recordReviewed}
              onForget={flow.forgetReviewed}
              onLater={flow.reviewLater}
              onClose={dismiss}
            />
          </View>
        </>
      );
    // Found by completedHabitId and not taken from `habit`, so this page also works when the
    // target does not name the completed habit. If the list no longer holds that id, nothing is
    // drawn.
    case "complete": {
      const completed = facts.data.habits.find(({ id }) => id === facts.completedHabitId);
      return completed ? (
        <HabitCompletion
          habit={completed}
          today={today}
          disabled={disabled}
          onExtend={flow.extendCompleted}
          onFinish={dismiss}
        />
      ) : null;
    }
    case "explain":
      return habit ? <HabitJourneyExplanation habit={habit} today={today} /> : null;
    // History and reminder take the whole view, facts and flow together, and pick what they need
    // themselves.
    case "history":
      return <HistoryPage {...view} />;
    case "reminder":
      return <ReminderPage {...view} />;
    default:
      return null;
  }
}

/**
 * Takes the review out of the layout without unmounting it.
 */
const styles = StyleSheet.create({ hidden: { display: "none" } });
