import type { ReactNode } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { canvasSurfaceColors } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { selectionFeedback } from "./hapticFeedback";

interface Props {
  /** A name of the icon set, or a drawing of its own. */
  icon: string | (() => ReactNode);
  title: string;
  /** The current state, in a few words. */
  value: string;
  onPress: () => void;
  tone?: "neutral" | "on" | "attention";
  accessibilityHint?: string;
}

/** A row of a control sheet; screen readers hear its name and its state together. */
export function ControlTile({ icon, title, value, onPress, tone = "neutral", accessibilityHint }: Props) {
  const { colors, dark } = useTheme();
  const well =
    tone === "on"
      ? dark
        ? `${colors.primary}26`
        : colors.primaryContainer
      : canvasSurfaceColors[dark ? "dark" : "light"].inset;
  const valueColors = {
    neutral: colors.onSurfaceVariant,
    on: colors.primary,
    attention: `${colors.error}D9`,
  };
  return (
    <Pressable
      role="button"
      aria-label={appStrings.common.nameWithState(title, value)}
      accessibilityHint={accessibilityHint}
      onPress={() => {
        selectionFeedback();
        onPress();
      }}
      style={({ pressed }) => [styles.tile, pressed && styles.pressed]}
    >
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        style={[styles.well, { backgroundColor: well }]}
      >
        <Icon source={icon} size={20} color={colors.primary} />
      </View>
      <View style={styles.texts}>
        <AppText
          variant="titleSmall"
          numberOfLines={1}
          maxFontSizeMultiplier={1.35}
          style={[styles.title, { color: colors.onSurface }]}
        >
          {title}
        </AppText>
        <AppText
          variant="bodySmall"
          numberOfLines={1}
          maxFontSizeMultiplier={1.35}
          style={[styles.value, { color: valueColors[tone] }]}
        >
          {value}
        </AppText>
      </View>
      <View aria-hidden importantForAccessibility="no-hide-descendants">
        <Icon source="chevron-left" size={18} color={colors.onSurfaceVariant} />
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  tile: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 12,
    minHeight: 64,
    paddingHorizontal: 14,
    paddingVertical: 10,
  },
  pressed: { opacity: 0.72 },
  well: { alignItems: "center", borderRadius: 12, height: 36, justifyContent: "center", width: 36 },
  texts: { flex: 1, gap: 1 },
  title: { fontFamily: fontFamilies.medium },
  value: { fontFamily: fontFamilies.regular, lineHeight: 19 },
});
