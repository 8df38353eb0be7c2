/*
 * Plays the recall pauses of a focus round and shows their stage in a strip that lets touches
 * through. The timer's state decides when the scheduler is armed; a pause that falls due goes
 * through runPauseForRound, which is given the player's play. The player's stage then brings up
 * the strip, and idle removes it.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { SpeechStatusBubble } from "@/companion/speech/SpeechStatusBubble";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { space } from "@/core/look/theme";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { SpeechVolumeHint } from "@/readiness/guidance/SpeechVolumeHint";
import type { TimerState } from "@/timer/engine/timerState";
import { useRecall } from "./RecallProvider";
import { createRecallScheduler } from "./recallScheduler";
import { useRecallCuePlayer } from "./useRecallCuePlayer";

interface Props {
  time: ReadonlySignal<TimerState>;
  /**
   * Null means that no pauses are scheduled.
   */
  cycleSeed: number | null;
  isOpenTimer: boolean;
}

/** Only an open focus counts up. */
function focusedSeconds(
  { elapsedSeconds, phaseDurationSeconds, remainingSeconds }: TimerState,
  isOpenTimer: boolean,
) {
  // With 1200 of 1500 seconds remaining, 300 have been focused.
  return isOpenTimer ? elapsedSeconds : phaseDurationSeconds - remainingSeconds;
}

/** The pauses of the running round, over whatever screen is in front. Mounted only while recall is on. */
export function RecallPauses({ time, cycleSeed, isOpenTimer }: Props) {
  const isRunning = useSignal(time, ({ phase, status }) => phase === "focus" && status === "running");
  // Each round gets a seed of its own: a cycle seed of 40 gives 41 in round 1 and 42 in round 2.
  const seed = useSignal(time, ({ currentRound }) => (cycleSeed === null ? null : cycleSeed + currentRound));
  const durationSeconds = useSignal(time, (state) => (isOpenTimer ? null : state.phaseDurationSeconds));
  const pacing = useRecall((recall) => recall.settings.pacing);
  const runPauseForRound = useRecall((recall) => recall.runPauseForRound);
  const { stage, lowVolume, play, stop } = useRecallCuePlayer();
  const [arm] = useState(() =>
    createRecallScheduler((isStillWanted) => runPauseForRound(isStillWanted, play)),
  );

  useEffect(() => {
    // A round that pauses or ends also cuts off a cue that is playing.
    if (!isRunning || seed === null) return stop();
    return arm({
      seed,
      durationSeconds,
      pacing,
      // Read from the signal when asked, so passing seconds neither render this component nor arm
      // the scheduler again.
      getElapsedSeconds: () => focusedSeconds(time.get(), isOpenTimer),
    });
  }, [arm, durationSeconds, isOpenTimer, isRunning, pacing, seed, stop, time]);

  const { top } = useSafeAreaInsets();
  if (stage === "idle") return null;
  return (
    <AppPortal>
      <View style={[styles.strip, { top: top + space.xs }]}>
        <SpeechStatusBubble
          icon={stage === "eyesClosed" ? "eye-off-outline" : "eye-outline"}
          speech
          text={appStrings.mentalExercises.recall.rehearsalStages[stage]}
        />
        <SpeechVolumeHint visible={lowVolume} />
      </View>
    </AppPortal>
  );
}

const styles = StyleSheet.create({
  strip: {
    alignItems: "center",
    left: space.xs,
    pointerEvents: "none",
    position: "absolute",
    right: space.xs,
  },
});
