/*
 * Ties a cue player to a component's life and keeps it apart from guided playback and lesson
 * videos. play() checks both before it starts, and giveWay() stops a pause when either begins to
 * sound during it.
 */
import { useEffect, useState } from "react";
import { useSpeechVolume } from "@/companion/voice/speechVolume";
import { useSignal } from "@/core/state/signal";
import { useGuidedPlaybackSignal } from "@/guided/GuidedContentProvider";
import { useAmbientAudio } from "@/sound/mixer/AmbientAudioProvider";
import { isLessonVideoHoldingAudio, subscribeLessonVideoAudio } from "@/sound/session/lessonVideoAudio";
import { createRecallCuePlayer } from "./recallCuePlayer";

/** Its two functions never change. */
export function useRecallCuePlayer({ rehearsal = false, muted = false } = {}) {
  const duck = useAmbientAudio((audio) => audio.setAmbientDucked);
  // Created once, so `duck` and `rehearsal` count as they were on the first render, while `muted`
  // is passed on by an effect.
  const [player] = useState(() => createRecallCuePlayer({ duck, rehearsal }));
  useEffect(() => player.start(), [player]);
  useEffect(() => player.setMuted(muted), [muted, player]);

  // Never over a lesson or a meditation: a round's pause is left out, and an example, being asked for, pauses them.
  const guided = useGuidedPlaybackSignal();
  const [{ play, giveWay }] = useState(() => {
    const isLessonHeard = () => guided.get()?.isPlaying || isLessonVideoHoldingAudio();
    return {
      play() {
        // Comes before the check, since guided playback that was still running would refuse the
        // example as well.
        if (rehearsal) guided.get()?.pausePlayback();
        return !isLessonHeard() && player.play();
      },
      giveWay: () => void (isLessonHeard() && player.stop()),
    };
  });
  useEffect(() => guided.subscribe(giveWay), [giveWay, guided]);
  useEffect(() => subscribeLessonVideoAudio(giveWay), [giveWay]);

  const state = useSignal(player.state);
  return { ...state, lowVolume: useSpeechVolume(state.speaking), play, stop: player.stop };
}
