/*
 * Draws the week as a row of orbs over a thin track, moved by two shared values. `progress` builds
 * the chain, filling the track with gold while the orbs light up in turn, and `wave` sends a pulse
 * along them in the same order. Both are read inside animated styles, so no frame needs a new
 * render.
 */
import { LinearGradient } from "expo-linear-gradient";
import { StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { onboardingSceneColors as colors } from "@/onboarding/look/sceneColors";
import { ramp, swell } from "./sceneMotion";
import type { WeekPlay } from "./useWeekPlay";

export const UNLIT_TRACK = "rgba(242,193,78,0.20)";
const ORB_LIGHT = ["rgba(247,217,139,0.44)", "rgba(232,182,71,0.24)"] as const;

/** The days light up from right to left, and the last one is a sprout. */
export function DayChain({ days, progress, wave }: WeekPlay & { days: readonly string[] }) {
  // Grows from the right edge, where row-reverse puts the first day; at 0.75 half the track is
  // gold.
  const fill = useAnimatedStyle(() => ({ transform: [{ scaleX: ramp(progress.get(), 0.54, 0.96) }] }));
  return (
    <View style={styles.chain}>
      <View style={styles.track}>
        <Animated.View style={[styles.fill, fill]} />
      </View>
      {days.map((label, index) => (
        <DayOrb index={index} key={label} label={label} progress={progress} total={days.length} wave={wave} />
      ))}
    </View>
  );
}

interface OrbProps extends WeekPlay {
  label: string;
  index: number;
  total: number;
}

function DayOrb({ label, index, total, progress, wave }: OrbProps) {
  const isPeak = index === total - 1;
  // With seven days the last orb starts at 0.85 and is lit at 0.94. Nine days would need 1.05, so
  // the last could not light fully.
  const start = 0.52 + 0.055 * index;
  // The seventh swell runs from 0.76 through 0.87 to 1, so a wave resting at 0 or 1 enlarges no
  // orb.
  const centre = 0.36 + 0.085 * index;
  // `lit` also multiplies `pop`, so the wave cannot enlarge an orb that is still dark. A lit day
  // peaks at scale 1.13, the last one at 1.16.
  const look = useAnimatedStyle(() => {
    const lit = ramp(progress.get(), start, start + 0.09);
    const pop = (isPeak ? 0.16 : 0.13) * swell(wave.get(), centre - 0.11, centre, centre + 0.13);
    return { opacity: 0.35 + 0.65 * lit, transform: [{ scale: 0.85 + (0.15 + pop) * lit }] };
  });
  const flash = useAnimatedStyle(() => ({
    opacity: 0.55 * swell(wave.get(), centre - 0.11, centre, centre + 0.13),
  }));
  return (
    <Animated.View style={[styles.orb, isPeak ? styles.peak : styles.day, look]} testID="week-day">
      <LinearGradient colors={isPeak ? colors.action : ORB_LIGHT} style={styles.layer} />
      {isPeak ? null : <Animated.View style={[styles.layer, styles.flash, flash]} />}
      {/* In a browser only a view lies above the layers before it. */}
      <View>
        {isPeak ? (
          <Icon color={colors.actionInk} size={15} source="sprout" />
        ) : (
          <AppText maxFontSizeMultiplier={1.3} style={styles.label}>
            {label}
          </AppText>
        )}
      </View>
    </Animated.View>
  );
}

/**
 * The track's middle, 15.75 + 1.25 = 17, is half the peak's height of 34, which keeps the line
 * running through the orbs' centres.
 */
const styles = StyleSheet.create({
  chain: { alignItems: "center", flexDirection: "row-reverse", justifyContent: "space-between" },
  track: { backgroundColor: UNLIT_TRACK, height: 2.5, left: 14, position: "absolute", right: 14, top: 15.75 },
  fill: { backgroundColor: colors.gold, flex: 1, transformOrigin: "right" },
  orb: { alignItems: "center", borderRadius: 17, justifyContent: "center" },
  day: {
    backgroundColor: "rgba(14,27,24,0.92)",
    borderColor: colors.gold,
    borderWidth: 1.2,
    boxShadow: "0 0 10px rgba(242,193,78,0.32)",
    height: 30,
    width: 30,
  },
  peak: {
    backgroundColor: colors.handleCore,
    borderColor: colors.handleCore,
    borderWidth: 1.5,
    boxShadow: "0 0 18px rgba(242,193,78,0.7)",
    height: 34,
    width: 34,
  },
  layer: { borderRadius: 17, inset: 0, position: "absolute" },
  flash: { backgroundColor: colors.gold },
  label: {
    color: colors.ink,
    fontFamily: fontFamilies.bold,
    fontSize: 12.5,
    lineHeight: 16,
    // The font's digits stand above the middle of their line.
    paddingTop: 2,
  },
});
