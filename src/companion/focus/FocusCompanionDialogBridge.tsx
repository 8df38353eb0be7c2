/*
 * Renders inside a dialog, reports through a callback whether that dialog is open and topmost, and
 * fades in a caption while it is visible.
 */
import { useLayoutEffect } from "react";
import { Animated, StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import { useFade } from "@/companion/speech/useFade";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { useReduceMotionSetting } from "@/core/kit/useReduceMotion";
import { AppText } from "@/core/look/AppText";

interface Props {
  visible: boolean;
  /** Whether the dialog is open, with no other over it. */
  onActiveChange(isActive: boolean): void;
  caption?: string | null;
}

/** Stands in the stop dialog: tells the companion of it, and shows what speaks for going on. */
export function FocusCompanionDialogBridge({ visible, onActiveChange, caption }: Props) {
  const isActive = useIsTopOverlayScope() && visible;
  // The cleanup also runs before each new run, so going from active to inactive reports false
  // twice, and unmounting while active still ends in false. A callback with a new identity on each
  // render would report false and then the value again each time, so pass a stable one.
  useLayoutEffect(() => {
    onActiveChange(isActive);
    return () => onActiveChange(false);
  }, [isActive, onActiveChange]);
  // Keyed by its text: another caption mounts anew and fades in from the start instead of swapping
  // words in place.
  return visible && caption ? <RescueCaption key={caption} text={caption} /> : null;
}

function RescueCaption({ text }: { text: string }) {
  const { primary } = useTheme().colors;
  const reduceMotion = useReduceMotionSetting(false);
  // Null means that the setting isn't known yet; until then the fade isn't switched on and counts
  // as still.
  const opacity = useFade(reduceMotion !== null, { inMs: 220, still: reduceMotion ?? true });
  return (
    <Animated.View
      aria-live="polite"
      style={[styles.caption, { backgroundColor: `${primary}12`, borderColor: `${primary}2E`, opacity }]}
    >
      <AppText variant="bodyMedium">{text}</AppText>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  caption: {
    alignSelf: "stretch",
    borderRadius: 18,
    borderWidth: 1,
    marginTop: 16,
    paddingHorizontal: 14,
    paddingVertical: 11,
  },
});
