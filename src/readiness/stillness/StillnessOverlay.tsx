/*
 * Chooses by phase what is shown around the stillness: the setup sheet with its prepare button, a
 * card that offers another try after an interruption, or the closing card. It holds no state and
 * decides nothing about the run; each button calls a function of the Stillness object, whose next
 * phase brings the next view.
 */
import { ScrollView, StyleSheet } from "react-native";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { AppButton } from "@/core/kit/AppButton";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { ExerciseFinishAction } from "@/readiness/finish/ExerciseFinishAction";
import { ExerciseAudioPreparation } from "@/readiness/guidance/ExerciseAudioPreparation";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import { RoomButton, RoomCard } from "@/readiness/room/RoomCard";
import { isClosingClip } from "./disconnectClips";
import { DisconnectSetupSheet } from "./DisconnectSetupSheet";
import type { Stillness } from "./useStillness";

const texts = appStrings.mentalExercises.disconnect;

/** What stands before and after the stillness. */
export function StillnessOverlay({ phase, durationSeconds, guidance, choose, prepare, restart }: Stillness) {
  // The button stays locked until guidance.canStart is true. Until then the sheet also shows how
  // far the audio is, with a way to go on in silence, so that a clip that does not load cannot
  // keep the user from starting.
  if (phase === "setup") {
    return (
      <>
        <ScrollView contentContainerStyle={styles.column}>
          <DisconnectSetupSheet onSelect={choose} selected={durationSeconds} />
          {guidance.canStart ? null : (
            <ExerciseAudioPreparation
              color={night.text}
              onContinue={guidance.continueSilent}
              state={guidance.preparationState}
            />
          )}
        </ScrollView>
        <RoomButton disabled={!guidance.canStart} label={texts.prepare} onPress={prepare} />
      </>
    );
  }
  if (phase === "interrupted") {
    return (
      <ScrollView>
        <RoomCard body={texts.interruptedBody} title={texts.interruptedTitle}>
          <RoomButton icon="refresh" label={texts.retry} onPress={restart} />
        </RoomCard>
      </ScrollView>
    );
  }
  // Every phase but setup and interrupted ends up here, holding and running too, so the overlay
  // must not be mounted during those two. The closing line appears just when guidance has put endA
  // or endB into its caption, which means it was not heard. A null caption or an earlier line
  // fails isClosingClip and leaves the card alone.
  return (
    <KeyboardAwareScrollView contentContainerStyle={styles.column}>
      {isClosingClip(guidance.caption) ? (
        <AppText style={styles.closing} variant="bodyLarge">
          {texts.captions[guidance.caption]}
        </AppText>
      ) : null}
      <RoomCard body={texts.completeBody} title={texts.completeTitle}>
        <ExerciseFinishAction label={texts.startFocus} tone="night" />
        <AppButton onPress={restart} textColor={night.sage}>
          {texts.again}
        </AppButton>
      </RoomCard>
    </KeyboardAwareScrollView>
  );
}

const styles = StyleSheet.create({
  column: { gap: space.sm },
  closing: { color: night.text, lineHeight: 28, paddingHorizontal: space.xs, textAlign: "center" },
});
