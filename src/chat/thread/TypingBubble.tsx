/*
 * Shows three pulsing dots in a bubble while an answer is awaited, and adds a line of text when
 * the wait is slow. The dots share one curve, each shifted by a share of the round, so that they
 * swell one after the other. Screen readers get a single label for the bubble, and the dots are
 * hidden from them.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { createEndlessMotion } from "@/platform/view/endlessMotion";

const texts = appStrings.smartWyla;
/**
 * Made once at module level, because each is a hook and must stay the same function between
 * renders.
 */
const useFirstPulse = createPulse(0);
const useSecondPulse = createPulse(1 / 4);
const useThirdPulse = createPulse(1 / 2);

/** He thinks during a call. */
export function TypingBubble({ slow }: { slow: boolean }) {
  const { colors } = useTheme();
  const moves = !useReduceMotion(true);
  const pulses = [useFirstPulse(moves), useSecondPulse(moves), useThirdPulse(moves)];
  return (
    <View
      accessible
      aria-label={slow ? texts.focusPreparing : texts.typing}
      aria-live="polite"
      style={[styles.bubble, { backgroundColor: colors.surfaceVariant }]}
    >
      <View aria-hidden style={styles.dots}>
        {pulses.map((pulse, index) => (
          <Animated.View
            key={index}
            style={[styles.dot, { backgroundColor: colors.onSurfaceVariant }, pulse]}
          />
        ))}
      </View>
      {slow ? (
        <AppText style={{ color: colors.onSurfaceVariant }} variant="bodyMedium">
          {texts.focusPreparing}
        </AppText>
      ) : null}
    </View>
  );
}

/** `delay` is a share of the round. */
function createPulse(delay: number) {
  function curve(share: number) {
    // Adding 1 keeps the value from going negative, as `%` keeps the sign. With a delay of 1/4,
    // share 0 gives time 0.75.
    const time = (share + 1 - delay) % 1;
    // A parabola that is 0 at both ends of the round and 1 in the middle, so the loop closes
    // without a jump. Time 0.75 gives 4 × 0.75 × 0.25 = 0.75.
    return 4 * time * (1 - time);
  }
  return createEndlessMotion({ roundMs: 640, curve, opacity: [0.35, 1] });
}

const styles = StyleSheet.create({
  bubble: {
    alignItems: "center",
    alignSelf: "flex-end",
    borderRadius: radius.row,
    flexDirection: "row-reverse",
    gap: space.xs,
    minHeight: 40,
    paddingHorizontal: space.md,
  },
  dots: { flexDirection: "row-reverse", gap: 5 },
  dot: { borderRadius: 4, height: 7, width: 7 },
});
