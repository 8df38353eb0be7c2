/*
 * Offers the two answers for today, success and setback, side by side or stacked when the system
 * font is large. It only reports which one was pressed.
 */
import { StyleSheet, View } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitButton } from "@/habits/parts/HabitButton";
import { useWindowSize } from "@/platform/view/window";

interface Props {
  disabled: boolean;
  onSuccess: () => void;
  onSetback: () => void;
}

const texts = appStrings.habits;
const LARGEST_FONT_IN_ONE_ROW = 1.3;

export function HabitResultActions({ disabled, onSuccess, onSetback }: Props) {
  // A scale of exactly 1.3 still keeps one row. Above it each button takes the full width, and the
  // wrapping row puts the second below the first.
  const isStacked = useWindowSize().fontScale > LARGEST_FONT_IN_ONE_ROW;
  return (
    <View style={styles.row}>
      <HabitButton
        tone="filled"
        icon="check"
        disabled={disabled}
        onPress={onSuccess}
        style={isStacked ? styles.whole : styles.success}
      >
        {texts.success}
      </HabitButton>
      <HabitButton
        tone="quiet"
        disabled={disabled}
        onPress={onSetback}
        style={isStacked ? styles.whole : styles.setback}
      >
        {texts.setbackAction}
      </HabitButton>
    </View>
  );
}

/**
 * The grow factors share out spare width only. With buttons of 100 and 80, a gap of 8 and a row of
 * 268, the spare 80 splits into 60 and 20, giving widths of 160 and 100.
 */
const styles = StyleSheet.create({
  row: { flexDirection: "row-reverse", flexWrap: "wrap", gap: space.xs },
  whole: { width: "100%" },
  success: { flexGrow: 3 },
  setback: { flexGrow: 1 },
});
