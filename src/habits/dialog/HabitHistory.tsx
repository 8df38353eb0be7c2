/*
 * Shows one day of a habit journey, either for editing or for reading only, with an optional
 * calendar to pick the day. The chosen day, attempt, status and note all belong to the owner: they
 * arrive as props, and each tap or keystroke goes back through a callback before the screen
 * changes. HabitHistory settles whether the day was due at all, and Day draws its attempts, status
 * and note.
 */
import { StyleSheet, View } from "react-native";
import { TextInput, useTheme } from "react-native-paper";
import { renderImeSafeInput } from "@/core/keyboard/ImeSafeInput";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitChoice } from "@/habits/parts/HabitChoice";
import { habitChoiceColors } from "@/habits/parts/habitChoiceColors";
import { HabitHint, HabitText } from "@/habits/parts/HabitText";
import {
  habitAttempts,
  type HabitJourney,
  type HabitStatus,
  MAX_HABIT_NOTE_LENGTH,
} from "@/habits/records/habit";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { formatHabitDate } from "@/habits/rules/habitWording";
import { growsWithText } from "@/platform/view/viewStyles";
import { HabitCalendar } from "./HabitCalendar";

interface Props {
  habit: HabitJourney;
  today: LocalDayKey;
  selected: LocalDayKey;
  /**
   * A zero-based index into the attempts of the selected day; the label shown to the user counts
   * from 1.
   */
  selectedAttempt: number;
  /** As they are being edited; the owner keeps and saves them. */
  status: HabitStatus;
  note: string;
  disabled: boolean;
  /**
   * Replaces the status buttons and the note field with plain text. Days and attempts can still be
   * chosen, as those taps only change what is shown.
   */
  readOnly?: boolean;
  calendar?: boolean;
  /** What the chosen miss would do to the credit. */
  outcome?: string;
  onSelect: (day: LocalDayKey) => void;
  onSelectAttempt: (index: number) => void;
  onStatus: (status: HabitStatus) => void;
  onNote: (note: string) => void;
}

const texts = appStrings.habits;
/**
 * Names for the attempts in the list, which use the words of the legend for success and miss;
 * STATUS_NAMES below words the day's own answer.
 */
const ATTEMPT_NAMES = {
  success: texts.legendSuccess,
  missed: texts.legendMissed,
  unrecorded: texts.unrecorded,
};
const STATUS_NAMES = { success: texts.successStatus, missed: texts.missed, unrecorded: texts.unrecorded };

/** One day of a journey, under its month when the calendar is on. */
export function HabitHistory({ calendar = true, ...props }: Props) {
  // Calendar is taken out by the signature, so the rest of the props can go to Day unchanged. A
  // day on which the habit was not due gets the off-day text instead of Day, and so offers nothing
  // to edit.
  const { habit, today, selected, disabled, readOnly, onSelect } = props;
  return (
    <View style={styles.page}>
      {readOnly ? (
        <HabitText variant="bodySmall" tone="muted" centred>
          {texts.archivedJourneyHint}
        </HabitText>
      ) : null}
      {calendar ? (
        <>
          <HabitCalendar
            habit={habit}
            today={today}
            selected={selected}
            disabled={disabled}
            onSelect={onSelect}
          />
          <HabitText variant="titleSmall" role="heading">
            {texts.entryDate(formatHabitDate(selected))}
          </HabitText>
        </>
      ) : null}
      {isHabitDue(habit, selected) ? <Day {...props} /> : <HabitText tone="muted">{texts.offDay}</HabitText>}
    </View>
  );
}

/**
 * Mixes two sources: the list of attempts comes from the stored entry, while status and note are
 * the values being edited. A status that was just changed therefore shows in the buttons at once,
 * but in the attempt labels only when the owner passes a habit that contains it.
 */
function Day({
  habit,
  selected,
  selectedAttempt,
  status,
  note,
  disabled,
  readOnly,
  outcome,
  onSelectAttempt,
  onStatus,
  onNote,
}: Props) {
  const theme = useTheme();
  const entry = habitEntryOn(habit, selected);
  // A day without an entry counts as having no attempts. The list is drawn from two attempts on,
  // since with a single one there is nothing to choose between.
  const attempts = entry ? habitAttempts(entry) : [];
  // Follows the edited status, so the label changes as soon as the user switches to a miss; it
  // also serves as the accessibility label of the field.
  const noteLabel = status === "missed" ? texts.setbackNote : texts.note;
  // Only success and missed are offered as answers. While the status is unrecorded, neither button
  // is selected, and a day cannot be set back to unrecorded from here. The outcome text belongs to
  // the editable form and is left out when reading only. The note is cut off by the input at
  // MAX_HABIT_NOTE_LENGTH.
  return (
    <>
      {attempts.length > 1 ? (
        <View style={styles.group}>
          {readOnly ? null : <HabitHint>{texts.attemptsHint}</HabitHint>}
          <View style={styles.choices}>
            {attempts.map((attempt, index) => (
              <HabitChoice
                key={index}
                label={texts.attempt(index + 1, ATTEMPT_NAMES[attempt.status])}
                selected={index === selectedAttempt}
                disabled={disabled}
                onPress={() => onSelectAttempt(index)}
              />
            ))}
          </View>
        </View>
      ) : null}
      {readOnly ? (
        <View style={styles.group}>
          <HabitText variant="bodyLarge">{STATUS_NAMES[status]}</HabitText>
          {note ? <HabitText tone="muted">{note}</HabitText> : null}
        </View>
      ) : (
        <>
          <View style={styles.choices}>
            {(["success", "missed"] as const).map((choice) => (
              <HabitChoice
                key={choice}
                equalWidth
                tone={choice}
                label={STATUS_NAMES[choice]}
                selected={choice === status}
                disabled={disabled}
                onPress={() => onStatus(choice)}
              />
            ))}
          </View>
          {outcome ? (
            <HabitText aria-live="polite" style={{ color: habitChoiceColors(theme, "missed").foreground }}>
              {outcome}
            </HabitText>
          ) : null}
          <View style={styles.group}>
            <HabitText variant="labelLarge" tone="muted">
              {noteLabel}
            </HabitText>
            <TextInput
              multiline
              mode="outlined"
              accessibilityLabel={noteLabel}
              value={note}
              maxLength={MAX_HABIT_NOTE_LENGTH}
              disabled={disabled}
              render={renderImeSafeInput}
              onChangeText={onNote}
              outlineStyle={styles.outline}
              contentStyle={styles.noteText}
              style={styles.note}
            />
          </View>
        </>
      )}
    </>
  );
}

/**
 * Text and rows run from right to left: the choices use row-reverse and the note sets both its
 * alignment and its writing direction.
 */
const styles = StyleSheet.create({
  page: { gap: space.sm },
  group: { gap: space.xs },
  choices: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  outline: { borderRadius: radius.control },
  note: { backgroundColor: "transparent", minHeight: 80, textAlign: "right" },
  noteText: {
    ...growsWithText,
    lineHeight: 24,
    paddingBottom: space.sm,
    paddingTop: space.sm,
    writingDirection: "rtl",
  },
});
