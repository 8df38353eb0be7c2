import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { weekDayLetters, weekDays } from "@/core/texts/calendar";
import { orderedWeekdays, type WeekStartDay } from "@/core/time/weeks";

/** The letters above a calendar's columns, the week's first day at the right. */
export function CalendarWeekdays({ firstWeekday = 0 }: { firstWeekday?: WeekStartDay }) {
  const { colors } = useTheme();
  return (
    <View style={styles.weekdays}>
      {orderedWeekdays(firstWeekday).map((weekday) => (
        <AppText
          key={weekday}
          accessibilityLabel={weekDays[weekday]}
          variant="labelMedium"
          style={[styles.weekday, { color: colors.onSurfaceVariant }]}
        >
          {weekDayLetters[weekday]}
        </AppText>
      ))}
    </View>
  );
}

interface DayNumberProps {
  number: number;
  isSelected: boolean;
  isToday: boolean;
  /** Between the two ends of a chosen range. */
  isInRange?: boolean;
  disabled?: boolean;
}

export function CalendarDayNumber({ number, isSelected, isToday, isInRange, disabled }: DayNumberProps) {
  const { colors } = useTheme();
  const plain = disabled ? colors.onSurfaceDisabled : colors.onSurface;
  const color = isSelected ? colors.onPrimaryContainer : isToday ? colors.primary : plain;
  return (
    <View
      style={[
        styles.circle,
        isInRange && { backgroundColor: `${colors.primary}14` },
        isSelected && { backgroundColor: colors.primaryContainer, borderColor: colors.primary },
      ]}
    >
      <AppText
        maxFontSizeMultiplier={1.3}
        style={[
          styles.number,
          { color, fontFamily: isSelected || isToday ? fontFamilies.bold : fontFamilies.regular },
        ]}
      >
        {String(number)}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  weekdays: { flexDirection: "row-reverse", paddingBottom: 4 },
  weekday: { flex: 1, textAlign: "center" },
  circle: {
    alignItems: "center",
    aspectRatio: 1,
    borderColor: "transparent",
    borderRadius: 18,
    borderWidth: 1,
    justifyContent: "center",
    maxWidth: 36,
    width: "100%",
  },
  // The font's digits stand high in their line.
  number: { fontSize: 15, lineHeight: 20, paddingTop: 3, textAlign: "center", writingDirection: "ltr" },
});
