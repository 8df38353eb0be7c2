import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";

export function SettingsInfoRow({ icon, text }: { icon: string; text: string }) {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <Icon source={icon} size={20} color={colors.onSurfaceVariant} />
      <AppText
        variant="bodyMedium"
        textBreakStrategy="balanced"
        style={[styles.text, { color: colors.onSurfaceVariant }]}
      >
        {text}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  row: {
    alignItems: "flex-start",
    flexDirection: "row-reverse",
    gap: space.sm,
    paddingHorizontal: space.md,
    paddingVertical: space.sm,
  },
  text: { ...typeRoles.body, flex: 1, lineHeight: 21 },
});
