/*
 * Draws a pill-shaped button that doubles as its own progress bar. The caller owns the state: it
 * passes `downloading` and `progress`, and the button merely reflects them. While a download runs,
 * presses are disabled and the size gives way to the growing fill.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, radius, touchTarget } from "@/core/look/theme";

interface Props {
  label: string;
  /**
   * Left out when null or empty.
   */
  size?: string | null;
  accessibilityLabel: string;
  downloading: boolean;
  /** From 0 to 1. */
  progress: number;
  /**
   * Not called while `downloading` is true, so a second press can't start the download again.
   */
  onPress: () => void;
  /**
   * `accent` colours both the button's border and the moving edge of the fill.
   */
  colors: { ink: string; secondary: string; accent: string; fill: string };
}

/** Offers a download, and fills up while it runs. */
export function DownloadOfferButton({
  label,
  size,
  accessibilityLabel,
  downloading,
  progress,
  onPress,
  colors,
}: Props) {
  // At least 2, so that a strip shows as soon as the download begins: 0.004 rounds to 0 but gives
  // 2, and 0.456 gives 46.
  const percent = downloading ? Math.max(2, Math.round(progress * 100)) : 0;
  return (
    <Pressable
      role="button"
      aria-label={accessibilityLabel}
      aria-busy={downloading}
      aria-disabled={downloading}
      disabled={downloading}
      onPress={onPress}
      style={({ pressed }) => [styles.button, { borderColor: colors.accent }, pressed && styles.pressed]}
    >
      {downloading ? (
        <View
          style={[
            styles.fill,
            { backgroundColor: colors.fill, borderLeftColor: colors.accent, width: `${percent}%` },
          ]}
        />
      ) : null}
      <AppText variant="labelLarge" style={[styles.label, { color: colors.ink }]}>
        {label}
      </AppText>
      {size && !downloading ? (
        <AppText variant="labelLarge" style={[styles.size, { color: colors.secondary }]}>
          {size}
        </AppText>
      ) : null}
    </Pressable>
  );
}

/**
 * The fill is positioned absolutely, so it takes no room in the row, and it is rendered before the
 * label, so it lies behind the words. It is pinned at one side and has its border on the opposite,
 * moving edge; `overflow` clips it to the pill.
 */
const styles = StyleSheet.create({
  button: {
    alignItems: "center",
    borderRadius: radius.pill,
    borderWidth: StyleSheet.hairlineWidth,
    flexDirection: "row-reverse",
    gap: 8,
    justifyContent: "center",
    minHeight: touchTarget,
    overflow: "hidden",
    paddingHorizontal: 20,
  },
  pressed: { opacity: 0.8 },
  fill: { borderLeftWidth: 2, bottom: 0, position: "absolute", right: 0, top: 0 },
  label: { fontFamily: fontFamilies.medium },
  size: { fontFamily: fontFamilies.regular },
});
