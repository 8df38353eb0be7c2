/*
 * Stacks an icon, a title and a description in the centre of a dialog's upper part, leaving out
 * those that are missing or empty.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";

interface Props {
  title?: string;
  description?: string;
  icon?: string;
  /** Keeps the title clear of buttons in the corners. */
  cornered?: boolean;
}

/**
 * With nothing to show it would still take up its padding, 28 + 18 = 46 in height, so
 * `GlassDialog` draws it only if one of the three is there.
 */
export function GlassDialogHeader({ title, description, icon, cornered = false }: Props) {
  const { colors } = useTheme();
  return (
    <View style={[styles.header, cornered && styles.cornered]}>
      {icon ? (
        <View style={[styles.well, { backgroundColor: `${colors.primary}14` }]}>
          <Icon source={icon} size={26} color={colors.primary} />
        </View>
      ) : null}
      {title ? (
        <AppText
          accessibilityRole="header"
          maxFontSizeMultiplier={1.5}
          variant="titleLarge"
          style={[styles.title, { color: colors.onSurface }]}
        >
          {title}
        </AppText>
      ) : null}
      {description ? (
        <AppText
          variant="bodyMedium"
          textBreakStrategy="balanced"
          style={[styles.description, { color: colors.onSurfaceVariant }]}
        >
          {description}
        </AppText>
      ) : null}
    </View>
  );
}

/**
 * `cornered` is applied after `header` and replaces its side padding: 52 instead of 24 takes 28
 * more from each side, for the description too. The well centres its icon of 26 in 48, which
 * leaves 11 all round.
 */
const styles = StyleSheet.create({
  header: { alignItems: "center", paddingHorizontal: 24, paddingTop: 28, paddingBottom: 18 },
  cornered: { paddingHorizontal: 52 },
  well: {
    alignItems: "center",
    justifyContent: "center",
    width: 48,
    height: 48,
    borderRadius: 18,
    marginBottom: 14,
  },
  title: { fontFamily: fontFamilies.bold, lineHeight: 30, textAlign: "center" },
  description: { lineHeight: 23, marginTop: 8, textAlign: "center" },
});
