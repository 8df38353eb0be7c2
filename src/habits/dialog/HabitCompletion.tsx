/*
 * Shows the closing page of a habit's journey: a badge, the day journey in its read-only form,
 * words of encouragement and the buttons that lead on. It keeps no state and saves nothing; the
 * habit comes in through the props and the user's choice goes out through onExtend or onFinish.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitDayJourney } from "@/habits/journey/HabitDayJourney";
import { HabitGridRegion } from "@/habits/journey/HabitGridRegion";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { type Habit, nextHabitTarget } from "@/habits/records/habit";

interface Props {
  habit: Habit;
  today: LocalDayKey;
  disabled: boolean;
  onExtend: () => void;
  onFinish: () => void;
}

const texts = appStrings.habits;

/**
 * Does not test whether the habit is complete, so the caller must decide when this page fits. The
 * badge gets habit.target for both of its figures: a target of 30 reads progressBadge(30, 30),
 * whatever the real progress is. The extend button depends on nextHabitTarget giving a further
 * target; without one, finishing is the only button left.
 */
export function HabitCompletion({ habit, today, disabled, onExtend, onFinish }: Props) {
  const { colors } = useTheme();
  return (
    <HabitGridRegion style={styles.page}>
      <View style={styles.title}>
        <Icon source="check-decagram" size={28} color={colors.primary} />
        <HabitText variant="titleLarge" tone="primary" centred style={styles.titleText}>
          {texts.progressBadge(habit.target, habit.target)}
        </HabitText>
      </View>
      <HabitDayJourney readOnly habit={habit} today={today} disabled={disabled} />
      <View style={styles.group}>
        <HabitText variant="titleMedium" centred>
          {texts.encouragement.complete}
        </HabitText>
        <HabitText tone="muted" centred>
          {texts.completionLearning}
        </HabitText>
      </View>
      <View style={styles.group}>
        {nextHabitTarget(habit.target) ? (
          <HabitButton tone="filled" disabled={disabled} onPress={onExtend}>
            {texts.extendThirty}
          </HabitButton>
        ) : null}
        <HabitButton disabled={disabled} onPress={onFinish}>
          {texts.finishJourney}
        </HabitButton>
      </View>
    </HabitGridRegion>
  );
}

const styles = StyleSheet.create({
  page: { gap: 18 },
  group: { gap: space.xxs },
  title: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs, justifyContent: "center" },
  titleText: { flexShrink: 1 },
});
