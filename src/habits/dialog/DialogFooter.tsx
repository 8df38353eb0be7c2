/*
 * Picks the buttons at the foot of the habit dialog from the page, the habit and a pending
 * question. A question takes over the whole footer, whatever page lies under it. Otherwise the
 * editor, a day in the history or the details page brings its own actions, and the remaining pages
 * get no bar. The buttons keep no state: they call the flow, and the facts passed in with the next
 * render decide what is shown.
 */
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { isHabitDue } from "@/habits/records/habitSchedule";
import type { DialogQuestion } from "./dialogQuestion";
import type { DialogView } from "./dialogView";
import { HabitConfirmationActions } from "./HabitConfirmation";
import { HabitTodayActions } from "./HabitTodayActions";
import { ObstacleButton } from "./ObstacleButton";

interface Props extends DialogView {
  question: DialogQuestion | null;
  /**
   * Serves as the cancel of a question; the page actions do not use it.
   */
  dismiss: () => void;
}

const texts = appStrings.habits;

export function DialogFooter({ question, dismiss, ...view }: Props) {
  const { colors } = useTheme();
  const { facts, flow, disabled } = view;
  const { page, habit } = facts;
  // The loading look needs both: controls that are disabled and a write with a known origin.
  // Controls disabled for another reason keep their plain look.
  const loading = disabled && facts.writingFrom !== null;
  // A safeLabel does two jobs below: it words the cancel button and, by being there at all, marks
  // the confirmation as destructive.
  if (question) {
    return (
      <View style={[styles.bar, facts.error !== "" && styles.underError]}>
        <HabitConfirmationActions
          label={question.label}
          safeLabel={question.safeLabel}
          destructive={question.safeLabel !== undefined}
          unavailable={question.unavailable}
          disabled={disabled}
          loading={loading}
          onConfirm={flow.confirmAction}
          onCancel={dismiss}
        />
      </View>
    );
  }
  // An archived habit's history gets no actions, which leaves it read-only here. A day that is not
  // due still gets its bar, but with saving switched off.
  const actions =
    page === "edit" ? (
      <EditorActions {...view} loading={loading} />
    ) : page === "history" && habit && !facts.archived ? (
      <DayActions {...view} loading={loading} isDue={isHabitDue(habit, facts.selectedDay)} />
    ) : page === "details" && habit ? (
      <HabitTodayActions
        habit={habit}
        today={facts.today}
        disabled={disabled}
        onSuccess={flow.recordToday}
        onSetback={flow.askSetback}
        onHistory={() => flow.openDay(facts.today)}
        onObstacle={flow.askTodayObstacle}
        onExtend={flow.extendJourney}
      />
    ) : null;
  // With no actions this returns null, so no divider is left standing over an empty bar.
  return (
    actions && (
      <View style={[styles.bar, styles.divided, { borderColor: colors.outlineVariant }]}>{actions}</View>
    )
  );
}

function EditorActions({ facts, flow, disabled, loading }: DialogView & { loading: boolean }) {
  // An open option is a page within the editor. Its button only leads back to the draft; saving
  // and deleting are out of reach until then.
  if (facts.option) {
    return (
      <HabitButton tone="filled" disabled={disabled} onPress={() => flow.chooseOption(null)}>
        {texts.backToHabit}
      </HabitButton>
    );
  }
  // A details target means the habit already exists, so it can be saved again or deleted. Any
  // other target starts a journey and has nothing to delete.
  const isSaved = facts.target.kind === "details";
  return (
    <>
      <HabitButton tone="filled" disabled={disabled} loading={loading} onPress={flow.saveEditor}>
        {isSaved ? texts.save : texts.startJourney}
      </HabitButton>
      {isSaved ? (
        <HabitButton
          compact
          tone="danger"
          disabled={disabled}
          onPress={flow.askDelete}
          style={styles.centred}
        >
          {texts.delete}
        </HabitButton>
      ) : null}
    </>
  );
}

/**
 * Saving needs a due day and a real change, while clearing only needs a stored entry that is not
 * "unrecorded". The obstacle link also needs the status "missed" with nothing unsaved, so the
 * reason is attached to a miss already stored and not to a choice that may still be dropped.
 */
function DayActions({
  facts,
  flow,
  disabled,
  loading,
  isDue,
}: DialogView & { loading: boolean; isDue: boolean }) {
  const { storedAttempt, hasUnsavedChanges } = facts;
  return (
    <>
      <HabitButton
        tone="filled"
        disabled={disabled || !isDue || !hasUnsavedChanges}
        loading={loading}
        onPress={flow.saveDay}
      >
        {texts.save}
      </HabitButton>
      {storedAttempt && storedAttempt.status !== "unrecorded" ? (
        <View style={styles.links}>
          <HabitButton compact tone="quiet" disabled={disabled} onPress={flow.clearDay}>
            {texts.clearEntry}
          </HabitButton>
          {facts.status === "missed" && !hasUnsavedChanges ? (
            <ObstacleButton
              compact
              chosen={storedAttempt.obstacle}
              disabled={disabled}
              onPress={flow.askDayObstacle}
            />
          ) : null}
        </View>
      ) : null}
    </>
  );
}

/**
 * A confirmation bar has no divider and gets top padding only under an error; the page bars bring
 * their own through `divided`.
 */
const styles = StyleSheet.create({
  bar: { gap: space.xxs, paddingBottom: space.sm, paddingHorizontal: space.lg },
  divided: { borderTopWidth: StyleSheet.hairlineWidth, paddingTop: space.sm },
  underError: { paddingTop: space.sm },
  centred: { alignSelf: "center" },
  links: { flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "center" },
});
