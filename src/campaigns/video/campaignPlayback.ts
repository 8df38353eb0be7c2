/*
 * Runs one try at a film: loads it, plays it when allowed, and follows the player, the app's
 * activity and audio capture until the try is ended. The sound session is taken when the player
 * reports that it plays, not when play is asked for, and stopping gives it back. The flags in the
 * closure are shared by these paths, while the signal carries what a screen can show. Nothing
 * loads before start is called, and the function it answers must be called to end the try.
 */
import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import { isVideoForeground } from "@/guided/playback/playbackRules";
import { createWaitNotice } from "@/guided/playback/waitNotice";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { VideoPlayer } from "@/platform/video";
import {
  activateGuidedAudioSession,
  isAudioCaptureActive,
  releaseGuidedAudioSession,
  subscribeAudioCapture,
} from "@/sound/session/audioSession";
import { setLessonVideoPlaying } from "@/sound/session/lessonVideoAudio";

export interface CampaignPlaybackOptions {
  url: string;
  title: string;
  /** Seconds. */
  position: number;
  onPlay(): void;
  onFullscreenChange(isFullScreen: boolean): void;
}

/** One try at a campaign's video. It plays only in front, and has the sound only while it plays. */
export function createCampaignPlayback(player: VideoPlayer, options: CampaignPlaybackOptions) {
  const state = createSignal({ isLoaded: false, hasFailed: false, isLoading: true, isDelayed: false });
  const waitNotice = createWaitNotice(() => change({}));
  // A new request makes the earlier ones stale, so a session granted after a stop no longer
  // changes the mixing.
  const beginRequest = createLatest();
  let isAlive = true;
  let wantsPlay = true;
  let holdsSound = false;
  let isFullScreen = false;

  const mayPlay = () =>
    isVideoForeground(getAppActivity(), "android", isFullScreen) && !isAudioCaptureActive();

  // With {} no field is set, but isLoading and isDelayed are worked out again. A loaded film whose
  // player says "loading" counts as loading; a failed or ended try does not.
  function change(fields: { isLoaded?: boolean; hasFailed?: boolean }) {
    const { isLoaded, hasFailed } = { ...state.get(), ...fields };
    const isLoading = isAlive && !hasFailed && (!isLoaded || player.status() === "loading");
    changeFields(state, { ...fields, isLoading, isDelayed: waitNotice.follow(isLoading ? 1 : null) });
  }

  function stop() {
    beginRequest();
    wantsPlay = false;
    // Read before it is cleared, because it decides below whether there is a session to give back.
    // A second stop finds false and releases nothing.
    const heldSound = holdsSound;
    holdsSound = false;
    player.pause();
    player.setMixing("auto");
    // A film that never began must not take the session from a meditation that still plays.
    if (!heldSound) return;
    setLessonVideoPlaying(false);
    releaseGuidedAudioSession().catch(() => undefined);
  }

  function fail() {
    change({ hasFailed: true });
    stop();
  }

  async function load() {
    try {
      await player.setSource({ uri: options.url, title: options.title });
      // The try may have ended while the source loaded, and then the player must not be moved or
      // started.
      if (!isAlive) return;
      player.seek(Math.max(0, options.position));
      change({ isLoaded: true });
      if (wantsPlay && mayPlay()) player.play();
    } catch {
      if (isAlive) fail();
    }
  }

  function followPlaying(isPlaying: boolean) {
    if (!isPlaying) {
      // A phone's player also stops while it waits for more.
      if (state.get().isLoaded && player.status() !== "loading") stop();
      return;
    }
    if (!mayPlay()) return stop();
    const isLatest = beginRequest();
    // Set before the session is granted, so that a stop in between still releases it.
    wantsPlay = holdsSound = true;
    options.onPlay();
    setLessonVideoPlaying(true);
    activateGuidedAudioSession().then(
      () => isLatest() && player.setMixing("alone"),
      () => isLatest() && fail(),
    );
  }

  function setFullScreen(next: boolean) {
    isFullScreen = next;
    options.onFullscreenChange(next);
  }

  return {
    state,
    setFullScreen,
    /** Where another try goes on. */
    position() {
      const reached = player.position();
      return state.get().isLoaded && Number.isFinite(reached) ? reached : options.position;
    },

    /** Answers the function that ends it. */
    start() {
      // This only stops. Coming back to the front does not start the film again.
      const yieldIfNeeded = () => mayPlay() || stop();
      const stops = [
        player.on("playing", followPlaying),
        player.on("status", (status) => (status === "error" ? fail() : change({}))),
        onAppActivityChange(yieldIfNeeded),
        subscribeAudioCapture(yieldIfNeeded),
      ];
      change({});
      void load();
      return () => {
        // Cleared first, so that a load still under way neither plays nor fails and isLoading
        // becomes false. The listeners go before the pause, which followPlaying therefore does not
        // hear.
        isAlive = false;
        for (const unsubscribe of stops) unsubscribe();
        change({});
        stop();
        if (isFullScreen) setFullScreen(false);
      };
    },
  };
}
