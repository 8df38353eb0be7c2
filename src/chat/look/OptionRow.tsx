/*
 * Draws an answer as a row of letter, label, optional price and optional mark. The same row serves
 * for choosing and for reading: `onPress` decides whether it acts as a button, and `mark` decides
 * its colours and its closing icon.
 */
import { Pressable, StyleSheet } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { isolateLatin } from "@/chat/text/isolateLatin";
import { AppText } from "@/core/look/AppText";
import { radius, space, touchTarget, typeRoles } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import { appStrings } from "@/core/texts/appStrings";
import { chatTones } from "./chatTones";
import { Letter } from "./Letter";

/**
 * Indexed by `position`, counted from zero. A position past the end gives an empty badge, not an
 * error.
 */
export const OPTION_LETTERS = appStrings.smartWyla.chat.choice.letters;

interface Props {
  /** It gives the letter. */
  position: number;
  label: string;
  accessibilityLabel?: string;
  price?: string;
  /**
   * A marked row keeps its mark's colours while pressed; only an unmarked one shows the press.
   */
  mark?: "selected" | "wrong";
  /** Below 1 for an option that is out of play. */
  opacity?: number;
  disabled?: boolean;
  /** Without it the row is only read. */
  onPress?: () => void;
}

/** One lettered answer of a choice or a quiz. */
export function OptionRow({
  position,
  label,
  accessibilityLabel,
  price,
  mark,
  opacity,
  disabled,
  onPress,
}: Props) {
  const theme = useTheme();
  const top = useIconAlignedTextOffset("labelLarge");
  const { colors } = theme;
  const tones = chatTones(theme);
  // Only "selected" is passed on as a state to a screen reader. That a row is wrong must be said
  // through `accessibilityLabel`.
  const isSelected = mark === "selected";
  // The added 1F is an alpha of 31 in 255, about 12 per cent. This works only while colors.error
  // is a six-digit hex colour.
  const marks = {
    selected: { backgroundColor: colors.primaryContainer, borderColor: colors.primary },
    wrong: { backgroundColor: `${colors.error}1F`, borderColor: colors.error },
  };
  // Without `onPress` the Pressable is disabled, but aria-disabled stays undefined, so a row meant
  // for reading is not announced as a button that is switched off.
  return (
    <Pressable
      aria-disabled={onPress && disabled}
      aria-label={accessibilityLabel ?? label}
      aria-selected={isSelected || undefined}
      disabled={disabled || !onPress}
      onPress={onPress}
      role={onPress ? "button" : "group"}
      style={({ pressed }) => [
        styles.row,
        mark ? marks[mark] : { backgroundColor: pressed ? tones.pressed : tones.fill },
        { opacity },
      ]}
    >
      <Letter letter={OPTION_LETTERS[position] ?? ""} selected={isSelected} />
      <AppText
        style={[styles.label, { color: isSelected ? colors.onPrimaryContainer : colors.onSurface, top }]}
      >
        {isolateLatin(label)}
      </AppText>
      {price ? (
        <AppText numberOfLines={1} style={[styles.price, { color: colors.onSurfaceVariant, top }]}>
          {price}
        </AppText>
      ) : null}
      {mark && <Icon color={marks[mark].borderColor} size={20} source={isSelected ? "check" : "close"} />}
    </Pressable>
  );
}

/**
 * The unmarked row has a transparent border of the same width as a marked one, so setting a mark
 * does not shift the content. The label takes the free width and wraps, while the price never
 * shrinks.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    borderColor: "transparent",
    borderRadius: radius.control,
    borderWidth: 1,
    flexDirection: "row-reverse",
    gap: 10,
    minHeight: touchTarget + 4,
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  label: { ...typeRoles.body, flex: 1, fontSize: 15, lineHeight: 22 },
  price: { ...typeRoles.label, flexShrink: 0, fontSize: 13, lineHeight: 18 },
});
