/*
 * Opens the achievements page and draws attention to news with two halos, one for unseen insights
 * and one for progress. Each halo has its own animated value, driven by an effect that starts a
 * pulse and hands React the cleanup. An insight leaves a lasting mark and holds progress pulses
 * back; focus suppresses both.
 */
import { useEffect, useRef, useState } from "react";
import { AccessibilityInfo, Animated, Easing, Pressable, StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { HeaderDisc } from "@/core/kit/HeaderDisc";
import { openPage } from "@/core/kit/pageNavigation";
import { appStrings } from "@/core/texts/appStrings";
import { useHasActiveIntentionSession, useIntentions } from "@/intentions/IntentionsProvider";
import { useNativeDriver } from "@/platform/view/animation";

const texts = appStrings.navigation;

/** The way from home to the statistics. It stays quiet during focus. */
export function AchievementsButton() {
  const { colors } = useTheme();
  const hasInsight = useIntentions((intentions) => intentions.unseenAchievementInsights.length > 0);
  const pulseId = useIntentions((intentions) => intentions.achievementProgressPulseId);
  const isFocusing = useHasActiveIntentionSession();
  // Turns true again when focus ends with an insight still unseen, which starts the insight pulse
  // at that moment.
  const isMarked = hasInsight && !isFocusing;
  const [insight] = useState(() => new Animated.Value(0));
  const [progress] = useState(() => new Animated.Value(0));
  // Starts with the current id, so mounting the button does not pulse for progress made earlier.
  const seenPulseId = useRef(pulseId);

  useEffect(() => {
    if (!isMarked) return;
    // A function, so that each of the two beats gets animations of its own. Together with the
    // pause they last 190 + 250 + 60 + 190 + 250 = 940 ms.
    const beat = () => [move(insight, 1, 190), move(insight, 0, 250)];
    return pulse(insight, [...beat(), Animated.delay(60), ...beat()]);
  }, [insight, isMarked]);

  useEffect(() => {
    if (seenPulseId.current === pulseId) return;
    // Noted before the check for focus, so an id that arrives during focus or beside a mark is
    // used up and not played later. If either state changes in the middle of a pulse, the cleanup
    // ends it and the rerun stops at the comparison above.
    seenPulseId.current = pulseId;
    if (!isFocusing && !isMarked) return pulse(progress, [move(progress, 1, 230), move(progress, 0, 420)]);
  }, [isFocusing, isMarked, progress, pulseId]);

  const halo = [styles.halo, { borderColor: colors.primary }];
  return (
    <Pressable
      aria-label={isMarked ? texts.achievementsWithInsight : texts.achievements}
      hitSlop={10}
      onPress={() => {
        lightImpactFeedback();
        openPage("/achievements");
      }}
      role="button"
      style={({ pressed }) => pressed && styles.pressed}
    >
      <Animated.View style={[halo, swell(progress, [0, 0.42], [1.02, 1.18])]} testID="progress-halo" />
      {isMarked ? (
        <>
          <Animated.View style={[halo, swell(insight, [0.2, 0.5], [1.06, 1.24])]} testID="insight-halo" />
          <View
            style={[
              styles.tint,
              { backgroundColor: `${colors.primary}24`, borderColor: `${colors.primary}66` },
            ]}
          />
        </>
      ) : null}
      <HeaderDisc>
        <Icon color={colors.primary} size={22} source="chart-timeline-variant-shimmer" />
      </HeaderDisc>
      {isMarked ? (
        <View style={[styles.dot, { backgroundColor: colors.primary, borderColor: colors.surface }]} />
      ) : null}
    </Pressable>
  );
}

function move(value: Animated.Value, toValue: number, duration: number) {
  return Animated.timing(value, { toValue, duration, easing: Easing.out(Easing.cubic), useNativeDriver });
}

/** Plays the steps unless the system wants no motion; answers how to bring the halo to rest. */
function pulse(value: Animated.Value, steps: Animated.CompositeAnimation[]): () => void {
  const sequence = Animated.sequence(steps);
  // The setting is read asynchronously, so the cleanup may run before the answer arrives. Without
  // this flag the sequence would then start with nobody left to stop it. If the setting cannot be
  // read, nothing plays.
  let isWanted = true;
  AccessibilityInfo.isReduceMotionEnabled().then(
    (isReduced) => isWanted && !isReduced && sequence.start(),
    () => undefined,
  );
  return () => {
    isWanted = false;
    sequence.stop();
    // Stopping alone would leave the halo at whatever size and brightness it had reached.
    value.setValue(0);
  };
}

/**
 * Maps 0 to the first of each pair and 1 to the second. At rest the progress halo is therefore
 * invisible, while the insight halo keeps an opacity of 0.2 as part of the mark.
 */
function swell(value: Animated.Value, opacities: number[], scales: number[]) {
  return {
    opacity: value.interpolate({ inputRange: [0, 1], outputRange: opacities }),
    transform: [{ scale: value.interpolate({ inputRange: [0, 1], outputRange: scales }) }],
  };
}

const styles = StyleSheet.create({
  pressed: { opacity: 0.72 },
  halo: { borderRadius: 29, borderWidth: 2, inset: -3, pointerEvents: "none", position: "absolute" },
  tint: { borderRadius: 26, borderWidth: 1, inset: 0, position: "absolute" },
  dot: { borderRadius: 6, borderWidth: 2, height: 11, left: 2, position: "absolute", top: 2, width: 11 },
});
