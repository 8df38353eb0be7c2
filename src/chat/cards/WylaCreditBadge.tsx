/*
 * A small pill that shows the balance of points and can be pressed. Whether the balance is low is
 * decided once, by `isLowPoints`, and that answer drives the colours, the mark, the size and the
 * wording together. The low state wins over `compact`, so a warning is never shrunk to a bare
 * number.
 */
import { Pressable, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { chatTones } from "@/chat/look/chatTones";
import { WylaPointMark } from "@/companion/usage/WylaPointMark";
import { isLowPoints, type PointCosts } from "@/companion/wallet/pointCosts";
import { AppText } from "@/core/look/AppText";
import { radius, typeRoles } from "@/core/look/theme";
import { wylaCredit as texts } from "@/core/texts/app/wylaCredit";

interface Props {
  balance: number;
  /**
   * Handed to `isLowPoints` together with the balance; a caller that has no costs yet may leave it
   * out.
   */
  points?: PointCosts;
  onPress: () => void;
  disabled?: boolean;
  /** The bare number, for as long as the balance is not low. */
  compact?: boolean;
}

export function WylaCreditBadge({ balance, points, onPress, disabled = false, compact = false }: Props) {
  const theme = useTheme();
  const { colors } = theme;
  const isLow = isLowPoints(balance, points);
  // The single test for the small form. Size, border and text all read it, so they change at the
  // same moment when the balance becomes low.
  const isSmall = compact && !isLow;
  // A balance below zero is worded as zero: -3 gives the same text as 0.
  const amount = texts.points(Math.max(0, balance));
  // "40" after the colour is an opacity of 25% in hex and needs a theme colour of six hex digits.
  // The raised tone depends on `compact` alone, and the low look does not use it.
  const look = isLow
    ? { backgroundColor: colors.tertiaryContainer, borderColor: `${colors.tertiary}40` }
    : {
        backgroundColor: compact ? chatTones(theme).raised : colors.elevation.level1,
        borderColor: colors.outlineVariant,
      };
  // The spoken label is always built from the full amount, so a screen reader hears more than the
  // bare number of the small form. `hitSlop` widens the touch area by 10 on each side, since the
  // pill itself is only about 30 high.
  return (
    <Pressable
      role="button"
      aria-label={texts.badgeAccessibility(amount)}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={10}
      onPress={() => onPress()}
      style={({ pressed }) => [styles.badge, isSmall && styles.small, look, pressed && styles.pressed]}
    >
      <WylaPointMark size={14} low={isLow} />
      <AppText
        numberOfLines={1}
        maxFontSizeMultiplier={1.4}
        style={[
          styles.text,
          {
            color: isLow ? colors.onTertiaryContainer : colors.onSurfaceVariant,
            fontSize: isSmall ? 13 : 14,
          },
        ]}
      >
        {isLow ? texts.badgeLow(amount) : isSmall ? String(balance) : amount}
      </AppText>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  badge: {
    alignItems: "center",
    borderRadius: radius.pill,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: 32,
    paddingHorizontal: 10,
  },
  small: { borderWidth: StyleSheet.hairlineWidth, minHeight: 30 },
  pressed: { opacity: 0.7 },
  text: { ...typeRoles.label, flexShrink: 1, lineHeight: 20 },
});
