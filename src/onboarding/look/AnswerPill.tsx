/*
 * Draws one answer as a pressable pill that fades and rises into place, and fades out again
 * without giving up its room. `shown` drives a single shared value from 0 to 1, from which both
 * opacity and offset are read. Selection belongs to the parent: a press only calls `onPress`, and
 * the look changes when `selected` comes back changed.
 */
import { useEffect } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon } from "react-native-paper";
import Animated, {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from "react-native-reanimated";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { fontFamilies, space } from "@/core/look/theme";
import { answerSurface } from "./answerSurface";
import { alwaysEaseOut } from "./easeOut";
import { onboardingSceneColors as colors } from "./sceneColors";

const STAGGER_MS = 70;

interface Props {
  label: string;
  detail?: string;
  icon?: string;
  /** Its place in the list: the pills rise one after another. */
  order?: number;
  shown: boolean;
  selected?: boolean;
  disabled?: boolean;
  /** One of several that can be chosen together. */
  multiple?: boolean;
  /** A side answer, without a surface. */
  quiet?: boolean;
  onPress: () => void;
}

/** An answer to the companion. It holds its place while it is hidden. */
export function AnswerPill({
  label,
  detail,
  icon,
  order = 0,
  shown,
  selected = false,
  disabled = false,
  multiple = false,
  quiet = false,
  onPress,
}: Props) {
  // Under reduced motion the pill stays where it is and only fades.
  const rise = useReduceMotion() ? 0 : 10;
  // It starts at its goal, so a pill that is mounted as shown is there at once, without a fade.
  const visibility = useSharedValue(shown ? 1 : 0);
  useEffect(() => {
    // Only a fully hidden pill waits for its turn: order 3 starts after 210 ms. Hiding, or coming
    // back halfway through a fade, starts at once.
    const delay = shown && visibility.get() === 0 ? order * STAGGER_MS : 0;
    const move = withTiming(shown ? 1 : 0, alwaysEaseOut(shown ? 380 : 220));
    // The delay needs `ReduceMotion.Never` of its own beside that of the timing, or the stagger
    // would follow the system setting while the fade does not.
    visibility.set(withDelay(delay, move, ReduceMotion.Never));
  }, [visibility, shown, order]);
  // With a rise of 10, a visibility of 0.5 puts the pill 5 below its place. The clamp keeps it
  // from going above that place should the value pass 1.
  const motion = useAnimatedStyle(() => ({
    opacity: visibility.get(),
    transform: [{ translateY: Math.max(0, 1 - visibility.get()) * rise }],
  }));

  // A browser's button is pressed, never selected.
  const state = multiple
    ? ({ role: "checkbox", "aria-checked": selected } as const)
    : ({ role: "button", "aria-selected": selected, "aria-pressed": selected } as const);
  // A hidden pill still takes up its room, so it is disabled as soon as `shown` turns false,
  // before the fade has ended. The spoken label joins both texts, since `aria-label` replaces what
  // is read from the children.
  return (
    <Animated.View style={motion}>
      <Pressable
        {...state}
        aria-label={detail ? `${label}. ${detail}` : label}
        disabled={!shown || disabled}
        onPress={() => onPress()}
        pressRetentionOffset={16}
        style={({ pressed }) => [
          answerSurface(selected, pressed, quiet),
          styles.pill,
          pressed && styles.pressed,
        ]}
      >
        {icon ? <Icon color={selected ? colors.gold : colors.inkSoft} size={20} source={icon} /> : null}
        <View style={styles.texts}>
          <AppText style={[styles.label, quiet && styles.quietLabel]}>{label}</AppText>
          {detail ? <AppText style={styles.detail}>{detail}</AppText> : null}
        </View>
        {multiple ? (
          <Icon
            color={selected ? colors.gold : colors.inkDim}
            size={22}
            source={selected ? "check-circle" : "circle-outline"}
          />
        ) : null}
      </Pressable>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  pill: { gap: space.sm, minHeight: 52, paddingHorizontal: space.lg, paddingVertical: space.xs },
  pressed: { transform: [{ scale: 0.98 }] },
  texts: { flex: 1 },
  label: { color: colors.ink, fontFamily: fontFamilies.medium, fontSize: 16, lineHeight: 24 },
  quietLabel: { color: colors.inkSoft },
  detail: { color: colors.inkSoft, fontFamily: fontFamilies.regular, fontSize: 13, lineHeight: 19 },
});
