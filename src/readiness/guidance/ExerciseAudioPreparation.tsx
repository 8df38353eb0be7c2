/*
 * Shows how the preparation of an exercise's sound stands and offers to go on without it. The
 * parent owns the state; this panel draws it and reports the touch through `onContinue`. The offer
 * stands both while loading and after a failure.
 */
import { StyleSheet, View } from "react-native";
import { ActivityIndicator } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import type { AudioPreparationState } from "./watchAudioPreparation";

const texts = appStrings.mentalExercises.guidance;

interface Props {
  state: AudioPreparationState;
  onContinue(): void;
  color: string;
}

/** It keeps its room when the sound is ready, so that nothing moves under the user's finger. */
export function ExerciseAudioPreparation({ state, onContinue, color }: Props) {
  // When ready, the panel is hidden from sight and from screen readers, and its button is disabled
  // so that the unseen area cannot be pressed.
  const isReady = state === "ready";
  return (
    <View aria-hidden={isReady} style={[styles.panel, isReady && hiddenInPlace]}>
      <View style={styles.status}>
        <View style={styles.slot}>
          {state === "loading" ? <ActivityIndicator color={color} size={18} /> : null}
        </View>
        <AppText
          aria-live={isReady ? "off" : "polite"}
          style={[styles.message, { color }]}
          variant="bodyMedium"
        >
          {state === "failed" ? texts.unavailable : texts.preparing}
        </AppText>
      </View>
      <AppButton disabled={isReady} onPress={onContinue} textColor={color}>
        {texts.continueSilent}
      </AppButton>
    </View>
  );
}

/**
 * The slot keeps its 24 by 24 when the spinner of 18 leaves it, so the message beside it does not
 * shift on a failure.
 */
const styles = StyleSheet.create({
  panel: { alignItems: "center" },
  status: { alignItems: "center", flexDirection: "row-reverse", gap: space.xs },
  slot: { alignItems: "center", height: 24, justifyContent: "center", width: 24 },
  message: { flexShrink: 1, lineHeight: 24, minHeight: 24, textAlign: "center" },
});
