/*
 * Draws a label and the number of rounds between a plus and a minus button. It keeps no count
 * itself: a press reports +1 or -1, and the new number comes back through the rounds prop. The
 * rows are laid out in reverse, so in a left-to-right layout the plus button, though first in the
 * code, stands on the right.
 */
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, space } from "@/core/look/theme";
import { VERERAZU_LIMITS } from "@/core/preferences/timerSettings";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.vererazu.settings.timerEditor;
const { min, max } = VERERAZU_LIMITS.roundsBeforeLongBreak;

/**
 * Each button switches off at its own limit only. A number that is already above max can therefore
 * still be stepped down, and one below min stepped up.
 */
export function RoundsStepper({ rounds, onStep }: { rounds: number; onStep: (delta: 1 | -1) => void }) {
  const { colors } = useTheme();
  // hitSlop widens the touch area by 6 on each side without changing the drawn size.
  const look = { iconColor: colors.primary, size: 20, style: styles.button, hitSlop: 6 };
  return (
    <View style={styles.row}>
      <AppText style={[styles.label, { color: colors.onSurfaceVariant }]} variant="bodyMedium">
        {texts.roundsLabel}
      </AppText>
      <View style={[styles.stepper, { backgroundColor: `${colors.primary}12` }]}>
        <IconButton
          {...look}
          accessibilityLabel={texts.moreRounds}
          disabled={rounds >= max}
          icon="plus"
          onPress={() => onStep(1)}
        />
        <AppText aria-live="polite" style={[styles.count, { color: colors.primary }]} variant="titleMedium">
          {rounds}
        </AppText>
        <IconButton
          {...look}
          accessibilityLabel={texts.fewerRounds}
          disabled={rounds <= min}
          icon="minus"
          onPress={() => onStep(-1)}
        />
      </View>
    </View>
  );
}

/**
 * The minimum width of the count keeps the buttons from shifting when the number gains a digit, as
 * long as it fits.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", minHeight: 54, paddingHorizontal: space.md },
  label: { flex: 1, fontFamily: fontFamilies.medium },
  stepper: { alignItems: "center", borderRadius: radius.control, flexDirection: "row-reverse" },
  button: { margin: 0 },
  count: { fontFamily: fontFamilies.bold, minWidth: 24, textAlign: "center" },
});
