/*
 * Stacks the welcome in layers and lets the flow's state say which one is seen: the conversation
 * below, the story and the sprout film above it. Meeting creates the voice, the sound and the
 * flow, and hands them down. When a film is done it calls back into the flow, whose new state
 * starts the next fade. The gate decides the end: once it stops showing the flow, the whole stack
 * fades out.
 */
import { StatusBar } from "expo-status-bar";
import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { canSignIn } from "@/core/account/canSignIn";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { DoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { usePresence } from "@/core/kit/usePresence";
import { useAppLaunchFinished, useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { useSignal } from "@/core/state/signal";
import { hiddenInPlace } from "@/platform/view/viewStyles";
import type { OnboardingGate } from "../gate/OnboardingProvider";
import { Fade } from "../look/Fade";
import { onboardingSceneColors } from "../look/sceneColors";
import { StageChangeGuard } from "../look/StageChangeGuard";
import { trackOnboardingStep } from "../onboardingAnalytics";
import { useStorySound } from "../speech/useStorySound";
import { Ground } from "../stage/Ground";
import { SproutInterlude } from "../story/SproutInterlude";
import { StoryOpening } from "../story/StoryOpening";
import { Conversation } from "./Conversation";
import { placeOf } from "./flowSteps";
import { useFlow } from "./useFlow";

/**
 * Also how long the conversation stays mounted once the story covers it again; a shorter time
 * there would bare the ground in the middle of the fade.
 */
const FADE_MS = 520;
const SPROUT_FADE_IN_MS = 320;

/** The first meeting with Wyla. When it is over it fades away, over the app that has come beneath it. */
export function NewUserOnboarding({ gate }: { gate: OnboardingGate }) {
  // The presence outlasts showsFlow by the length of a double tap, and the second half cuts away
  // the time before. What is left is the short while just after the end, when a second tap would
  // land in the app beneath.
  const isGuarding = usePresence(gate.showsFlow, DOUBLE_TAP_MS) && !gate.showsFlow;
  return (
    <>
      <Fade inMs={0} outMs={FADE_MS} style={styles.layer} visible={gate.showsFlow}>
        <Meeting gate={gate} />
      </Fade>
      {isGuarding ? <DoubleTapGuard /> : null}
    </>
  );
}

function Meeting({ gate }: { gate: OnboardingGate }) {
  const voice = useCompanionVoice(gate.showsFlow);
  const sound = useStorySound({ muted: voice.muted, ready: voice.ready, voiceSpeaking: voice.speaking });
  // The order matters: the sound needs the voice, and the flow needs a way to quiet both.
  const flow = useFlow(gate, { stopVoice: voice.stop, fadeOutStory: sound.fadeOut });
  const state = useSignal(flow.state);
  // The first visit to the story appears at once; later ones fade in and start at its end. The
  // visit count is also its key, so each visit gets a fresh story.
  const { version, showsStory: isStory } = state;
  const isSprouting = state.intentionPhase === "sprouting";
  const onRestore = canSignIn() ? flow.restore : undefined;

  useAppLaunchScreenReady(version !== null);
  const isLaunched = useAppLaunchFinished();
  // In the old version even the first step has a way back; otherwise one is needed to go back to.
  const hasWayBack = version === "old" || state.stepIndex > 0;
  useBackAction(gate.showsFlow && !isStory && hasWayBack, flow.back);
  // This return must stay below the hooks, so that each render calls the same ones. Until the
  // version is known the launch screen is not told that it may go.
  if (!version) return null;

  // Each layer fades over the one before, which stays whole beneath it: no frame shows the bare ground colour.
  return (
    <View style={styles.ground}>
      <StatusBar style="light" />
      {/* Loaded while the story runs, so that it is there when the story fades. */}
      {isStory && isLaunched ? <Ground feetY={300} /> : null}
      <Beneath isCovered={isStory} isHidden={isSprouting}>
        <Conversation flow={flow} onRestore={onRestore} soundOn={sound.on} state={state} voice={voice} />
      </Beneath>
      <Fade
        inMs={state.storyVisits === 1 ? 0 : FADE_MS}
        outMs={FADE_MS}
        style={styles.layer}
        visible={isStory}
      >
        <StoryOpening
          key={state.storyVisits}
          muted={voice.ready && voice.muted}
          onBeat={(index) => trackOnboardingStep(`story_${index + 1}`)}
          onDone={flow.meetWyla}
          onRestore={onRestore}
          onToggleMuted={voice.toggleMuted}
          sound={sound}
          startAtEnd={state.storyVisits > 1}
        />
      </Fade>
      <Fade inMs={SPROUT_FADE_IN_MS} outMs={FADE_MS} style={styles.layer} visible={isSprouting}>
        <SproutInterlude intention={state.intention} onDone={flow.endSprout} soundOn={sound.on} />
      </Fade>
      <StageChangeGuard stage={isStory ? "story" : placeOf(state).stage} />
    </View>
  );
}

/** The conversation's place: it is mounted when the story ends, and out of reach while a film covers it. */
function Beneath({
  isCovered,
  isHidden,
  children,
}: PropsWithChildren<{ isCovered: boolean; isHidden: boolean }>) {
  // The sprout film hides the conversation without unmounting it, so its state lives on. It stays
  // in sight until the film has faded in, while screen readers lose it at once.
  const isInSight = usePresence(!isHidden, SPROUT_FADE_IN_MS);
  if (!usePresence(!isCovered, FADE_MS)) return null;
  return (
    <View aria-hidden={isCovered || isHidden} style={[styles.layer, !isInSight && hiddenInPlace]}>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  layer: StyleSheet.absoluteFill,
  ground: { backgroundColor: onboardingSceneColors.storyBase, flex: 1 },
});
