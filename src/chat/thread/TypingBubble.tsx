import { Animated, Easing, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { between, glide, useMotion } from "@/companion/portrait/motions";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";

const texts = appStrings.smartWyla;
const PULSE_MS = 320;
const DOT_DELAYS_MS = [0, 160, 320];

/** He thinks during a call. */
export function TypingBubble({ slow }: { slow: boolean }) {
  const { colors } = useTheme();
  const isStill = useReduceMotion(true);
  return (
    <View
      accessible
      aria-label={slow ? texts.focusPreparing : texts.typing}
      aria-live="polite"
      style={[styles.bubble, { backgroundColor: colors.surfaceVariant }]}
    >
      <View aria-hidden style={styles.dots}>
        {DOT_DELAYS_MS.map((delay) => (
          <Dot color={colors.onSurfaceVariant} delay={delay} isStill={isStill} key={delay} />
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

function Dot({ color, delay, isStill }: { color: string; delay: number; isStill: boolean }) {
  const pulse = useMotion(isStill ? null : "pulse", (value) =>
    Animated.sequence([
      glide(value, 0, delay),
      Animated.loop(
        Animated.sequence([
          glide(value, 1, PULSE_MS, Easing.out(Easing.quad)),
          glide(value, 0, PULSE_MS, Easing.in(Easing.quad)),
        ]),
      ),
    ]),
  );
  return <Animated.View style={[styles.dot, { backgroundColor: color, opacity: between(pulse, 0.35, 1) }]} />;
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
