/*
 * Shows the text below the lens and the start button. The room for the text is reckoned beforehand
 * from the longest message, and the button keeps its place while hidden, so the lens does not jump
 * when the minute starts. While the exercise is ready but its audio is not, the preparation notice
 * stands in place of the message.
 */
import { StyleSheet, View } from "react-native";
import { clamp } from "@/core/clamp";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import { ExerciseAudioPreparation } from "@/readiness/guidance/ExerciseAudioPreparation";
import { nightButtonEdge, nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { GuidanceSaveFailure } from "@/readiness/room/GuidanceNotices";
import type { VisualMinute } from "./useVisualMinute";

const texts = appStrings.mentalExercises.visualFocus;
const LINE_HEIGHT = 27;
/**
 * The stage texts are taken from the object as a whole, so a new stage is measured without a
 * change here. A message shown from elsewhere must be added by hand.
 */
const MESSAGES = [texts.readyHint, texts.paused, texts.focusRunning, ...Object.values(texts.stages)];
const LONGEST_MESSAGE = Math.max(...MESSAGES.map((message) => message.length));

/** Room for the longest message, so that nothing moves when another one shows. */
function useInstructionHeight(): number {
  const { width, contentMaxWidth, fontScale } = useResponsiveLayout();
  // A font set smaller than normal does not shrink the room; a larger one widens it.
  const scale = Math.max(1, fontScale);
  // The upper bound of 320 matches the maxWidth of the instruction style; the two belong together.
  const textWidth = clamp(Math.min(width, contentMaxWidth) - 48, 180, 320);
  // An estimate of 10.5 per character, not a measurement. With 100 characters, scale 1 and a width
  // of 320, 1050 / 320 is rounded up to 4 lines, so 108. At scale 1.5 it is 5 lines of 40.5, so
  // 202.5, because the scale counts for the width and for the line height. Short texts still get
  // 60.
  return Math.max(60, Math.ceil((LONGEST_MESSAGE * 10.5 * scale) / textWidth) * LINE_HEIGHT * scale);
}

export function VisualFocusControls({ minute }: { minute: VisualMinute }) {
  const { state, immersive, guidance, message, start } = minute;
  const height = useInstructionHeight();
  // After the ready phase the audio's state no longer matters here, so a paused or running minute
  // shows its message in any case.
  const preparation = state.phase === "ready" ? guidance.preparationState : "ready";
  return (
    <View style={styles.controls}>
      <View style={[styles.instruction, { minHeight: height }]}>
        {/* In the message's room: a row of its own would push the start off a small phone. */}
        {preparation === "ready" ? (
          <AppText
            aria-live="polite"
            style={[styles.message, { color: state.phase === "paused" ? night.mist : night.secondary }]}
            variant="bodyLarge"
          >
            {message}
          </AppText>
        ) : (
          <ExerciseAudioPreparation
            color={night.secondary}
            onContinue={guidance.continueSilent}
            state={preparation}
          />
        )}
        <GuidanceSaveFailure guidance={guidance} />
      </View>
      <View aria-hidden={immersive} style={[styles.start, immersive && hiddenInPlace]}>
        <AppButton
          accessibilityHint={texts.startHint}
          accessibilityLabel={texts.start}
          buttonColor={night.pine}
          contentStyle={styles.button}
          disabled={!guidance.canStart}
          icon="eye-outline"
          mode="contained"
          onPress={start}
          style={nightButtonEdge}
          textColor={night.buttonText}
        >
          {texts.start}
        </AppButton>
      </View>
    </View>
  );
}

/**
 * The reversed row puts the button's icon after its label.
 */
const styles = StyleSheet.create({
  controls: { alignItems: "center", gap: space.xs, paddingHorizontal: space.xl },
  instruction: { justifyContent: "center", maxWidth: 320 },
  message: { lineHeight: LINE_HEIGHT, textAlign: "center" },
  start: { justifyContent: "center", minHeight: 58 },
  button: { flexDirection: "row-reverse", minHeight: 52, paddingHorizontal: space.md },
});
