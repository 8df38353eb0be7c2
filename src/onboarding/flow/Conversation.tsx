/*
 * Draws one moment of the conversation from the flow's state: the figure, his line, the answers
 * below it and the footer. The line's text and recording are picked first, then the speech hook is
 * told when it may begin. Its progress goes back to the flow by two ways: ponder once the line
 * counts as said, and reveal as its words appear. The stages that reveal has recorded then let the
 * answers show, so a break in that chain leaves a stage without its answers unless the voice is
 * muted.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { WYLA_SMILE_LEAD_MS } from "@/companion/figure/wylaLeadTimes";
import { canSound } from "@/companion/voice/canSound";
import type { CompanionVoice } from "@/companion/voice/useCompanionVoice";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { motion, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { OnboardingWyla } from "../figure/OnboardingWyla";
import { SPROUT_SCALE } from "../figure/wylaMeasures";
import { Entrance } from "../look/Entrance";
import { SceneIconButton, SceneMuteButton } from "../look/SceneIconButton";
import { ConversationLines } from "../speech/ConversationLines";
import { onboardingRecordings } from "../speech/onboardingRecordings";
import { useOnboardingSpeech } from "../speech/useOnboardingSpeech";
import { ConversationStage, useConversationHero } from "../stage/ConversationStage";
import type { Flow } from "./createFlow";
import { FlowAnswers } from "./FlowAnswers";
import { FlowFooter, footerOf } from "./FlowFooter";
import type { FlowState, Stage } from "./flowState";
import { placeOf } from "./flowSteps";
import { lineOf } from "./flowTexts";

/** The steps that show a scene, and need the room for it. */
const DENSE_STAGES: readonly Stage[] = ["protection", "cards", "impact", "plan"];

interface Props {
  flow: Flow;
  state: FlowState;
  voice: CompanionVoice;
  soundOn: boolean;
  onRestore?: () => void;
}

/** Wyla, his line, and the user's answers to it. One figure stands through all the steps. */
export function Conversation({ flow, state, voice, soundOn, onRestore }: Props) {
  const hero = useConversationHero();
  const [isFigureShown, setFigureShown] = useState(false);
  // The stage can be one that is no step, such as the finale. The back arrow asks for the two to
  // be equal, so it goes while such a stage stands.
  const { step, stage } = placeOf(state);
  const { text, speechId, reserve } = lineOf(state);

  // Without recordings a line would wait for a voice that never comes.
  const isSilent = state.silentWelcome || !canSound(onboardingRecordings[speechId ?? "intentionAsk"], true);
  // A step without a speechId has no recording, though the check above still needs one to ask
  // about and takes intentionAsk for it.
  const recording = speechId && !isSilent ? onboardingRecordings[speechId] : null;
  // A line without a speechId gets an id made from its step, so that two quiet steps in a row
  // still count as two lines.
  const spoken = useOnboardingSpeech({
    id: speechId ?? `quiet:${step}`,
    recording,
    voice,
    shown: isFigureShown,
    enabled: !state.showsStory && !state.busy,
    delayMs: step === "goals" ? WYLA_SMILE_LEAD_MS : 0,
  });
  // Until the voice is ready its muted flag is not relied on, and the button shows the sound as
  // on.
  const isMuted = voice.ready && voice.muted;
  // A refused playback counts as said, just like one that ended; otherwise the flow would wait for
  // an ending that cannot come.
  const isSaid = isSilent || isMuted || spoken.phase === "ended" || spoken.phase === "refused";
  // What ponder returns becomes the effect's cleanup. The step is listed though the body does not
  // read it: with the sound muted isSaid stays true from step to step, and ponder would not run
  // again.
  useEffect(() => (isSaid ? flow.ponder() : undefined), [flow, isSaid, step]);

  // At low volume the recording still plays, but the text no longer follows its timing.
  const heard =
    recording && !isSaid && !voice.lowVolume
      ? { duration: recording.duration, startedAt: spoken.startedAt }
      : null;
  const line = text === null ? null : { id: `${stage}:${speechId ?? "text"}`, text, voice: heard };
  const isDense = DENSE_STAGES.includes(stage);
  // The keyboard hook stands first because behind the && it would be skipped on some renders,
  // which React forbids.
  const isTyping = useKeyboardVisible() && stage === "intention" && state.intentionPhase === "writing";
  const footer = footerOf(flow, state, onRestore);

  // Footer and answers are keyed by stage, so they mount afresh and enter again, while the figure
  // has no key and stays.
  return (
    <ConversationStage
      dense={isDense}
      footer={footer && <FlowFooter key={stage} {...footer} />}
      header={
        <View style={styles.header}>
          {state.stepIndex > 0 && stage === step ? (
            <SceneIconButton
              disabled={state.busy}
              icon="arrow-right"
              label={appStrings.onboarding.back}
              onPress={flow.back}
              size={24}
            />
          ) : null}
          <View style={styles.spacer} />
          {state.silentWelcome ? null : <SceneMuteButton muted={isMuted} onPress={voice.toggleMuted} />}
        </View>
      }
      hero={hero}
      page={stage}
      typing={isTyping}
      wyla={
        <OnboardingWyla
          active
          goldHalo
          halo={state.halo}
          move={state.move}
          onShown={setFigureShown}
          planting={step === "intention"}
          potGlance={state.potGlance}
          seeded={state.intentionPhase === "seeded"}
          size={hero.wylaSize}
          speaking={voice.speaking}
          sproutScale={SPROUT_SCALE}
        />
      }
    >
      <ConversationLines
        compact={isDense}
        current={line}
        onReveal={(fraction) => flow.reveal(stage, fraction)}
        reserve={reserve}
      />
      <Entrance key={stage} duration={motion.gentle} style={styles.answers}>
        <FlowAnswers
          flow={flow}
          shown={isMuted || state.revealedStages.includes(stage)}
          soundOn={soundOn}
          state={state}
        />
      </Entrance>
    </ConversationStage>
  );
}

const styles = StyleSheet.create({
  header: { flexDirection: "row-reverse", paddingHorizontal: space.xs },
  spacer: { flex: 1 },
  answers: { flexGrow: 1, gap: space.xs },
});
