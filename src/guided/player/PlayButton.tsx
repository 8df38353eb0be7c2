/*
 * Draws the round main button and turns a press into a retry or a call to play. Icon, label and
 * action are taken from one answer of getMainControl, so what the button shows and what it does
 * stay together.
 */
import { StyleSheet } from "react-native";
import { Icon, TouchableRipple, useTheme } from "react-native-paper";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { useSingleTap } from "@/core/kit/useSingleTap";
import type { PlaybackView } from "@/guided/guidedViews";
import { getMainControl } from "./playbackWords";

export function PlayButton({ id, playback, size }: { id: string; playback: PlaybackView; size: number }) {
  const { colors } = useTheme();
  const once = useSingleTap();
  const { icon, label, isRetry } = getMainControl(playback);
  function press() {
    lightImpactFeedback();
    // Pausing and taking back a pending play also go through playItem; the button does not tell
    // them apart.
    return isRetry ? playback.retryPlayback(id) : playback.playItem(id);
  }
  return (
    <TouchableRipple
      aria-label={label}
      borderless
      onPress={once(press)}
      role="button"
      style={[
        styles.button,
        { backgroundColor: colors.primary, borderRadius: size / 2, height: size, width: size },
      ]}
    >
      <Icon color={colors.onPrimary} size={size * 0.55} source={icon} />
    </TouchableRipple>
  );
}

const styles = StyleSheet.create({ button: { alignItems: "center", justifyContent: "center" } });
