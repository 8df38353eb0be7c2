/*
 * Draws the small badge of a row in one of three forms: a word on a neutral ground, a check mark
 * when done, or a number. The kind of `badge` picks the form, and the colours come from the row
 * palette.
 */
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space, typeRoles } from "@/core/look/theme";
import type { RowBadge } from "./rowBadge";
import { useRowColors } from "./useRowColors";

export function CountBadge({ badge, accessibilityLabel }: { badge: RowBadge; accessibilityLabel?: string }) {
  const { colors, tier } = useRowColors();
  // A word returns early and takes no notice of `accessibilityLabel`; that label applies to the
  // check mark and the number.
  if (badge.kind === "word") {
    return (
      <View testID="count-badge-word" style={[styles.slot, { backgroundColor: tier.badgeNeutral }]}>
        <AppText numberOfLines={1} style={[styles.word, { color: tier.badgeNeutralInk }]}>
          {badge.label}
        </AppText>
      </View>
    );
  }
  // Without a label the badge is not an accessible element of its own, which suits a row that
  // already speaks for it.
  return (
    <View
      accessible={accessibilityLabel !== undefined}
      aria-label={accessibilityLabel}
      testID={badge.kind === "done" ? "count-badge-done" : undefined}
      style={[styles.slot, { backgroundColor: tier.badge }]}
    >
      {badge.kind === "done" ? (
        <Icon source="check" size={18} color={colors.primary} />
      ) : (
        <AppText numberOfLines={1} style={[styles.count, { color: tier.badgeInk }]}>
          {badge.value}
        </AppText>
      )}
    </View>
  );
}

/**
 * Minimum sizes rather than fixed ones let a long number or word widen the slot. Tabular figures
 * have equal widths, so a count going from 11 to 18 does not change the badge's size.
 */
const styles = StyleSheet.create({
  slot: {
    alignItems: "center",
    borderRadius: radius.badge,
    justifyContent: "center",
    minHeight: 28,
    minWidth: 36,
    paddingHorizontal: space.xs,
  },
  word: { ...typeRoles.heading, fontSize: 12, lineHeight: 18, textAlign: "center" },
  count: {
    ...typeRoles.heading,
    fontSize: 15,
    fontVariant: ["tabular-nums"],
    lineHeight: 22,
    textAlign: "center",
  },
});
