/*
 * Creates a player for each cue up front and sounds one cue at a time. Each `play` stops what went
 * before and then holds an active recitation; the end of the cue, its failure, a timeout or a stop
 * lets it go on. The returned object owns the players and both subscriptions until `dispose`.
 */
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { type AudioPlayer, audio } from "@/platform/audio";
import { quietStatusAudioPlayerOptions, replayAudioPlayer } from "@/sound/session/audioPlayers";
import {
  interruptRecitation,
  isRecitationActive,
  subscribeRecitationPlayback,
} from "@/sound/session/recitationPolicy";
import type { TimerSoundCue } from "@/timer/engine/vererazuTimer";
import cycleCompleted from "@assets/sounds/cycle_complete_pentatonic_reward.wav";
import regularRoundCompleted from "@assets/sounds/focus_complete_falling_signature.wav";
import longBreakCompleted from "@assets/sounds/long_break_end_open_return.wav";
import shortBreakCompleted from "@assets/sounds/short_break_end_woodglass_lift.wav";

const SOUNDS = { regularRoundCompleted, cycleCompleted, shortBreakCompleted, longBreakCompleted };
const VOLUME = 0.7;
const LEAST_HOLD_MS = 5000;

/** The cues at the end of a phase, heard only in front. A recitation is held back for them and then goes on. */
export function createTimerEventSounds() {
  const players = new Map<TimerSoundCue, AudioPlayer>();
  for (const cue of Object.keys(SOUNDS) as TimerSoundCue[]) {
    const options = { ...quietStatusAudioPlayerOptions, source: SOUNDS[cue], volume: VOLUME };
    players.set(cue, audio.createPlayer(options));
  }
  // Goes up with each stop, so a replay that still carries an older number knows that it was
  // called off.
  let current = 0;
  let releaseRecitation = () => {};

  function stop() {
    current += 1;
    for (const player of players.values()) player.pause();
    release();
  }

  function release() {
    // Swapped out before it is called, so a second release does nothing and one hold resumes once.
    const resume = releaseRecitation;
    releaseRecitation = () => {};
    resume();
  }

  function play(cue: TimerSoundCue) {
    const player = players.get(cue);
    if (!player || getAppActivity() !== "active") return;
    // Has to precede both steps below: it raises `current`, and it releases the former hold, whose
    // resume would be lost if a new hold overwrote it.
    stop();
    const started = current;
    if (isRecitationActive()) holdRecitation(player);
    void replayAudioPlayer(player, {
      context: `vererazu event ${cue}`,
      // A cue that was stopped while it was being wound back must not begin after all.
      shouldPlay: () => started === current && getAppActivity() === "active",
    });
  }

  function holdRecitation(player: AudioPlayer) {
    const resume = interruptRecitation();
    const unsubscribe = player.subscribe(({ justFinished, phase }) => {
      if (justFinished || phase === "failed") release();
    });
    // In case no end is reported: the length in seconds plus one, but no less than five. A cue of
    // 6.5 seconds gives 7500 ms; an unknown length counts as 0 and gives 5000.
    const longest = Math.max(LEAST_HOLD_MS, ((player.status().duration ?? 0) + 1) * 1000);
    const timer = setTimeout(stop, longest);
    releaseRecitation = () => {
      clearTimeout(timer);
      unsubscribe();
      resume();
    };
  }

  const unsubscribeRecitation = subscribeRecitationPlayback(stop);
  const unsubscribeActivity = onAppActivityChange((activity) => {
    if (activity !== "active") stop();
  });

  return {
    play,
    stop,
    dispose() {
      unsubscribeRecitation();
      unsubscribeActivity();
      // Gives back a held recitation and pauses the players while they still exist.
      stop();
      for (const player of players.values()) player.release();
      players.clear();
    },
  };
}
