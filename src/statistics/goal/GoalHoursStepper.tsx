/*
 * Shows the goal's hours as a large number between a plus and a minus button. The number belongs
 * to the caller: a press only reports the next value, and the display changes when that value
 * comes back as a prop. The middle is read out as one phrase, and politely announced again when it
 * changes.
 */
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { focusGoal as texts } from "@/core/texts/app/focusGoal";
import { FOCUS_GOAL_MAX_HOURS, FOCUS_GOAL_MIN_HOURS } from "./focusGoal";

interface Props {
  hours: number;
  disabled: boolean;
  onChange: (hours: number) => void;
}

export function GoalHoursStepper({ hours, disabled, onChange }: Props) {
  const { colors } = useTheme();
  // Does no clamping of its own. The limits are kept by the buttons, each disabled at its end of
  // the range: at 12 hours plus is off, at 1 hour minus is off, so the result stays within 1 to
  // 12.
  function step(by: number) {
    selectionFeedback();
    onChange(hours + by);
  }
  const look = { containerColor: colors.primaryContainer, iconColor: colors.onPrimaryContainer, size: 30 };
  // The row's tint adds two hex digits of opacity to the primary colour, 0x12 of 0xFF or about 7
  // %. This works only while the theme gives that colour as six hex digits.
  return (
    <View style={[styles.row, { backgroundColor: `${colors.primary}12` }]}>
      <IconButton
        {...look}
        accessibilityLabel={texts.increaseHours}
        disabled={disabled || hours >= FOCUS_GOAL_MAX_HOURS}
        icon="plus"
        mode="contained"
        onPress={() => step(1)}
      />
      <View
        accessible
        aria-label={texts.goalHoursOption(hours)}
        aria-live="polite"
        role="group"
        style={styles.value}
      >
        <AppText maxFontSizeMultiplier={1.3} style={[styles.number, { color: colors.primary }]}>
          {String(hours)}
        </AppText>
        <AppText style={[styles.unit, { color: colors.onSurfaceVariant }]} variant="labelLarge">
          {texts.focusHoursUnit(hours)}
        </AppText>
      </View>
      <IconButton
        {...look}
        accessibilityLabel={texts.decreaseHours}
        disabled={disabled || hours <= FOCUS_GOAL_MIN_HOURS}
        icon="minus"
        mode="contained"
        onPress={() => step(-1)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderRadius: radius.card,
    flexDirection: "row-reverse",
    justifyContent: "center",
    padding: space.md,
  },
  value: { flex: 1, maxWidth: 170 },
  number: { fontFamily: fontFamilies.timer, fontSize: 60, lineHeight: 66, textAlign: "center" },
  unit: { textAlign: "center" },
});
