/*
 * Decides what the user can do about a habit today. There are three outcomes, tested in this
 * order: the journey is complete, today is due and still open, or there is nothing left to answer
 * and a hint explains why. The component stores nothing; the entry for today is looked up on each
 * render and actions go to the owner.
 */
import { StyleSheet, View } from "react-native";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { type Habit, type HabitStatus, isAnswered, nextHabitTarget } from "@/habits/records/habit";
import { isHabitDue } from "@/habits/records/habitSchedule";
import { habitEntryOn } from "@/habits/rules/habitEvents";
import { isHabitComplete } from "@/habits/rules/habitProgress";
import { formatMissedToday, formatNextHabitRecordingDay } from "@/habits/rules/habitWording";
import { HabitResultActions } from "./HabitResultActions";
import { ObstacleButton } from "./ObstacleButton";

interface Props {
  habit: Habit;
  today: LocalDayKey;
  disabled: boolean;
  onSuccess: () => void;
  onSetback: () => void;
  onHistory: () => void;
  onObstacle: () => void;
  onExtend: () => void;
}

const texts = appStrings.habits;

export function HabitTodayActions({
  habit,
  today,
  disabled,
  onSuccess,
  onSetback,
  onHistory,
  onObstacle,
  onExtend,
}: Props) {
  const entry = habitEntryOn(habit, today);
  // An entry may exist without an answer, so its mere presence is not enough to call the day
  // recorded.
  const isRecorded = isAnswered(entry);

  // Must come before the due check: a completed habit offers extension instead of the result
  // buttons, even on a due day without an answer. If the last day was recorded today, the entry
  // can still be changed, and that may undo the completion.
  if (isHabitComplete(habit, today)) {
    const nextTarget = nextHabitTarget(habit.target);
    return (
      <View style={styles.column}>
        <HabitText variant="titleMedium" centred>
          {texts.completeTitle(habit.target)}
        </HabitText>
        {isRecorded ? (
          <HabitButton icon="pencil-outline" disabled={disabled} onPress={onHistory}>
            {texts.changeEntry}
          </HabitButton>
        ) : null}
        {nextTarget ? (
          <HabitButton tone="filled" disabled={disabled} onPress={onExtend}>
            {texts.extend(nextTarget)}
          </HabitButton>
        ) : null}
      </View>
    );
  }

  // Past this point, today is either recorded or not due, which the hint below relies on.
  if (isHabitDue(habit, today) && !isRecorded) {
    const succeed = () => {
      // The feedback comes with the tap and does not wait for the result to be saved. A setback
      // gets none here.
      selectionFeedback();
      onSuccess();
    };
    return <HabitResultActions disabled={disabled} onSuccess={succeed} onSetback={onSetback} />;
  }

  // The links need a recorded day. Only a miss adds the obstacle button, which receives the
  // obstacle chosen so far, if there is one.
  return (
    <View style={styles.column}>
      <HabitText variant="bodySmall" tone="muted" centred aria-live="polite">
        {hintOf(habit, today, entry?.status)}
      </HabitText>
      {isRecorded ? (
        <View style={styles.links}>
          <HabitButton compact disabled={disabled} onPress={onHistory}>
            {texts.changeEntry}
          </HabitButton>
          {entry?.status === "missed" ? (
            <ObstacleButton compact plain chosen={entry.obstacle} disabled={disabled} onPress={onObstacle} />
          ) : null}
        </View>
      ) : null}
    </View>
  );
}

/**
 * Turns today's status into a sentence. A miss has its own wording and returns before the next
 * recording day is needed.
 */
function hintOf(habit: Habit, today: LocalDayKey, status: HabitStatus | undefined): string {
  if (status === "missed") return formatMissedToday(habit, today);
  const next = formatNextHabitRecordingDay(habit, today);
  // Covers a missing entry as well as an unrecorded one; as due days were handled by the caller,
  // both mean a day of rest.
  if (status !== "success") return texts.restTodayHint(next);
  // Compares the finished wording, not dates: when the next day reads as tomorrow, the short text
  // is enough, otherwise the day is named.
  return next === texts.tomorrow ? texts.recordedTodayShort : texts.recordedTodayHint(next);
}

const styles = StyleSheet.create({
  column: { gap: space.xxs, justifyContent: "center", minHeight: 48 },
  links: { columnGap: space.xs, flexDirection: "row-reverse", flexWrap: "wrap", justifyContent: "center" },
});
