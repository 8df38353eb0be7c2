import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { weekDayLetters, weekDays } from "@/core/texts/calendar";
import { AppText } from "./AppText";
import { fontFamilies } from "./theme";

/** The letters above a calendar's columns, Sunday at the right. */
export function CalendarWeekdays() {
  const { colors } = useTheme();
  return (
    <View style={styles.weekdays}>
      {weekDayLetters.map((letter, weekday) => (
        <AppText
          key={letter}
          accessibilityLabel={weekDays[weekday]}
          variant="labelMedium"
          style={[styles.weekday, { color: colors.onSurfaceVariant }]}
        >
          {letter}
        </AppText>
      ))}
    </View>
  );
}

interface DayNumberProps {
  number: number;
  isSelected: boolean;
  isToday: boolean;
}

export function CalendarDayNumber({ number, isSelected, isToday }: DayNumberProps) {
  const { colors } = useTheme();
  const color = isSelected ? colors.onPrimaryContainer : isToday ? colors.primary : colors.onSurface;
  return (
    <View
      style={[
        styles.circle,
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
