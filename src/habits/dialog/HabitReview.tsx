/*
 * Walks the user through past days that still lack an answer and reports each one as success, miss
 * or forgotten. The day on show is not stored: every render asks a fresh review index for the next
 * one, so an answer moves the review on by changing the habits prop. Local state covers just the
 * scope, a miss waiting for confirmation and the guard against double taps. When no day is left in
 * the scope, a closing view takes over.
 */
import { type ReactNode, useState } from "react";
import { StyleSheet, View } from "react-native";
import { TouchableRipple, useTheme } from "react-native-paper";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { EditorChoiceGroup } from "@/core/kit/EditorOptionRow";
import { space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import type { Habit, HabitResult } from "@/habits/records/habit";
import { shiftHabitDay } from "@/habits/records/habitDays";
import { tryRecordHabitDay } from "@/habits/rules/habitEdits";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { habitProgress } from "@/habits/rules/habitProgress";
import { createHabitReviewIndex, habitReviewKey, type HabitReviewScope } from "@/habits/rules/habitReview";
import { formatHabitDate, habitWeekdayName } from "@/habits/rules/habitWording";
import { HabitConfirmationActions, HabitConfirmationIcon } from "./HabitConfirmation";

interface Props {
  habits: readonly Habit[];
  today: LocalDayKey;
  /** Only this habit's days. */
  habitId?: string;
  disabled: boolean;
  /** The owner's button for the obstacle of the last miss. */
  lastSetback?: ReactNode;
  /**
   * The note goes along with the answer because a day can carry a note without being answered yet;
   * onForget receives it for the same reason.
   */
  onRecord: (habitId: string, day: LocalDayKey, status: HabitResult, note: string) => void;
  onForget: (habitId: string, day: LocalDayKey, note: string) => void;
  onLater: () => void;
  onClose: () => void;
}

const texts = appStrings.habits;

/** Past days without an answer, one at a time, the newest first. */
export function HabitReview({
  habits,
  today,
  habitId,
  disabled,
  lastSetback,
  onRecord,
  onForget,
  onLater,
  onClose,
}: Props) {
  // Chooses between the current days and the older ones. Changing it builds another index and so
  // brings up another day.
  const [scope, setScope] = useState<HabitReviewScope>("current");
  /** The review key of the day whose miss waits to be confirmed. */
  const [pendingMiss, setPendingMiss] = useState<string | null>(null);
  // The next day is there before the second half of a double tap, which would answer it unseen.
  const [isSecondHalf] = useState(createDoubleTapCheck);
  // Wraps a handler so that the check runs at the moment of the press. The buttons here share one
  // check, which matters because a second tap may land on a different button once the page has
  // changed.
  const once = (action: () => void) => () => (isSecondHalf() ? undefined : action());

  const { item, remaining } = createHabitReviewIndex(habits, today, habitId, scope).next();
  // Taken on the first render and then kept, so that the strip above the question does not vanish
  // on the last day. A review opened with 3 days left keeps the strip at 1, when the counter
  // itself is no longer shown.
  const [hadSeveral] = useState(remaining > 1);
  // Without an item the id is undefined and no habit is found, which leads to the closing view
  // below.
  const habit = habits.find(({ id }) => id === item?.habitId);
  const isOlder = scope === "older";
  // In the older scope the switch is always there, as it is the way back. In the current scope it
  // appears only if the older index counts at least one day.
  const scopeSwitch =
    isOlder || createHabitReviewIndex(habits, today, habitId, "older").count > 0 ? (
      <HabitButton
        compact
        tone="quiet"
        disabled={disabled}
        onPress={once(() => setScope(isOlder ? "current" : "older"))}
      >
        {isOlder ? texts.reviewCurrent : texts.reviewOlder}
      </HabitButton>
    ) : null;

  // Also reached when only this scope is empty, which is why the switch stays available next to
  // the close button.
  if (!item || !habit) {
    return (
      <View style={styles.page}>
        <HabitConfirmationIcon icon="check" />
        <HabitText variant="titleMedium" centred aria-live="polite">
          {texts.reviewDone}
        </HabitText>
        {lastSetback}
        {scopeSwitch}
        <HabitButton tone="filled" disabled={disabled} onPress={once(onClose)}>
          {texts.close}
        </HabitButton>
      </View>
    );
  }

  const { day } = item;
  // A note already on the day is handed back with the answer; a day without an entry gives an
  // empty text.
  const note = habitEntryOn(habit, day)?.note ?? "";
  const date = day === shiftHabitDay(today, -1) ? texts.yesterday : formatHabitDate(day);
  // Used both for a miss that is recorded directly and for one confirmed after its price was
  // shown, so the two ways send the same values.
  const recordMiss = () => onRecord(habit.id, day, "missed", note);
  // A miss that costs credit shows its price first.
  const answerMiss = habit.setback.kind === "keep" ? recordMiss : () => setPendingMiss(habitReviewKey(item));
  // Works out the habit as it would be after the miss, to show its balance; the recording itself
  // is left to onRecord. Comparing the keys ties the confirmation to its day: if another day comes
  // up meanwhile, the old key no longer matches and the normal answers return. They also return if
  // the rule gives no habit back.
  const afterMiss =
    pendingMiss === habitReviewKey(item) ? tryRecordHabitDay(habit, day, "missed", today) : undefined;
  // The heading is one live region, so a screen reader announces the habit and date when the next
  // day replaces the last. Below it stands either the confirmation or the three answers with the
  // later button, never both.
  return (
    <View style={styles.page}>
      {hadSeveral || remaining > 1 || lastSetback ? (
        <View style={styles.above}>
          {remaining > 1 ? (
            <HabitText variant="bodySmall" tone="muted">
              {texts.reviewRemaining(remaining)}
            </HabitText>
          ) : null}
          {lastSetback}
        </View>
      ) : null}
      <View accessible aria-live="polite" style={styles.heading}>
        <HabitText variant="labelLarge" tone="muted" centred>
          {habit.title}
        </HabitText>
        <HabitText variant="titleMedium" centred>
          {texts.entryDate(texts.reviewDay(date, habitWeekdayName(day)))}
        </HabitText>
        {habit.goal ? (
          <HabitText variant="bodySmall" tone="muted" centred>
            {habit.goal}
          </HabitText>
        ) : null}
      </View>
      <HabitText tone="muted" centred>
        {isOlder ? texts.reviewOlderHint : texts.reviewHint}
      </HabitText>
      {afterMiss ? (
        <>
          <HabitText centred>{texts.reviewBalance(habitProgress(afterMiss, today), habit.target)}</HabitText>
          <HabitConfirmationActions
            label={texts.setbackConfirm}
            disabled={disabled}
            onConfirm={once(() => {
              recordMiss();
              // Clearing the key matters if the same day stays on show after the answer: it then
              // offers its answers again instead of the confirmation.
              setPendingMiss(null);
            })}
            onCancel={once(() => setPendingMiss(null))}
          />
        </>
      ) : (
        <>
          <EditorChoiceGroup>
            <ReviewAnswer
              label={texts.successStatus}
              disabled={disabled}
              onPress={once(() => onRecord(habit.id, day, "success", note))}
            />
            <ReviewAnswer label={texts.setbackAction} disabled={disabled} onPress={once(answerMiss)} />
            <ReviewAnswer
              label={texts.reviewForget}
              disabled={disabled}
              onPress={once(() => onForget(habit.id, day, note))}
            />
          </EditorChoiceGroup>
          <HabitButton compact tone="quiet" disabled={disabled} onPress={once(onLater)}>
            {texts.reviewLater}
          </HabitButton>
        </>
      )}
      {scopeSwitch}
    </View>
  );
}

/**
 * One full-width answer row. The label is set on the touchable itself, so a screen reader meets a
 * single button, and its disabled state is both announced and shown in the text color.
 */
function ReviewAnswer({
  label,
  disabled,
  onPress,
}: {
  label: string;
  disabled: boolean;
  onPress: () => void;
}) {
  const { colors } = useTheme();
  return (
    <TouchableRipple
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      rippleColor={`${colors.primary}14`}
      onPress={onPress}
      style={styles.answer}
    >
      <HabitText
        variant="labelLarge"
        centred
        style={{ color: disabled ? colors.onSurfaceDisabled : colors.primary }}
      >
        {label}
      </HabitText>
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.sm },
  // Of one height for every day: the answers must not move from under a finger that repeats one.
  above: {
    alignContent: "center",
    alignItems: "center",
    columnGap: space.sm,
    flexDirection: "row-reverse",
    flexWrap: "wrap",
    justifyContent: "center",
    minHeight: touchTarget,
  },
  heading: { gap: space.xxs },
  answer: { justifyContent: "center", minHeight: 52, paddingHorizontal: space.md },
});
