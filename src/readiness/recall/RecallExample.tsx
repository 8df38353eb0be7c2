/*
 * Lets one recall pause be tried: a card with a start button, a mute button and a portrait that
 * introduces the exercise, and a full-screen modal while the pause runs. The cue player owns the
 * stage, and the modal is open while that stage is not idle and the card is active. The stop
 * button, the back action, the modal's close request and the loss of active all end in the
 * player's stop. The introduction belongs to the separate companion voice, which is stopped before
 * the player starts.
 */
import { useEffect, useState } from "react";
import { Modal, Pressable, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { companionScale, helpBodyHeight } from "@/companion/floating/companionSizes";
import { CompanionPortrait } from "@/companion/portrait/CompanionPortrait";
import { companionClip } from "@/companion/voice/companionClips";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { AppButton } from "@/core/kit/AppButton";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { lightImpactFeedback } from "@/core/kit/hapticFeedback";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { useScreenAwake } from "@/core/kit/useScreenAwake";
import { AppText } from "@/core/look/AppText";
import { space, touchTarget } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { GuidanceMuteButton } from "@/readiness/guidance/GuidanceMuteButton";
import { SpeechVolumeHint } from "@/readiness/guidance/SpeechVolumeHint";
import { ExerciseGlassSurface } from "@/readiness/look/exerciseSurfaces";
import { FailureLine } from "./FailureLine";
import { useRecallCuePlayer } from "./useRecallCuePlayer";

const { recall: texts, companion } = appStrings.mentalExercises;

interface Props {
  focused: boolean;
  /** It may run. */
  active: boolean;
  /**
   * Called once loading is over, even if it failed, so that the parent is not left waiting. It is
   * called again when the function passed in changes, so it has to bear repeats.
   */
  onPrepared(): void;
  /**
   * Offered only after a failure. Nothing is prepared again in here, so the parent has to bring
   * that about.
   */
  onRetry(): void;
}

/** One pause to try, as it will come in a round. It obeys the companion's mute switch. */
export function RecallExample({ focused, active, onPrepared, onRetry }: Props) {
  const { colors } = useTheme();
  const voice = useCompanionVoice(focused);
  const player = useRecallCuePlayer({ rehearsal: true, muted: voice.muted });
  const { stage, stop } = player;
  // Both the player and the companion voice have to be ready; going by one alone would enable the
  // start button too early.
  const isLoading = player.preparationState === "loading" || !voice.ready;
  const hasFailed = player.preparationState === "failed" || player.playbackFailed;
  // Including active closes the modal in the very render in which it turns false, before the
  // effect below has stopped the player.
  const isRunning = active && stage !== "idle";
  useEffect(() => {
    if (!isLoading) onPrepared();
  }, [isLoading, onPrepared]);
  useEffect(() => {
    // Hiding the modal does not end the pause: without this the player would go on unseen.
    if (!active) stop();
  }, [active, stop]);
  useScreenAwake(isRunning, "readiness-recall");
  useBackAction(isRunning, stop);

  const { width, height, fontScale } = useResponsiveLayout();
  // Both portraits are fractions of this height: a body of 360 gives 100 on the card and about 157
  // in the modal.
  const body = helpBodyHeight({ height, top: 0, footer: 0, scale: companionScale(width, height, fontScale) });
  const label = voice.muted ? texts.rehearseMuted : texts.rehearse;

  function play() {
    if (!active) return;
    lightImpactFeedback();
    // The introduction may still be speaking, and would otherwise be heard over the first cue.
    voice.stop();
    player.play();
  }

  const [isIntroShown, setIntroShown] = useState(false);
  // Passed uncalled, so React makes one check per mount. A new check on each render would forget
  // the tap before.
  const [isSecondHalf] = useState(createDoubleTapCheck);
  /** Aloud where that can be done, in writing otherwise. */
  function introduce() {
    // The second tap of a double tap would undo the first, stopping the voice that has just begun
    // or hiding the text just shown.
    if (isSecondHalf()) return;
    lightImpactFeedback();
    // A tap first stops a voice that is active, then hides a text that is shown, and only with
    // neither does it start the introduction.
    if (voice.active) return voice.stop();
    if (isIntroShown) return setIntroShown(false);
    const read = () => setIntroShown(true);
    // The text appears at once when the voice cannot start, and later through onUnheard when it
    // started but is reported unheard.
    if (!voice.play("introRecall", false, false, undefined, { onUnheard: read })) read();
  }

  return (
    <ExerciseGlassSurface style={styles.card}>
      <View style={styles.row}>
        <Pressable
          aria-expanded={isIntroShown}
          aria-label={companion.name}
          disabled={!active || isRunning}
          onPress={introduce}
          role="button"
        >
          <CompanionPortrait
            active={active && !isRunning}
            calm
            size={body / 3.6}
            speaking={voice.speaking && !isRunning}
          />
        </Pressable>
        <View style={styles.beside}>
          <View style={styles.row}>
            <AppButton
              accessibilityHint={texts.rehearseHint}
              accessibilityLabel={label}
              contentStyle={styles.button}
              disabled={isLoading || hasFailed || isRunning}
              icon="headphones"
              loading={isLoading}
              mode="contained-tonal"
              onPress={play}
              style={styles.fill}
            >
              {isLoading ? texts.examplePreparing : label}
            </AppButton>
            <GuidanceMuteButton
              color={colors.primary}
              disabled={!voice.ready}
              muted={voice.muted}
              onPress={voice.toggleMuted}
            />
          </View>
          <AppText style={{ color: colors.onSurfaceVariant }} variant="bodySmall">
            {texts.rehearseHint}
          </AppText>
        </View>
      </View>
      {isIntroShown ? (
        <AppText aria-live="polite" variant="bodyMedium">
          {companionClip("introRecall").transcript}
        </AppText>
      ) : null}
      {voice.saveFailed ? <FailureLine text={companion.settingFailed} /> : null}
      {hasFailed ? (
        <FailureLine onRetry={onRetry} retryLabel={texts.exampleRetry} text={texts.exampleFailed} />
      ) : null}
      <Modal
        animationType="none"
        navigationBarTranslucent
        onRequestClose={stop}
        statusBarTranslucent
        transparent
        visible={isRunning}
      >
        <SafeAreaFrame style={[styles.fill, { backgroundColor: colors.surface }]}>
          <SpeechVolumeHint visible={player.lowVolume} />
          <View style={styles.page}>
            <CompanionPortrait
              active={isRunning}
              calm
              closed={stage === "eyesClosed"}
              size={body / 2.3}
              speaking={player.speaking}
            />
            <AppText aria-live="polite" style={styles.instruction} variant="titleLarge">
              {texts.rehearsalStages[stage === "eyesOpen" ? stage : "eyesClosed"]}
            </AppText>
            {player.playbackFailed ? <FailureLine text={texts.exampleFailed} /> : null}
            <AppButton
              accessibilityLabel={texts.rehearseStop}
              contentStyle={styles.button}
              mode="outlined"
              onPress={stop}
            >
              {texts.rehearseStop}
            </AppButton>
          </View>
        </SafeAreaFrame>
      </Modal>
    </ExerciseGlassSurface>
  );
}

/**
 * The instruction's least height of 68 is two lines of 34, so a change between one and two lines
 * does not move the portrait and the button.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  card: { gap: space.xs, padding: space.md },
  row: { alignItems: "center", flexDirection: "row-reverse", gap: space.sm },
  beside: { flex: 1, gap: space.xs },
  button: { flexDirection: "row-reverse", minHeight: touchTarget },
  page: { alignItems: "center", flex: 1, gap: space.xl, justifyContent: "center", padding: space.xl },
  instruction: { lineHeight: 34, maxWidth: 420, minHeight: 68, textAlign: "center" },
});
