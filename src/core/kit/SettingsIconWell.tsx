import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { radius } from "@/core/look/theme";

export const ICON_WELL_SIZE = 36;

interface Props {
  icon: ReactNode;
  tone?: "neutral" | "error";
  round?: boolean;
}

export function SettingsIconWell({ icon, tone = "neutral", round = false }: Props) {
  const { colors, dark } = useTheme();
  const color = tone === "error" ? colors.error : colors.primary;
  return (
    <View style={[styles.well, round && styles.round, { backgroundColor: color + (dark ? "24" : "12") }]}>
      {typeof icon === "string" ? <Icon source={icon} size={20} color={color} /> : icon}
    </View>
  );
}

const styles = StyleSheet.create({
  well: {
    alignItems: "center",
    borderRadius: radius.control,
    height: ICON_WELL_SIZE,
    justifyContent: "center",
    width: ICON_WELL_SIZE,
  },
  round: { borderRadius: ICON_WELL_SIZE / 2 },
});
