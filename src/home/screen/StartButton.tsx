/*
 * Wraps the round button in two endless motions, one for the button and one for the halo behind
 * it. Both start and stop on the same condition, so they breathe together.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { useHome } from "@/home/session/useHome";
import { TIMER_START_BUTTON_MAX_SCALE, TIMER_START_HALO_MAX_SCALE } from "@/home/timer/timerDialFitting";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";
import { RoundButton } from "./RoundButton";

const REST_MS = 400;

/**
 * Shared by both motions, so that their rounds last equally long and they swell at the same
 * moment.
 */
const breath = { roundMs: 3800, curve: thereAndBack };
/**
 * Built once at module level, since a hook made during render would be a new one each time.
 */
const useButtonBreath = createEndlessMotion({ ...breath, scale: [1, TIMER_START_BUTTON_MAX_SCALE] });
/**
 * The halo sits inside the breathing frame, so its scale comes on top of the button's, while its
 * opacity falls from 0.2 to 0.06 as it grows.
 */
const useHaloBreath = createEndlessMotion({
  ...breath,
  opacity: [0.2, 0.06],
  scale: [1, TIMER_START_HALO_MAX_SCALE],
});

/** The round button on the dial; it breathes while a cycle waits to begin. */
export function StartButton({ size, haloSize }: { size: number; haloSize: number }) {
  const { timer, isFocused, reduceMotion } = useHome();
  const powerSaving = usePowerSaving();
  const { colors } = useTheme();
  // A paused timer is not idle, so its button stays still.
  const invites = timer.isReady && timer.status === "idle" && isFocused && !reduceMotion && !powerSaving;
  // Under a dialog it comes to rest without a jump.
  const isUncovered = useIsTopOverlayScope(null);
  // The 400 ms apply under an overlay; when the breathing ends because the timer starts, the value
  // is 0.
  const easeMs = isUncovered ? 0 : REST_MS;
  const breathing = useButtonBreath(invites && isUncovered, easeMs);
  const haloBreathing = useHaloBreath(invites && isUncovered, easeMs);

  return (
    <Animated.View style={breathing}>
      <View style={styles.frame}>
        <Animated.View
          style={[
            styles.halo,
            {
              backgroundColor: colors.primary,
              borderRadius: haloSize / 2,
              height: haloSize,
              width: haloSize,
            },
            haloBreathing,
          ]}
        />
        <RoundButton size={size} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: { alignItems: "center", justifyContent: "center" },
  halo: { pointerEvents: "none", position: "absolute" },
});
