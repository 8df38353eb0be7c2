/*
 * Draws a time bar that can be dragged or moved in steps by keys and accessibility actions, and
 * reports the wanted time in seconds. During a drag the level is held here and hides the given
 * position; on release it is cleared and the position shows again. The bar does not move the
 * player itself: it calls onSeek and shows whatever position its parent gives next.
 */
import { useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { radius, space, touchTarget } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { GuidedText } from "@/guided/kit/GuidedText";
import { layout } from "@/guided/kit/layout";
import { formatGuidedContentTime, PLAYBACK_SKIP_SECONDS } from "@/guided/playback/playbackRules";
import { useSliderTouch } from "@/sound/views/useSliderTouch";

const texts = appStrings.guidedContent;
/**
 * Half of this is the margin at both ends of the bar, so the knob stays inside the view at 0% and
 * at 100%.
 */
const KNOB = 16;
const STEPS_BY_KEY: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

interface Props {
  /** Seconds. */
  position: number;
  duration: number;
  /**
   * Takes the touches away and changes the colour. Keys and accessibility actions still call
   * onSeek, so the parent has to decide there too, as AudioControls does.
   */
  disabled: boolean;
  /** When the finger is lifted; until then only the knob and its time move. */
  onSeek: (seconds: number) => void;
}

/** Time runs to the right, in every language. */
export function SeekBar({ position, duration, disabled, onSeek }: Props) {
  const { colors } = useTheme();
  const area = useRef<View>(null);
  // A share of the duration, or null while nothing is dragged. 0 is a real level, the very start,
  // so it is compared with null and not tested for truth.
  const [dragged, setDragged] = useState<number | null>(null);
  const { panHandlers } = useSliderTouch(area, {
    show: setDragged,
    report(level, isDragging) {
      // Levels during the drag are passed over, so the player gets one seek for the whole gesture.
      // A release at 0.25 of 600 seconds asks for 150.
      if (isDragging) return;
      setDragged(null);
      onSeek(level * duration);
    },
  });

  // A position may run slightly past the duration: 601 of 600 would read 10:01 beside 10:00, so it
  // is cut to 600.
  const shown = dragged === null ? Math.min(position, duration) : dragged * duration;
  // A duration of 0, as before the length is known, would divide to NaN and spoil the style; it
  // gives 0%. 150 of 600 gives 25%.
  const percent = `${duration > 0 ? clamp(shown / duration, 0, 1) * 100 : 0}%` as const;
  const times = [formatGuidedContentTime(shown), formatGuidedContentTime(duration)] as const;
  const color = disabled ? colors.outline : colors.primary;
  // Starts from the position given by the parent, not from a level that is still being dragged.
  const step = (direction: number) => onSeek(position + direction * PLAYBACK_SKIP_SECONDS);
  /** In a browser, where the accessibility actions do nothing. */
  const keys = {
    onKeyDown(event: { nativeEvent: { key: string }; preventDefault(): void }) {
      const direction = STEPS_BY_KEY[event.nativeEvent.key];
      if (direction === undefined) return;
      // Keeps the browser from scrolling the page with the same arrow key. Other keys have
      // returned above, so Tab still moves the focus.
      event.preventDefault();
      step(direction);
    },
  };

  return (
    <View>
      <View
        {...(!disabled && panHandlers)}
        {...keys}
        accessibilityActions={[
          { name: "increment", label: texts.skipForward(PLAYBACK_SKIP_SECONDS) },
          { name: "decrement", label: texts.skipBack(PLAYBACK_SKIP_SECONDS) },
        ]}
        accessible
        aria-disabled={disabled}
        aria-label={texts.seekBar}
        aria-valuemax={Math.floor(duration)}
        aria-valuemin={0}
        aria-valuenow={Math.floor(shown)}
        aria-valuetext={texts.seekBarValue(...times)}
        onAccessibilityAction={({ nativeEvent }) => step(nativeEvent.actionName === "increment" ? 1 : -1)}
        ref={area}
        role="slider"
        style={styles.area}
        tabIndex={0}
      >
        <View style={[styles.track, { backgroundColor: `${colors.primary}2E` }]}>
          <View style={[styles.track, { backgroundColor: color, width: percent }]} />
        </View>
        <View style={[styles.knob, { backgroundColor: color, left: percent }]} />
      </View>
      <View aria-hidden style={styles.times}>
        {times.map((time, index) => (
          <GuidedText key={index} style={layout.figures} tone="muted" variant="labelMedium">
            {time}
          </GuidedText>
        ))}
      </View>
    </View>
  );
}

/**
 * The knob is drawn back by half its width, which puts its centre on the percentage. Track and
 * knob take no touches themselves, so these land on the area around them, the view that the ref
 * points to.
 */
const styles = StyleSheet.create({
  area: { height: touchTarget, justifyContent: "center", marginHorizontal: KNOB / 2, userSelect: "none" },
  track: { borderRadius: radius.pill, height: 6, pointerEvents: "none" },
  knob: {
    borderRadius: KNOB / 2,
    height: KNOB,
    marginLeft: -KNOB / 2,
    pointerEvents: "none",
    position: "absolute",
    width: KNOB,
  },
  times: {
    flexDirection: "row",
    justifyContent: "space-between",
    marginHorizontal: KNOB / 2,
    marginTop: -space.sm,
    pointerEvents: "none",
  },
});
