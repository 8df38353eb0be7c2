/*
 * Draws the protection state on the dial as a pressable icon with a label, or without it when
 * compact. The dial object brings the words, the icon and the press handler; colours are picked
 * here for the surface and theme. The glow hook gives two animated values: light feeds the halo's
 * opacity, and swell scales both halo and icon.
 */
import type { Ref } from "react";
import { Animated, Pressable, StyleSheet, type View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { FittedText } from "@/core/look/FittedText";
import { colors as brandColors, darkSurfaceProtectionColors, fontFamilies, radius } from "@/core/look/theme";
import { useIconAlignedTextOffset } from "@/core/look/useIconAlignedTextOffset";
import type { FocusProtectionDial } from "./useFocusProtectionDial";
import { useInvitationGlow } from "./useInvitationGlow";

/**
 * With the row's minimum height of 24 this makes a touch area 48 high, and the compact width of 32
 * also grows to 48.
 */
export const SEGMENT_SLOP = { top: 12, bottom: 12, left: 8, right: 8 };

/**
 * Multiplied by light, so a light of 0.5 gives the halo an opacity of 0.12.
 */
const GLOW_PEAK = 0.24;
/**
 * Growth at full swell: the icon reaches a scale of 1.14, the halo 1.06.
 */
const GLOW_SWELL = 0.14;
const HALO_SWELL = 0.06;

interface Props {
  dial: FocusProtectionDial;
  /** The icon alone. */
  compact?: boolean;
  /**
   * The caller's leave alone starts no glow; the invite tone and dial.glowDue are needed too.
   */
  glowAllowed?: boolean;
  onDarkSurface?: boolean;
  maxWidth?: number;
  ref?: Ref<View>;
}

/** An icon and a few words on the timer's dial: whether apps are blocked. */
export function FocusProtectionDialSegment({
  dial,
  compact = false,
  glowAllowed = false,
  onDarkSurface = false,
  maxWidth,
  ref,
}: Props) {
  const { colors, dark } = useTheme();
  const offset = useIconAlignedTextOffset();
  const isInvitation = dial.tone === "invite";
  // A hook has to run on every render, so this stands above the early return.
  const { light, swell } = useInvitationGlow(isInvitation && dial.glowDue && glowAllowed, dial.onGlowShown);
  if (!dial.shown) return null;

  const accent = onDarkSurface ? darkSurfaceProtectionColors.protected : colors.primary;
  const muted = onDarkSurface ? darkSurfaceProtectionColors.neutral : colors.onSurfaceVariant;
  // The icon's colours are too faint for small words on the morning's sky.
  const [loud, soft] = onDarkSurface || dark ? [accent, muted] : [brandColors.timerReadout, colors.onSurface];
  // Label and icon follow different rules: an armed dial has a soft label, yet its icon takes the
  // accent unless the dial is calm.
  const color = isInvitation || dial.state === "working" ? loud : soft;
  // Maps a swell from 0 to 1 onto the scale: with 0.14, half a swell gives 1.07.
  const swollen = (by: number) => ({
    transform: [{ scale: swell.interpolate({ inputRange: [0, 1], outputRange: [1, 1 + by] }) }],
  });
  return (
    <Pressable
      aria-label={dial.accessibilityLabel}
      hitSlop={SEGMENT_SLOP}
      onPress={dial.onPress}
      ref={ref}
      role="button"
      style={({ pressed }) => [
        styles.row,
        { maxWidth },
        compact && styles.compact,
        pressed && styles.pressed,
      ]}
    >
      <Animated.View
        style={[
          styles.halo,
          {
            backgroundColor: accent,
            boxShadow: `0 0 12px 3px ${accent}`,
            opacity: Animated.multiply(light, GLOW_PEAK),
          },
          swollen(HALO_SWELL),
        ]}
      />
      <Animated.View style={[isInvitation && styles.faded, swollen(GLOW_SWELL)]}>
        <Icon color={dial.tone === "quiet" || dial.calm ? muted : accent} size={16} source={dial.icon} />
      </Animated.View>
      {compact ? null : (
        <FittedText
          maxFontSizeMultiplier={1.3}
          minimumFontScale={0.85}
          style={[styles.label, { color, transform: [{ translateY: offset }] }]}
          variant="labelMedium"
        >
          {dial.label}
        </FittedText>
      )}
    </Pressable>
  );
}

/**
 * The halo reaches beyond the row through negative insets and takes no touches, so presses still
 * land on the row.
 */
const styles = StyleSheet.create({
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 5,
    justifyContent: "center",
    minHeight: 24,
  },
  compact: { minWidth: 32 },
  pressed: { opacity: 0.6 },
  halo: {
    borderRadius: radius.pill,
    bottom: -3,
    left: -8,
    pointerEvents: "none",
    position: "absolute",
    right: -8,
    top: -3,
  },
  faded: { opacity: 0.7 },
  label: { flexShrink: 1, fontFamily: fontFamilies.medium, textAlign: "center" },
});
