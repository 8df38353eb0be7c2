/*
 * Draws the loading mark with an optional label and message, either inline or filling its parent.
 * `showCopy` changes only the opacity of the words: unseen, they still keep their place in the
 * layout and stay in the progressbar's accessible name. The reduced-motion setting is read here
 * and steers both the mark and the fade of the words.
 */
import { useEffect, useState } from "react";
import { Animated, Easing, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { useNativeDriver } from "@/platform/view/animation";
import { VererazuLoadingMark } from "./VererazuLoadingMark";

interface Props {
  /**
   * Reaches the mark alone; the fade of the words doesn't depend on it.
   */
  active?: boolean;
  color?: string;
  /**
   * Stands above the message, in the mark's colour, and comes first in the accessible name.
   */
  label?: string;
  markSize?: number;
  message?: string;
  onMarkLoaded?: () => void;
  showCopy?: boolean;
  style?: StyleProp<ViewStyle>;
  textColor?: string;
  variant?: "inline" | "fullscreen";
}

/** The app's one loading indicator: the breathing mark, with a few words below it where they help. */
export function CalmLoadingState({
  active = true,
  color = "#326B57",
  label,
  markSize = 68,
  message,
  onMarkLoaded,
  showCopy = true,
  style,
  textColor = "#284F40",
  variant = "inline",
}: Props) {
  const reduceMotion = useReduceMotion();
  const copyOpacity = useCopyOpacity(showCopy, reduceMotion);
  const isFullscreen = variant === "fullscreen";
  // Leaves 17 on each side of the mark: the default 68 gets a box of 102.
  const markBox = markSize + 34;
  return (
    <View
      accessible
      role="progressbar"
      aria-live="polite"
      aria-label={[label, message].filter(Boolean).join(". ")}
      style={[isFullscreen ? styles.fullscreen : styles.inline, style]}
    >
      <View style={[styles.mark, { height: markBox, width: isFullscreen ? "100%" : markBox }]}>
        <VererazuLoadingMark
          active={active}
          onReady={onMarkLoaded}
          reduceMotionEnabled={reduceMotion}
          size={markSize}
          ink={color}
        />
      </View>
      <Animated.View
        style={[
          styles.copy,
          // Placed from the middle, so that the words never move the mark.
          isFullscreen && [styles.fullscreenCopy, { marginTop: markSize / 2 + 28 }],
          { opacity: copyOpacity },
        ]}
      >
        {label ? <AppText style={[styles.label, { color }]}>{label}</AppText> : null}
        {message ? <AppText style={[styles.message, { color: textColor }]}>{message}</AppText> : null}
      </Animated.View>
    </View>
  );
}

function useCopyOpacity(isShown: boolean, reduceMotion: boolean) {
  // Created once and kept across renders. It starts at its target, so words shown from the start
  // don't fade in.
  const [opacity] = useState(() => new Animated.Value(isShown ? 1 : 0));
  useEffect(() => {
    const fade = Animated.timing(opacity, {
      toValue: isShown ? 1 : 0,
      duration: reduceMotion ? 100 : 260,
      easing: Easing.out(Easing.cubic),
      useNativeDriver,
    });
    fade.start();
    // Stopping leaves the value where it is, so a fade reversed midway goes on from the opacity it
    // had reached.
    return () => fade.stop();
  }, [isShown, opacity, reduceMotion]);
  return opacity;
}

/**
 * In fullscreen the copy's top edge sits at half the height plus `markSize / 2 + 28`: for a mark
 * of 168 that is 112 below the middle, 28 under the mark's edge.
 */
const styles = StyleSheet.create({
  inline: { alignItems: "center", justifyContent: "center" },
  fullscreen: { flex: 1, alignItems: "center", justifyContent: "center" },
  mark: { alignItems: "center", justifyContent: "center" },
  copy: { alignItems: "center", pointerEvents: "none" },
  fullscreenCopy: { position: "absolute", top: "50%", left: 28, right: 28 },
  label: { textAlign: "center", fontFamily: fontFamilies.extraBold, fontSize: 13, letterSpacing: 0.4 },
  message: { textAlign: "center", fontFamily: fontFamilies.bold, fontSize: 16, lineHeight: 26 },
});
