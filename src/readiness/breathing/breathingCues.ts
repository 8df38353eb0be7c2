/*
 * Speaks the cue of each breathing step from players that are all created when the session's voice
 * starts. `start` fills the player map and its answer discards the players, so `say` does nothing
 * before the one or after the other. While one cue sounds, `say` rewinds the player of the next,
 * and the following call can then play at once instead of waiting for a seek.
 */
import { canSound } from "@/companion/voice/canSound";
import { type Clip, createClip } from "@/companion/voice/clip";
import { createClipPlayer } from "@/companion/voice/createClipPlayer";
import { findDeviceVoice } from "@/companion/voice/deviceVoice";
import { discardPlayer, quietly } from "@/companion/voice/playExerciseAudio";
import { acquireReadinessAudio, READINESS_AUDIO_PRIORITY } from "@/companion/voice/readinessAudioLock";
import { appStrings } from "@/core/texts/appStrings";
import type { AudioPlayer } from "@/platform/audio";
import { GUIDANCE_VOLUME } from "@/readiness/guidance/completionBowl";
import { playAudioPlayer } from "@/sound/session/audioPlayers";
import type { BreathingVoice } from "./breathingExercises";

const words = appStrings.breathing.voice;

const breathingClips: Record<BreathingVoice, Clip> = {
  inhale: createClip("Inhale", 1, words.inhale),
  hold: createClip("Hold", 1.5, words.hold),
  exhale: createClip("Exhale", 1, words.exhale),
  sip: createClip("SipInhale", 1, words.sip),
  holdShort: createClip("breathing/HoldShort", 1, words.holdShort),
  inhaleAgain: createClip("breathing/InhaleAgain", 1.5, words.inhaleAgain),
  inhaleLast: createClip("breathing/InhaleLast", 1.5, words.inhaleLast),
};

/** The voice of one breathing session. */
export function createBreathingCues() {
  const players = new Map<BreathingVoice, AudioPlayer>();
  /** Their players stand at the beginning. */
  const prepared = new Set<BreathingVoice>();

  return {
    /** Loads the cues. Answers the function that releases them. */
    start(): () => void {
      void findDeviceVoice();
      for (const [voice, { source }] of Object.entries(breathingClips))
        players.set(voice as BreathingVoice, createClipPlayer(source, { volume: GUIDANCE_VOLUME }));
      return () => {
        players.forEach(discardPlayer);
        players.clear();
        prepared.clear();
      };
    },
    /** Says a step's cue and rewinds the next one's. Answers the function that silences it. */
    say(voice: BreathingVoice, next: BreathingVoice | null): () => void {
      const player = players.get(voice);
      if (!player || !canSound(breathingClips[voice])) return () => {};
      let isCancelled = false;
      function silence() {
        isCancelled = true;
        quietly(() => player?.pause());
      }
      // Refused the lock, the call ends before the rewind below, so the next step's cue has to
      // seek for itself.
      const releaseLock = acquireReadinessAudio(READINESS_AUDIO_PRIORITY.exercise, silence);
      if (!releaseLock) return () => {};

      // A seek may settle after the step has ended or been paused; the flag keeps such a late cue
      // from sounding.
      const play = () => isCancelled || playAudioPlayer(player, `breathing cue ${voice}`);
      // The mark is removed as it is read, because playing moves the player off its beginning.
      // Without a mark the cue is still played when the seek fails.
      if (prepared.delete(voice)) play();
      else player.seek(0).then(play, play);
      // Rewinding the same voice would cut into the cue now being said.
      if (next && next !== voice)
        players
          .get(next)
          ?.seek(0)
          .then(
            () => isCancelled || prepared.add(next),
            () => undefined,
          );
      return () => {
        silence();
        releaseLock();
      };
    },
  };
}
