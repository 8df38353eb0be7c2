/*
 * Draws the bar above an onboarding step: the way back or a substitute, the progress, and the
 * switch for the voice. It keeps no step or mute state of its own; both come in as props and
 * presses go out through callbacks. The one thing it holds is the animated width of the progress
 * bar.
 */
import { type ReactNode, useEffect } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";
import { AppText } from "@/core/look/AppText";
import { motion, radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { easeOut } from "../look/easeOut";
import { onboardingProgress } from "./onboardingProgress";

const texts = appStrings.onboarding;

/**
 * Used as a minimum height, so the header can still grow with its content.
 */
export const ONBOARDING_HEADER = touchTarget + space.xs;

interface Props {
  /** From 0. */
  index: number;
  total: number;
  /**
   * Needs an `index` above 0 as well: on the first step the button is left out even if this is
   * given.
   */
  onBack?: () => void;
  /** Stands where there is no way back. */
  start?: ReactNode;
  /**
   * Disables the way back; the voice can still be switched.
   */
  busy?: boolean;
  muted: boolean;
  onToggleMuted: () => void;
  /**
   * Without the bar, a spacer takes its room and keeps the buttons at the two ends.
   */
  progress?: boolean;
}

export function OnboardingHeader({
  index,
  total,
  onBack,
  start,
  busy,
  muted,
  onToggleMuted,
  progress = true,
}: Props) {
  const { colors } = useTheme();
  const disc = { containerColor: colors.surface, iconColor: colors.onSurface, style: styles.disc };
  return (
    <View style={styles.header}>
      {index > 0 && onBack ? (
        <IconButton
          {...disc}
          accessibilityLabel={texts.back}
          disabled={busy}
          icon="arrow-right"
          onPress={() => onBack()}
          size={24}
        />
      ) : (
        (start ?? <View style={styles.empty} />)
      )}
      {progress ? <ProgressBar index={index} total={total} /> : <View style={styles.spacer} />}
      <IconButton
        {...disc}
        accessibilityLabel={muted ? texts.voiceOff : texts.voiceOn}
        icon={muted ? "volume-off" : "volume-high"}
        onPress={() => onToggleMuted()}
        size={22}
      />
    </View>
  );
}

function ProgressBar({ index, total }: Pick<Props, "index" | "total">) {
  const { colors } = useTheme();
  const fraction = onboardingProgress(index, total);
  // Starts at the present fraction, so the bar appears already filled to its place and moves just
  // on later changes.
  const filled = useSharedValue(fraction);
  useEffect(() => {
    filled.set(withTiming(fraction, easeOut(motion.standard)));
  }, [filled, fraction]);
  // The width is a share of the track: a fraction of 0.4 gives 40%.
  const fill = useAnimatedStyle(() => ({ width: `${filled.get() * 100}%` }));
  // People count from 1: `index` 0 of 5 is told as step 1 of 5, in the label as in the aria
  // values.
  const label = texts.progress(index + 1, total);
  return (
    <View
      accessible
      role="progressbar"
      aria-label={label}
      aria-valuemax={total}
      aria-valuemin={1}
      aria-valuenow={index + 1}
      style={styles.progress}
    >
      <AppText
        style={[styles.label, { backgroundColor: colors.surface, color: colors.onSurfaceVariant }]}
        variant="labelMedium"
      >
        {label}
      </AppText>
      <View style={[styles.track, { backgroundColor: colors.surface }]}>
        <Animated.View style={[styles.fill, { backgroundColor: colors.primary }, fill]} />
      </View>
    </View>
  );
}

/**
 * Where the layout direction is left to right, `row-reverse` puts the way back on the right, in
 * keeping with its arrow, and the fill grows from the right edge too.
 */
const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: space.xxs,
    minHeight: ONBOARDING_HEADER,
    paddingHorizontal: space.xs,
  },
  disc: { borderRadius: 20, height: 40, margin: space.xxs, width: 40 },
  empty: { width: touchTarget },
  spacer: { flex: 1 },
  progress: { alignItems: "center", flex: 1, flexDirection: "row-reverse", gap: space.sm },
  // The islet behind it is dark in both themes.
  label: { borderRadius: radius.pill, paddingHorizontal: space.xs, paddingVertical: space.xxs },
  track: { borderRadius: radius.pill, flex: 1, height: 6, overflow: "hidden" },
  fill: { borderRadius: radius.pill, bottom: 0, position: "absolute", right: 0, top: 0 },
});
