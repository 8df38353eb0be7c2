/*
 * Tells in words how one habit's journey is counted, with the legend of the day squares below. The
 * notes are derived from the journey as it stands on `today`, and the list puts them in its own
 * order: goal and range, setback, forecast, past events, and last the hint about the calendar.
 * Past events may be missing, so there are five to eight rows.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitText } from "@/habits/parts/HabitText";
import type { Habit } from "@/habits/records/habit";
import { habitDayJourney } from "@/habits/rules/habitJourneyDays";
import { HabitLegend } from "./HabitLegend";
import { journeyNotes } from "./journeyNotes";

const texts = appStrings.habits;

export function HabitJourneyExplanation({ habit, today }: { habit: Habit; today: LocalDayKey }) {
  const { colors } = useTheme();
  const { span, setback, past } = journeyNotes(habit, habitDayJourney(habit, today));
  // A label is also the key of its row, so two rows must not carry the same text.
  const rows = [
    ...span,
    setback,
    { icon: "calendar-clock", label: texts.dayGridForecast },
    ...past,
    { icon: "gesture-tap", label: texts.openCalendarHint },
  ];
  return (
    <View style={styles.page}>
      <View style={styles.group}>
        {rows.map(({ icon, label }) => (
          <View key={label} style={styles.row}>
            <Icon source={icon} size={20} color={colors.primary} />
            <HabitText style={styles.text}>{label}</HabitText>
          </View>
        ))}
      </View>
      <View style={styles.group}>
        <HabitText variant="titleSmall" tone="muted">
          {texts.legendTitle}
        </HabitText>
        <HabitLegend />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { gap: space.section },
  group: { gap: space.sm },
  row: { flexDirection: "row-reverse", gap: space.sm },
  text: { flex: 1, lineHeight: 22 },
});
