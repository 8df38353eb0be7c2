/*
 * Shows a low-volume bubble while `visible` is true. The anchor around it stays mounted either
 * way, so the hint can come and go without a shift in the layout.
 */
import { StyleSheet, View } from "react-native";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { space } from "@/core/look/theme";
import { wylaFocusStrings } from "@/core/texts/wylaFocusStrings";

/** Floats over what follows it and moves nothing. */
export function SpeechVolumeHint({ visible }: { visible: boolean }) {
  return (
    <View style={styles.anchor}>
      {visible ? (
        <View style={styles.hint}>
          <SpeechStatusBubble icon="volume-low" text={wylaFocusStrings.lowVolume} />
        </View>
      ) : null}
    </View>
  );
}

/**
 * The anchor has no height and the hint is absolute, so neither takes room. `zIndex` lifts the
 * bubble over later siblings, and `pointerEvents` lets touches through to them.
 */
const styles = StyleSheet.create({
  anchor: { alignSelf: "stretch", height: 0, pointerEvents: "none", zIndex: 10 },
  hint: {
    alignItems: "center",
    left: space.gutter,
    position: "absolute",
    right: space.gutter,
    top: space.xs,
  },
});
