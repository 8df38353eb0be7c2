/*
 * Puts together the round timer control: a slider for touch, keyboard and screen reader, the drawn
 * ring in two looks, and a centre that holds the children. Touches on the outer view go through
 * `useDialTouch`, whose drag progress takes the place of the running progress while it is set.
 * Keys and accessibility actions meet in `adjust`, which reports to the same callbacks. The
 * minutes themselves belong to the parent, so a change shows once it comes back through `value`
 * and `activeProgress`.
 */
import { type ReactNode, useEffect, useLayoutEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle, Defs, RadialGradient, Stop } from "react-native-svg";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import type { ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { DIAL_MIN_MINUTES, type DialInput, getDialTop } from "./dialDrag";
import { useDialLook, useDialPresence, useFirstUseHint } from "./dialMotions";
import { createDialTouch } from "./dialTouch";
import { stepTimerDialMinutes, TIMER_DIAL_CENTER_PLATE_RATIO } from "./timerDialGeometry";
import { TimerDialGraphics } from "./TimerDialGraphics";
import {
  getQuietAccent,
  getThemeDialPalette,
  type TimerDialAccent,
  type TimerDialPalette,
} from "./timerDialPalette";

/**
 * Room on each side of the plate for its shadow to fade out; the drawing would cut it off at the
 * edge otherwise.
 */
const PLATE_SHADOW_MARGIN = 14;
/**
 * Right and up lengthen the time, left and down shorten it. A key that is not listed gives
 * undefined and keeps its usual effect.
 */
const STEPS_BY_KEY: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

interface TimerDialProps extends DialInput {
  /** Goes before `activeProgress`, and moves the arc without drawing the rest of the dial. */
  followed?: ReadonlySignal<number>;
  isPaused: boolean;
  /**
   * Counts as true when left out. A hidden screen switches off the paused presence, so no motion
   * is asked for where nobody sees it.
   */
  isScreenVisible?: boolean;
  isQuietPresentation?: boolean;
  reduceMotionEnabled?: boolean;
  showFirstUseHint?: boolean;
  /**
   * Besides the colours this brings in the plate behind the readout, which is not drawn with the
   * theme's own palette.
   */
  paletteOverride?: TimerDialPalette;
  /**
   * Wins in both looks, so the ring keeps this accent while it goes from standard to quiet.
   */
  accentOverride?: TimerDialAccent;
  children?: ReactNode;
}

/** The ring that shows the time, and on which the user sets the length of focus. */
export function TimerDial(props: TimerDialProps) {
  const { value, maxMinutes, activeProgress, size, disabled, onChange, onChangeComplete, children } = props;
  const { isPaused, isScreenVisible = true, isQuietPresentation = false } = props;
  const { reduceMotionEnabled = false, showFirstUseHint = false } = props;
  const { paletteOverride, accentOverride } = props;
  const { label, increment, decrement, value: valueText } = appStrings.vererazu.timerDial;
  const theme = useTheme();
  // One upper end for the steps of `adjust` and for the range announced to screen readers, so the
  // two cannot disagree.
  const top = getDialTop(maxMinutes);

  // A disabled dial or reduced motion rules the hint out, whatever the caller asks. `stopHint`
  // goes to the touch handling so that a touch can end it.
  const { hint, stopHint } = useFirstUseHint(
    showFirstUseHint && !disabled && !reduceMotionEnabled,
    activeProgress,
  );
  const { ref, handlers, dragProgress } = useDialTouch(props, stopHint);
  const look = useDialLook(isQuietPresentation, reduceMotionEnabled);
  const presence = useDialPresence(isPaused && isScreenVisible, disabled, reduceMotionEnabled);

  const palette = paletteOverride ?? getThemeDialPalette(theme);
  // Shared by both looks, so that ring and knob lie exactly on each other while one fades into the
  // other. A drag to 0 is a real position and passes `??`; null alone falls back to the running
  // progress.
  const graphics = {
    size,
    disabled,
    hint,
    progress: dragProgress ?? activeProgress,
    followed: props.followed,
    knob: palette.knob,
    knobBorder: palette.knobBorder,
  };
  // Also the size of the box around the children, so the readout is laid out within the plate
  // whether or not that is drawn.
  const plate = size * TIMER_DIAL_CENTER_PLATE_RATIO;
  const plateArea = plate + 2 * PLATE_SHADOW_MARGIN;

  // Moves the value by one step in the given direction. Change, haptic tick and completion follow
  // at once, since a key or an action has no drag to wait for.
  function adjust(direction: number) {
    const next = stepTimerDialMinutes(value, direction, DIAL_MIN_MINUTES, top);
    // A step that leads nowhere stays silent: the parent hears no change and the user feels no
    // tick.
    if (disabled || next === value) return;
    onChange(next);
    lightImpactFeedback();
    onChangeComplete?.(next);
  }

  /** In a browser, where the accessibility actions do nothing. */
  const keys = {
    onKeyDown(event: { nativeEvent: { key: string }; preventDefault(): void }) {
      const direction = STEPS_BY_KEY[event.nativeEvent.key];
      // Direction is compared with undefined because it is a number, not a flag. Returning before
      // `preventDefault` leaves other keys, and a disabled dial, to the page.
      if (direction === undefined || disabled) return;
      // Keeps the arrow keys from scrolling the page while they turn the dial.
      event.preventDefault();
      adjust(direction);
    },
  };

  return (
    <View {...handlers} ref={ref} style={[styles.dial, { height: size, width: size }]}>
      {/* Beside the readout, not round it: a screen reader would take its button for a part of the slider. */}
      <View
        accessibilityActions={[
          { name: "increment", label: increment },
          { name: "decrement", label: decrement },
        ]}
        aria-disabled={disabled}
        aria-label={label}
        aria-valuemax={top}
        aria-valuemin={DIAL_MIN_MINUTES}
        aria-valuenow={value}
        aria-valuetext={valueText(value, top)}
        onAccessibilityAction={({ nativeEvent }) => {
          if (nativeEvent.actionName === "increment") adjust(1);
          else if (nativeEvent.actionName === "decrement") adjust(-1);
        }}
        accessible
        role="slider"
        tabIndex={disabled ? -1 : 0}
        {...keys}
        style={[StyleSheet.absoluteFill, { borderRadius: size / 2 }]}
      />
      <Animated.View style={[styles.layer, presence.settling]}>
        <Animated.View style={[styles.layer, presence.breathing]}>
          {look.drawsStandard ? (
            <Animated.View style={[styles.layer, { opacity: Animated.subtract(1, look.quietness) }]}>
              <TimerDialGraphics
                {...graphics}
                accent={accentOverride ?? { start: palette.accentStart, end: palette.accentEnd }}
                isQuiet={false}
                track={palette.dialTrack}
              />
            </Animated.View>
          ) : null}
          {look.drawsQuiet ? (
            <Animated.View style={[styles.layer, { opacity: look.quietness }]}>
              <TimerDialGraphics
                {...graphics}
                accent={accentOverride ?? getQuietAccent(theme, paletteOverride)}
                isQuiet
                track={palette.quietTrack}
              />
            </Animated.View>
          ) : null}
        </Animated.View>
      </Animated.View>
      <View style={[styles.center, { height: plateArea, width: plateArea }]}>
        {paletteOverride ? (
          <Animated.View style={[styles.layer, { opacity: look.quietness }]}>
            <Plate area={plateArea} palette={palette} size={plate} />
          </Animated.View>
        ) : null}
        <View style={[styles.content, { height: plate, width: plate }]}>{children}</View>
      </View>
    </View>
  );
}

/** Carries the readout over a scene that would make it hard to read. */
function Plate({ area, size, palette }: { area: number; size: number; palette: TimerDialPalette }) {
  // With a plate of 200 the area is 228 and the shadow's radius 114. It holds its strength up to
  // 0.72 of that, about 82 and still under the plate, then fades to nothing at 114, beyond the
  // plate's edge at 100. The plate's radius is half a unit short so that its border, one unit
  // wide, stays within `size`.
  const centre = area / 2;
  return (
    <Svg height={area} width={area}>
      <Defs>
        <RadialGradient cx="50%" cy="50%" id="plateShadow" r="50%">
          <Stop offset="0.72" stopColor={palette.shadow} stopOpacity={palette.useDarkSurface ? 0.2 : 0.12} />
          <Stop offset="1" stopColor={palette.shadow} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Circle cx={centre} cy={centre} fill="url(#plateShadow)" r={centre} />
      <Circle
        cx={centre}
        cy={centre}
        fill={palette.centerSurface}
        r={size / 2 - 0.5}
        stroke={palette.centerBorder}
        strokeWidth={1}
      />
    </Svg>
  );
}

/**
 * Ties one long-lived touch object to the component, so a gesture survives the renders that its
 * own progress causes.
 */
function useDialTouch(input: DialInput, onTouch: () => void) {
  const [dragProgress, setDragProgress] = useState<number | null>(null);
  // The initializer runs for the first mount's state alone; later props reach the object through
  // `update`.
  const [touch] = useState(() => createDialTouch(input, setDragProgress));
  // Without a dependency list this runs after every render, and before paint, so the next touch
  // event meets the current value, limits and callbacks.
  useLayoutEffect(() => touch.update(input, onTouch));
  // What `connect` returns becomes the cleanup of the effect.
  useEffect(() => touch.connect(), [touch]);
  return { ref: touch.attach, handlers: touch.handlers, dragProgress };
}

/**
 * `layer` ignores touches, so the stacked drawings never hide the slider below. `box-none` does
 * the same for the empty parts of the centre while the children can still be pressed.
 */
const styles = StyleSheet.create({
  // A mouse that turns the dial would select its digits, and the next turn would drag those.
  dial: { alignItems: "center", justifyContent: "center", userSelect: "none" },
  layer: { inset: 0, pointerEvents: "none", position: "absolute" },
  center: { alignItems: "center", justifyContent: "center", pointerEvents: "box-none" },
  content: { alignItems: "center", justifyContent: "center", pointerEvents: "box-none" },
});
