import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

/** Tells that a change of the timer waits for the next cycle. */
export function ActiveCycleNotice({ style }: { style?: StyleProp<ViewStyle> }) {
  const { colors } = useTheme();
  return (
    <View aria-live="polite" style={[styles.notice, { backgroundColor: `${colors.primary}14` }, style]}>
      <Icon color={colors.primary} size={20} source="timer-sync-outline" />
      <AppText style={[styles.text, { color: colors.onSurface }]} variant="bodySmall">
        {appStrings.preferences.settingsNavigation.activeCycleNotice}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  notice: {
    alignItems: "center",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.sm,
    marginTop: space.section,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  text: { flex: 1, lineHeight: 20 },
});
