/*
 * Shows a volume level as a filled track with a knob and lets touch, arrow keys and accessibility
 * actions change it. The parent owns the value; a shared copy of it places the knob and fill, so
 * they can follow a finger without waiting for a render. Touches go through useSliderTouch, the
 * other two inputs through one step function.
 */
import { useEffect, useRef } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, { useAnimatedStyle, useSharedValue } from "react-native-reanimated";
import { clamp } from "@/core/clamp";
import { radius, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { useSliderTouch } from "./useSliderTouch";

const STEP = 0.1;
const STEPS_BY_KEY: Record<string, number> = {
  ArrowRight: STEP,
  ArrowUp: STEP,
  ArrowLeft: -STEP,
  ArrowDown: -STEP,
};
const KNOB = 20;

interface Props {
  /** 0 to 1. */
  value: number;
  /** While the knob is dragged, once in each frame at the most. */
  onChange: (level: number) => void;
  accessibilityLabel?: string;
}

/** Loud is right, in every language. It stands in lists and sheets that are dragged themselves. */
export function VolumeSlider({
  value,
  onChange,
  accessibilityLabel = appStrings.ambientAudio.volume.label,
}: Props) {
  const { colors } = useTheme();
  const area = useRef<View>(null);
  const level = useSharedValue(value);
  const width = useSharedValue(0);
  const { touch, panHandlers } = useSliderTouch(area, { show: (next) => level.set(next), report: onChange });
  // The shared level takes its start from the first render only, so later values must be handed on
  // here. During a drag follow ignores them; otherwise an older value coming back from the parent
  // would pull the knob from under the finger.
  useEffect(() => touch.follow(value), [touch, value]);

  // Counts from the parent's value and stops at the ends: 0.95 plus 0.1 gives 1. The knob moves at
  // once, before the parent has answered.
  function step(by: number) {
    const next = clamp(value + by, 0, 1);
    level.set(next);
    onChange(next);
  }

  /** In a browser, where the accessibility actions do nothing. */
  const keys = {
    onKeyDown(event: { nativeEvent: { key: string }; preventDefault(): void }) {
      const by = STEPS_BY_KEY[event.nativeEvent.key];
      // Other keys leave before preventDefault, so Tab still moves the focus on.
      if (by === undefined) return;
      event.preventDefault();
      step(by);
    },
  };

  // The fill is as wide as the track and slides left under its clipped edge: level 0.25 on 200
  // points shifts it by -150 and leaves 50 showing. Both parts stay hidden until a layout has
  // given a width.
  const fill = useAnimatedStyle(() => ({
    opacity: width.get() > 0 ? 1 : 0,
    transform: [{ translateX: (level.get() - 1) * width.get() }],
  }));
  // Half the knob is taken off to centre it on the level: 0.25 of 200 points gives 50 - 10 = 40.
  const knob = useAnimatedStyle(() => ({
    opacity: width.get() > 0 ? 1 : 0,
    transform: [{ translateX: level.get() * width.get() - KNOB / 2 }],
  }));
  const { increase, decrease, percentage } = appStrings.ambientAudio.volume;
  const percent = Math.round(value * 100);
  return (
    <View
      ref={area}
      {...panHandlers}
      accessible
      role="slider"
      tabIndex={0}
      aria-label={accessibilityLabel}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={percent}
      aria-valuetext={percentage(percent)}
      accessibilityActions={[
        { name: "increment", label: increase },
        { name: "decrement", label: decrease },
      ]}
      onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === "increment" ? STEP : -STEP)}
      {...keys}
      onLayout={({ nativeEvent }) => width.set(Math.max(1, nativeEvent.layout.width))}
      style={styles.area}
    >
      <View style={[styles.track, { backgroundColor: colors.surfaceVariant }]}>
        <Animated.View style={[styles.fill, { backgroundColor: colors.primary }, fill]} />
      </View>
      <Animated.View
        style={[styles.knob, { backgroundColor: colors.surface, borderColor: colors.primary }, knob]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  area: { height: touchTarget, justifyContent: "center", marginHorizontal: 10 },
  track: { borderRadius: radius.pill, height: 7, overflow: "hidden", pointerEvents: "none" },
  fill: { borderRadius: radius.pill, height: 7 },
  knob: {
    borderRadius: KNOB / 2,
    borderWidth: 3,
    height: KNOB,
    left: 0,
    pointerEvents: "none",
    position: "absolute",
    width: KNOB,
  },
});
