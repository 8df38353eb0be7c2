/*
 * Renders one centred line with an optional icon, the phase label and an optional trailing piece
 * after a dot. Colour follows the tone, and both texts are shifted by the same offset to sit level
 * with the icon. The label sits in a polite live region, so a change of phase is announced without
 * cutting off other speech.
 */
import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, timerStateColors } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";

interface Props {
  label: string;
  color: string;
  /**
   * `focus` uses the `color` prop; the other two ignore it and take a fixed label colour for the
   * kind of surface.
   */
  tone?: "focus" | "rest" | "paused";
  onDarkSurface: boolean;
  /**
   * Null or an empty name draws no icon.
   */
  phaseIcon?: string | null;
  /** Leaves the trailing piece alone, where there is one. */
  labelHidden?: boolean;
  trailing?: ReactNode;
}

/** The line above the time: what the timer is doing. */
export function TimerPhaseStatus({
  label,
  color,
  tone = "focus",
  onDarkSurface,
  phaseIcon = null,
  labelHidden = false,
  trailing = null,
}: Props) {
  const toned = tone === "focus" ? color : timerStateColors[tone][onDarkSurface ? "dark" : "light"].label;
  const lowered = { transform: [{ translateY: useIconAlignedTextOffset() }] };
  // Only null, or a prop left out, counts as no trailing piece. The label is hidden just when
  // there is one, so `labelHidden` alone cannot empty the line, and the dot needs both neighbours.
  const hasTrailing = trailing !== null;
  return (
    <View style={styles.line}>
      {labelHidden && hasTrailing ? null : (
        <View accessible accessibilityLabel={label} accessibilityLiveRegion="polite" style={styles.phase}>
          {phaseIcon ? <Icon color={toned} size={15} source={phaseIcon} /> : null}
          <AppText
            maxFontSizeMultiplier={1.3}
            numberOfLines={1}
            style={[styles.label, { color: toned }, lowered]}
            variant="labelMedium"
          >
            {label}
          </AppText>
        </View>
      )}
      {hasTrailing && !labelHidden ? (
        <AppText
          aria-hidden
          importantForAccessibility="no"
          maxFontSizeMultiplier={1.3}
          style={[styles.label, styles.separator, { color: toned }, lowered]}
          variant="labelMedium"
        >
          ·
        </AppText>
      ) : null}
      {trailing}
    </View>
  );
}

/**
 * The fixed minimum height keeps the time below from jumping when label or icon go. The label may
 * shrink, so a long one is cut before it pushes the trailing piece out.
 */
const styles = StyleSheet.create({
  line: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 5,
    justifyContent: "center",
    marginBottom: 2,
    maxWidth: "100%",
    minHeight: 24,
  },
  phase: { alignItems: "center", flexDirection: "row-reverse", flexShrink: 1, gap: 6 },
  label: { flexShrink: 1, fontFamily: fontFamilies.bold, textAlign: "center" },
  separator: { opacity: 0.55 },
});
