/*
 * Runs one recall pause at a time as a Run: play() takes the audio lock, closeEyes() plays the
 * closing cue and sets the timers for the pulses and for openEyes(), whose own timer calls stop().
 * A timer compares `run` with the Run it was made for, so a leftover of an ended pause does
 * nothing. stop() is the way out for an early end as well as a planned one. start() must come
 * before play(), as it creates the players.
 */
import { canSound } from "@/companion/voice/canSound";
import { type Clip, isSpoken } from "@/companion/voice/clip";
import { createClipPlayer } from "@/companion/voice/createClipPlayer";
import { createExerciseAudioRecovery } from "@/companion/voice/createExerciseAudioRecovery";
import { discardPlayer, playExerciseAudio, quietly } from "@/companion/voice/playExerciseAudio";
import { acquireReadinessAudio, READINESS_AUDIO_PRIORITY } from "@/companion/voice/readinessAudioLock";
import type { Duck } from "@/companion/voice/runClip";
import { recallPauseFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { audio, type AudioPlayer } from "@/platform/audio";
import { playOnce } from "@/readiness/guidance/playOnce";
import {
  type AudioPreparationState,
  watchAudioPreparation,
} from "@/readiness/guidance/watchAudioPreparation";
import { quietStatusAudioPlayerOptions } from "@/sound/session/audioPlayers";
import closeChime from "@assets/sounds/readiness/recall_close_chime.wav";
import openChime from "@assets/sounds/readiness/recall_open_chime.wav";
import pulseSound from "@assets/sounds/readiness/recall_pulse.wav";
import { recallClips } from "./recallClips";
import { RECALL_PAUSE_SECONDS, RECALL_PULSE_OFFSETS_SECONDS } from "./recallPauses";

export const RECALL_VOICE_TAIL_SECONDS = 0.25;
/** A cue starts this soon after its moment, or not at all. */
export const RECALL_CUE_START_WINDOW_MS = 2000;
/**
 * Added to the planned length for the backstop timer in play(): with cues of 3 s and 2 s it fires
 * 3.25 + 10 + 2.25 + 4 = 19.5 s after the start.
 */
const DEADLINE_SLACK_MS = 4000;
const PULSE_LATE_MS = 500;
const CHIME_LIMIT_MS = 4000;
const VOICE_VOLUME = 0.6;
const PULSE_VOLUME = 0.35;

export type RecallStage = "idle" | "eyesClosed" | "eyesOpen";

interface Players {
  close: AudioPlayer;
  pulse: AudioPlayer;
  open: AudioPlayer;
}

/** One pause. Whatever waits for it acts only while it is the current one. */
interface Run {
  players: Players;
  deadline: number;
  timers: ReturnType<typeof setTimeout>[];
  /** Cuts off the cue or chime that sounds. */
  hush(): void;
  releaseLock(): void;
}

interface CueEvents {
  onVoiceStarted(): void;
  /** Nothing more of the cue will be heard. */
  onOver(): void;
}

const isInForeground = () => getAppActivity() === "active";

/**
 * Plays a recall pause: close your eyes, ten seconds with four pulses, open them. A real pause and
 * the example keep out of each other's way through the audio lock.
 */
export function createRecallCuePlayer({ duck, rehearsal = false }: { duck: Duck; rehearsal?: boolean }) {
  const recovery = createExerciseAudioRecovery();
  const state = createSignal({
    stage: "idle" as RecallStage,
    speaking: false,
    playbackFailed: false,
    preparationState: "loading" as AudioPreparationState,
  });
  let players: Players | null = null;
  let run: Run | null = null;
  let muted = false;
  let isDucked = false;

  // Acts only on a change. Ducking is refused outside the foreground, but giving the volume back
  // is allowed anywhere, so leaving the app can't keep the other sound lowered.
  function setDucked(ducked: boolean) {
    if (ducked === isDucked || (ducked && !isInForeground())) return;
    isDucked = ducked;
    duck(ducked, !isInForeground());
  }

  function fallSilent() {
    changeFields(state, { speaking: false });
    setDucked(false);
  }

  function stop() {
    const ended = run;
    if (!ended) return;
    // Cleared before hush(), which can call onOver and so begin(): at() then finds the run gone
    // and sets no new timers.
    run = null;
    ended.timers.forEach(clearTimeout);
    ended.hush();
    quietly(() => ended.players.pulse.pause());
    fallSilent();
    // Released only after the silence, so that the next holder of the lock doesn't sound over this
    // pause.
    ended.releaseLock();
    changeFields(state, { stage: "idle" });
  }

  /** `then` learns how late the timer was. */
  function at(own: Run, time: number, then: (lateMs: number) => void) {
    if (run === own)
      own.timers.push(setTimeout(() => run === own && then(Date.now() - time), time - Date.now()));
  }

  // Takes the longer of the stated and the measured length, and the stated one alone when nothing
  // is measured: 3 s stated and 3.4 s measured give (3.4 + 0.25) × 1000 = 3650 ms.
  function lengthOf(clip: Clip, player: AudioPlayer): number {
    const measured = canSound(clip) && !muted ? player.status().duration : null;
    return Math.round((Math.max(clip.duration, measured ?? 0) + RECALL_VOICE_TAIL_SECONDS) * 1000);
  }

  /** Closed eyes read nothing: a chime stands in for a voice that is not heard. */
  function cue(
    own: Run,
    clip: Clip,
    player: AudioPlayer,
    chime: number,
    { onVoiceStarted, onOver }: CueEvents,
  ) {
    own.hush();
    if (muted) return onOver();
    const latestStart = Date.now() + RECALL_CUE_START_WINDOW_MS;
    // "past" is final: it keeps ring() from sounding a chime after the cue was cut off, or a
    // second chime after the first.
    let stage: "starting" | "voice" | "past" = "starting";

    function ring() {
      if (stage === "past") return;
      stage = "past";
      recovery.stop();
      fallSilent();
      own.hush = playOnce(chime, { volume: VOICE_VOLUME, limitMs: CHIME_LIMIT_MS, onOver });
    }

    if (!canSound(clip)) return ring();
    setDucked(true);
    // Set before recovery.play(), so that stop() and setMuted() can cut the cue off while it is
    // still starting. A natural end goes through it too, so both report onOver.
    own.hush = () => {
      stage = "past";
      recovery.stop();
      changeFields(state, { speaking: false });
      onOver();
    };
    at(own, latestStart, () => stage === "starting" && ring());
    recovery.play(player, clip.source, {
      shouldPlay: () => run === own,
      canStart: () => Date.now() <= latestStart,
      shouldRecover: isInForeground,
      volume: VOICE_VOLUME,
      onStarted() {
        stage = "voice";
        changeFields(state, { speaking: true, playbackFailed: false });
        setDucked(true);
        onVoiceStarted();
      },
      onRecover() {
        // Waiting again, so the timer at latestStart can still ring the chime if the voice isn't
        // back by then.
        stage = "starting";
        fallSilent();
      },
      onEnded: () => own.hush(),
      onSkipped: ring,
      onFailed() {
        changeFields(state, { playbackFailed: true });
        ring();
      },
    });
  }

  function closeEyes(own: Run, closingMs: number) {
    const { close: clip } = recallClips;
    let hasBegun = false;
    // Runs once, and the first caller fixes where the ten seconds start. `start` may lie ahead: a
    // recording heard from 400 ms with a closingMs of 3250 gives 3650, so the pulses come at 5650,
    // 7650, 9650 and 11,650 ms and the eyes open at 13,650.
    function begin(start = Date.now()) {
      if (hasBegun) return;
      hasBegun = true;
      for (const seconds of RECALL_PULSE_OFFSETS_SECONDS)
        at(own, start + seconds * 1000, (lateMs) => {
          if (lateMs < PULSE_LATE_MS)
            playExerciseAudio(own.players.pulse, { shouldPlay: () => run === own && !muted });
        });
      at(own, start + RECALL_PAUSE_SECONDS * 1000, (lateMs) =>
        lateMs < RECALL_CUE_START_WINDOW_MS ? openEyes(own) : stop(),
      );
    }
    const latest = Date.now() + closingMs;
    // Fallback for a cue that has reported neither start nor end by then. Counting from `latest`,
    // not from the moment of firing, keeps the timer's lateness out of the schedule.
    at(own, latest, () => begin(latest));
    cue(own, clip, own.players.close, closeChime, {
      // A recording's length is known; the device's voice must tell its end.
      onVoiceStarted: () => isSpoken(clip.source) || begin(Date.now() + closingMs),
      onOver: begin,
    });
  }

  function openEyes(own: Run) {
    const { open: clip } = recallClips;
    const openingMs = lengthOf(clip, own.players.open);
    // Runs when the cue is asked for and again when the voice starts, which moves the deadline:
    // from 2250 to 2850 ms if the voice takes 600 ms. The older timer then sees another deadline
    // and doesn't cut the voice off.
    function finishAfterCue() {
      const finish = (own.deadline = Date.now() + openingMs);
      at(own, finish, () => own.deadline === finish && stop());
    }
    changeFields(state, { stage: "eyesOpen" });
    finishAfterCue();
    cue(own, clip, own.players.open, openChime, { onVoiceStarted: finishAfterCue, onOver() {} });
  }

  function play(): boolean {
    if (!players) return false;
    const releaseLock = acquireReadinessAudio(
      READINESS_AUDIO_PRIORITY[rehearsal ? "rehearsal" : "recall"],
      stop,
    );
    if (!releaseLock) return false;
    const closingMs = muted ? 0 : lengthOf(recallClips.close, players.close);
    const wholeMs = closingMs + RECALL_PAUSE_SECONDS * 1000 + lengthOf(recallClips.open, players.open);
    const own: Run = {
      players,
      deadline: Date.now() + wholeMs + DEADLINE_SLACK_MS,
      timers: [],
      hush() {},
      releaseLock,
    };
    run = own;
    // Must follow `run = own`, since at() ignores a run that isn't the current one.
    at(own, own.deadline, stop);
    changeFields(state, { stage: "eyesClosed", playbackFailed: false });
    recallPauseFeedback();
    closeEyes(own, closingMs);
    return true;
  }

  function followApp() {
    // Timers can stand still in the background, so a pause whose deadline has gone by is ended on
    // return.
    if (isInForeground()) return void (run && Date.now() >= run.deadline && stop());
    setDucked(false);
    if (rehearsal) stop();
    else recovery.cancelRecoveries();
  }

  return {
    state,
    /** False when somebody more important has the word. */
    play,
    stop,
    /** A pause under way goes on in silence. */
    setMuted(next: boolean): void {
      // Set before hush(), because ending the closing cue runs begin(); the pulses and the opening
      // cue then look at `muted` when their time comes.
      muted = next;
      if (!muted) return;
      run?.hush();
      quietly(() => run?.players.pulse.pause());
      fallSilent();
    },
    /** Loads the sounds. Answers the function that silences and releases everything. */
    start(): () => void {
      const loaded = (players = {
        close: createClipPlayer(recallClips.close.source, { volume: VOICE_VOLUME }),
        pulse: audio.createPlayer({
          ...quietStatusAudioPlayerOptions,
          source: pulseSound,
          volume: PULSE_VOLUME,
        }),
        open: createClipPlayer(recallClips.open.source, { volume: VOICE_VOLUME }),
      });
      const stopWatching = watchAudioPreparation(Object.values(loaded), true, (preparationState) =>
        changeFields(state, { preparationState }),
      );
      const stopFollowing = onAppActivityChange(followApp);
      return () => {
        stopWatching();
        stopFollowing();
        stop();
        players = null;
        recovery.dispose();
        Object.values(loaded).forEach(discardPlayer);
      };
    },
  };
}
