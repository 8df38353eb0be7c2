import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { usePowerSaving } from "@/core/look/PowerSavingContext";
import { useHome } from "@/home/session/useHome";
import { TIMER_START_BUTTON_MAX_SCALE, TIMER_START_HALO_MAX_SCALE } from "@/home/timer/timerDialFitting";
import { useBreath } from "@/home/timer/useBreath";
import { RoundButton } from "./RoundButton";

const BREATH_MS = 1900;

/** The round button on the dial; it breathes while a cycle waits to begin. */
export function StartButton({ size, haloSize }: { size: number; haloSize: number }) {
  const { timer, isFocused, reduceMotion } = useHome();
  const powerSaving = usePowerSaving();
  const { colors } = useTheme();
  const invites = timer.isReady && timer.status === "idle" && isFocused && !reduceMotion && !powerSaving;
  const breath = useBreath(invites, BREATH_MS);

  const scaleTo = (most: number) => breath.interpolate({ inputRange: [0, 1], outputRange: [1, most] });
  return (
    <Animated.View style={{ transform: [{ scale: scaleTo(TIMER_START_BUTTON_MAX_SCALE) }] }}>
      <View style={styles.frame}>
        <Animated.View
          style={[
            styles.halo,
            {
              backgroundColor: colors.primary,
              borderRadius: haloSize / 2,
              height: haloSize,
              opacity: breath.interpolate({ inputRange: [0, 1], outputRange: [0.2, 0.06] }),
              transform: [{ scale: scaleTo(TIMER_START_HALO_MAX_SCALE) }],
              width: haloSize,
            },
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
