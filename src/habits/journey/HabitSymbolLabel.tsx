/*
 * Shows a small icon with its label in one shared colour, the theme's muted one unless the caller
 * gives another.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";

export function HabitSymbolLabel({ icon, label, color }: { icon: string; label: string; color?: string }) {
  const { colors } = useTheme();
  const ink = color ?? colors.onSurfaceVariant;
  return (
    <View style={styles.row}>
      <Icon source={icon} size={16} color={ink} />
      <AppText variant="labelSmall" style={[styles.label, { color: ink }]}>
        {label}
      </AppText>
    </View>
  );
}

/**
 * Both the row and its label may shrink, so a long text gives way to its neighbours.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse", flexShrink: 1, gap: space.xxs },
  label: { flexShrink: 1 },
});
