/*
 * Draws the closing end of a row: a badge, if there is one, and a chevron, both hidden from screen
 * readers.
 */
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { space } from "@/core/look/theme";
import { CountBadge } from "./CountBadge";
import type { RowBadge } from "./rowBadge";

/** The badge and the chevron. The row's own label speaks for them. */
export function RowEnd({ badge, size = 20 }: { badge?: RowBadge | null; size?: number }) {
  const { colors } = useTheme();
  return (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.end}>
      {badge ? <CountBadge badge={badge} /> : null}
      <Icon source="chevron-left" size={size} color={colors.outline} />
    </View>
  );
}

/**
 * Reversed, so in a left-to-right layout the chevron stands at the far left with the badge to its
 * right.
 */
const styles = StyleSheet.create({
  end: { alignItems: "center", flexDirection: "row-reverse", gap: space.xxs },
});
