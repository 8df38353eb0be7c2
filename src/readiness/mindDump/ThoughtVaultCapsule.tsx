/*
 * Shows the vault as a pill-shaped button with a count, and lights it up briefly when `glowKey`
 * changes. The count decides whether it can be pressed and what is read aloud. The glow runs apart
 * from that: an effect starts it on a shared value, from which the animated style takes both
 * colour and scale.
 */
import { type Ref, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import Animated, {
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { exerciseColors } from "@/readiness/look/exerciseColors";

const texts = appStrings.mentalExercises.mindDump;

interface Props {
  /** Null while it is not known. */
  count: number | null;
  /** Each change to another value than 0 is one glow. */
  glowKey: number;
  /**
   * Reached only with a count above 0, since the button is disabled otherwise.
   */
  onPress(): void;
  /**
   * Given to the outer view, which is not scaled by the glow, so measuring it during a glow gives
   * the resting size.
   */
  ref?: Ref<View>;
}

export function ThoughtVaultCapsule({ count, glowKey, onPress, ref }: Props) {
  const { colors, dark } = useTheme();
  // Null and 0 both leave the button disabled, without hint or badge. They differ in the spoken
  // label: null gives the plain one, while 0 is still announced as a count.
  const isFilled = count !== null && count > 0;
  const { capsuleText, border } = exerciseColors(dark);
  // The resting colour comes first and the lit one second, matching the range [0, 1] below.
  const fills = dark
    ? ["rgba(255,255,255,0.05)", "rgba(122,184,160,0.32)"]
    : ["rgba(255,255,255,0.62)", "#DFECE6"];
  const glow = useSharedValue(0);
  // Rises in 180 ms and fades in 900 ms. The effect also runs on mounting, so a capsule mounted
  // with a key other than 0 glows at once. A new key during a glow takes over from the brightness
  // reached so far.
  useEffect(() => {
    if (glowKey !== 0)
      glow.set(withSequence(withTiming(1, { duration: 180 }), withTiming(0, { duration: 900 })));
  }, [glow, glowKey]);
  // At the peak the capsule is 5% larger; halfway, at 0.5, it is 2.5% larger.
  const glowing = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(glow.get(), [0, 1], fills),
    transform: [{ scale: 1 + 0.05 * glow.get() }],
  }));

  // Without `collapsable={false}` Android may flatten this wrapper away, and the ref would have no
  // native view to measure.
  return (
    <View collapsable={false} ref={ref}>
      <Animated.View style={[styles.capsule, { borderColor: border }, glowing]}>
        <TouchableRipple
          accessibilityHint={isFilled ? texts.vaultHint : undefined}
          aria-label={count === null ? texts.vaultLabel : texts.vaultAccessibility(count)}
          disabled={!isFilled}
          onPress={onPress}
          rippleColor={`${capsuleText}18`}
          role="button"
        >
          <View style={styles.row}>
            <Icon color={capsuleText} size={18} source="tray-arrow-down" />
            <AppText
              maxFontSizeMultiplier={1.3}
              numberOfLines={1}
              style={{ color: capsuleText }}
              variant="labelLarge"
            >
              {texts.vaultLabel}
            </AppText>
            {isFilled ? (
              <View style={[styles.count, { backgroundColor: colors.primary }]}>
                <AppText
                  maxFontSizeMultiplier={1.3}
                  style={{ color: colors.onPrimary }}
                  variant="labelMedium"
                >
                  {texts.vaultCount(count)}
                </AppText>
              </View>
            ) : null}
          </View>
        </TouchableRipple>
      </Animated.View>
    </View>
  );
}

/**
 * `overflow` keeps the ripple inside the rounded shape. Equal minimum width and height keep the
 * badge from becoming narrower than it is tall with a single digit.
 */
const styles = StyleSheet.create({
  capsule: { borderRadius: radius.pill, borderWidth: 1, overflow: "hidden" },
  row: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 6,
    minHeight: 42,
    paddingHorizontal: space.sm,
  },
  count: {
    alignItems: "center",
    borderRadius: radius.pill,
    justifyContent: "center",
    minHeight: 22,
    minWidth: 22,
    paddingHorizontal: 6,
  },
});
