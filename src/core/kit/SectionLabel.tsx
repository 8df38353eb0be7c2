import type { ReactNode } from "react";
import { type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { space, typeRoles } from "@/core/look/theme";

interface Props {
  children?: ReactNode;
  tone?: "quiet" | "strong";
  style?: StyleProp<TextStyle>;
}

/** The small heading above a group of rows or cards. */
export function SectionLabel({ children, tone = "quiet", style }: Props) {
  const { colors } = useTheme();
  return (
    <AppText
      accessibilityRole="header"
      variant="labelLarge"
      style={[
        styles.label,
        tone === "strong" ? [styles.strong, { color: colors.onSurface }] : { color: colors.onSurfaceVariant },
        style,
      ]}
    >
      {children}
    </AppText>
  );
}

const styles = StyleSheet.create({
  label: { ...typeRoles.label, paddingHorizontal: space.md },
  strong: { ...typeRoles.heading, fontSize: 17, lineHeight: 26 },
});
