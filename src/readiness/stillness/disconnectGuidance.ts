/*
 * Decides at every change of the room whether to speak, show or stop a line, and keeps the ambient
 * sound low meanwhile. Input arrives through follow; mute, voice, loading and app activity arrive
 * through subscriptions made in start, and they all end in reconsider. That function first stops
 * what may no longer sound, then brings the run's record up to date, and last lets sayWhatIsDue
 * take a new clip. The state signal carries the result to the screen. Call start for the players,
 * and call the function it answers when the room closes.
 */
import { canSound } from "@/companion/voice/canSound";
import { createClipPlayer } from "@/companion/voice/createClipPlayer";
import { createExerciseAudioRecovery } from "@/companion/voice/createExerciseAudioRecovery";
import { deviceVoiceId, findDeviceVoice } from "@/companion/voice/deviceVoice";
import { discardPlayer } from "@/companion/voice/playExerciseAudio";
import { acquireReadinessAudio, READINESS_AUDIO_PRIORITY } from "@/companion/voice/readinessAudioLock";
import type { Duck } from "@/companion/voice/runClip";
import { changeFields, createSignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { AudioPlayer } from "@/platform/audio";
import { GUIDANCE_VOLUME, playCompletionBowl } from "@/readiness/guidance/completionBowl";
import { createGuidanceMute } from "@/readiness/guidance/guidanceMute";
import {
  type AudioPreparationState,
  watchAudioPreparation,
} from "@/readiness/guidance/watchAudioPreparation";
import {
  type DisconnectClip,
  disconnectClips,
  type DisconnectMoment,
  FRESH_DISCONNECT_GUIDANCE,
  isClosingClip,
  markDisconnectClip,
  nextDisconnectClip,
} from "./disconnectClips";

export interface GuidanceInput extends DisconnectMoment {
  /** No new clip starts; one that sounds goes on. */
  blocked: boolean;
  focused: boolean;
}

interface GuidanceState {
  preparationState: AudioPreparationState;
  sounding: DisconnectClip | null;
  /** The latest clip, when it is not heard: muted, without a voice, or failed. */
  caption: DisconnectClip | null;
  playbackFailed: boolean;
}

/** Since the app was started. */
let completedRuns = 0;

/**
 * Asked anew each time, since the app may leave the foreground between two steps of a clip.
 */
const isInForeground = () => getAppActivity() === "active";
/**
 * One clip that can sound is enough to keep the ambient sound low for the run.
 */
const canAnySound = () => Object.values(disconnectClips).some((clip) => canSound(clip));

/** The voice of one stillness room. It is told every change of the room, and says what is due. */
export function createDisconnectGuidance(duck: Duck) {
  const mute = createGuidanceMute();
  const recovery = createExerciseAudioRecovery();
  const state = createSignal<GuidanceState>({
    preparationState: "loading",
    sounding: null,
    caption: null,
    playbackFailed: false,
  });
  const players = new Map<DisconnectClip, AudioPlayer>();
  // Null before the first follow and again after closing; reconsider then does nothing, so late
  // callbacks have no effect.
  let input: GuidanceInput | null = null;
  let run = freshRun();
  let playersState: AudioPreparationState = "loading";
  let areVoicesKnown = false;
  let isDucked = false;
  // These three begin as empty functions so that they can be called without a check whenever
  // something has to stop.
  let releaseLock = () => {};
  let stopBowl = () => {};
  let stopReading = () => {};

  // Reads the count at the moment of the call: after 0 completed runs the variant is 0, after 1 it
  // is 1, after 2 it is 0 again.
  function freshRun() {
    return {
      progress: FRESH_DISCONNECT_GUIDANCE,
      latest: null as DisconnectClip | null,
      variant: completedRuns % 2,
      isCounted: false,
    };
  }

  function getPreparationState(): AudioPreparationState {
    const { settled, muted } = mute.state.get();
    // A muted room shows captions and needs no clip loaded, so it is ready as soon as the switch
    // has been read. Before that, no state of the players counts.
    if (settled && muted) return "ready";
    return settled && areVoicesKnown ? playersState : "loading";
  }

  /** A clip that is cut off is not said again. */
  function cutOff() {
    recovery.stop();
    releaseLock();
    changeFields(state, { sounding: null });
  }

  // The path for a line that is not heard. With a closing clip it also rings the bowl, unless the
  // room is muted.
  function show(clip: DisconnectClip) {
    changeFields(state, { caption: clip });
    // The user is not looking at the phone, and must learn that the time is over.
    if (isClosingClip(clip) && !mute.state.get().muted) stopBowl = playCompletionBowl();
  }

  function speak(clip: DisconnectClip, player: AudioPlayer) {
    const { source, duration } = disconnectClips[clip];
    // Frees the lock before asking what is next, so that a line which has waited can take it at
    // once.
    function finish() {
      cutOff();
      reconsider();
    }
    changeFields(state, { sounding: clip, caption: null });
    recovery.play(player, source, {
      shouldPlay: isInForeground,
      volume: GUIDANCE_VOLUME,
      fallbackDuration: duration,
      onStarted: () => changeFields(state, { playbackFailed: false }),
      onEnded: finish,
      onSkipped: finish,
      // The order matters: finish may start the next clip, which clears the caption. Were show
      // called after it, the failed line would stand over the new one.
      onFailed() {
        changeFields(state, { playbackFailed: true });
        show(clip);
        finish();
      },
    });
  }

  // Called when another sound claims the lock. It does not reconsider, because that would ask for
  // the lock again in the middle of handing it over.
  function giveWay() {
    cutOff();
    followDuck();
  }

  function sayWhatIsDue(now: GuidanceInput) {
    const choice = nextDisconnectClip({ ...now, ...run });
    if (!choice) return;
    const player = players.get(choice.clip);
    const isHeard = player && !mute.state.get().muted && canSound(disconnectClips[choice.clip]);
    const lock = isHeard ? acquireReadinessAudio(READINESS_AUDIO_PRIORITY.exercise, giveWay) : null;
    // Refused the lock, the clip is not marked as used and is chosen again at the next change,
    // unless a later cue has come due by then.
    if (isHeard && !lock) return;
    // Marked before it is spoken, since a clip that ends or fails calls reconsider, which would
    // otherwise choose the same one again.
    run.progress = markDisconnectClip(run.progress, choice);
    run.latest = choice.clip;
    if (!isHeard || !lock) return show(choice.clip);
    releaseLock = lock;
    speak(choice.clip, player);
  }

  /** The ambient sound stays low between the cues too. */
  function followDuck() {
    const isSpeaking = state.get().sounding !== null || (input?.phase === "running" && canAnySound());
    // Lifting needs just one of these to fail: focus lost, app in the background, muted, or
    // nothing being said outside the running phase.
    const wantsDuck = input?.focused === true && isInForeground() && !mute.state.get().muted && isSpeaking;
    // Duck hears of changes alone, however often the room reconsiders.
    if (wantsDuck === isDucked) return;
    isDucked = wantsDuck;
    duck(wantsDuck, !wantsDuck);
  }

  function reconsider() {
    if (!input) return;
    const { phase, configured, focused, blocked } = input;
    // Read before anything is cut off, because the busy check below needs to know what was
    // sounding when muting struck.
    const { sounding } = state.get();
    const { muted } = mute.state.get();
    // Setup without a press on prepare is the sign that a new run may begin: the record is thrown
    // away, and a new variant is taken.
    const isFresh = phase === "setup" && !configured;
    const isOff = !focused || !isInForeground() || phase === "interrupted" || isFresh;
    if (isOff || muted) stopBowl();
    // The hold instruction has done its work once the phase leaves setup, so it stops in
    // mid-sentence. Other lines may run over a change of phase.
    if (isOff || muted || (phase !== "setup" && sounding === "hold")) cutOff();
    if (muted) changeFields(state, { caption: run.latest });
    if (isFresh) {
      run = freshRun();
      changeFields(state, { caption: null, playbackFailed: false });
    } else if (phase === "complete" && !run.isCounted) {
      // The complete phase is reported many times, yet the run must count once, or the variant
      // would no longer alternate.
      run.isCounted = true;
      completedRuns += 1;
    }
    const preparationState = getPreparationState();
    changeFields(state, { preparationState });
    // The line that muting has cut off is shown first; one that has waited for it follows with the next tick.
    const isBusy = muted ? sounding !== null : state.get().sounding !== null;
    // Preparation is checked after the mute has been taken into account, so muting in the middle
    // of loading lets captions begin right away.
    if (!isOff && !blocked && preparationState === "ready" && !isBusy) sayWhatIsDue(input);
    followDuck();
  }

  return {
    state,
    mute,
    follow(next: GuidanceInput): void {
      const wasFocused = input?.focused ?? false;
      // Stored before the mute switch is read, so that a reconsider set off by the reading already
      // sees the new input.
      input = next;
      // The switch is read each time focus comes back, not on every tick; losing focus stops a
      // reading under way.
      if (next.focused && !wasFocused) stopReading = mute.read();
      if (!next.focused) stopReading();
      reconsider();
    },
    /** Loads the clips. Answers the function that silences and releases everything. */
    start(): () => void {
      for (const [name, { source }] of Object.entries(disconnectClips))
        players.set(name as DisconnectClip, createClipPlayer(source, { volume: GUIDANCE_VOLUME }));
      const subscriptions = [
        watchAudioPreparation([...players.values()], true, (next) => {
          playersState = next;
          reconsider();
        }),
        mute.state.subscribe(reconsider),
        deviceVoiceId.subscribe(reconsider),
        onAppActivityChange(reconsider),
      ];
      // Until the search has answered, an unmuted room stays in loading, since it is not yet known
      // which clips can sound.
      void findDeviceVoice().then(() => {
        areVoicesKnown = true;
        reconsider();
      });
      return () => {
        // Cleared first: with no input, followDuck inside giveWay wants no duck and so lifts one
        // that is on, and callbacks that arrive during the teardown start nothing. The recovery
        // lets go of its player before the players are discarded.
        input = null;
        for (const unsubscribe of subscriptions) unsubscribe();
        stopReading();
        stopBowl();
        giveWay();
        recovery.dispose();
        players.forEach(discardPlayer);
        players.clear();
      };
    },
  };
}
