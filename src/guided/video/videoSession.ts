/*
 * Steers one video player through loading, playing, interruptions and its end. The player's events
 * drive it: even a start from the native controls is judged after the fact by `followStart`, which
 * pauses again if playing isn't allowed. `change` is the way into the published state, since it
 * works out the waiting fields too. The place is saved while playing, at a stop and at the end,
 * but only once the film is ready. `start` has to be called before events are heard, and the
 * function it returns ends everything.
 */
import { createLatest } from "@/core/async/latest";
import { changeFields, createSignal } from "@/core/state/signal";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { findPlayableSource } from "@/guided/downloads/mediaSource";
import { loadPlaybackState, updatePlaybackState } from "@/guided/playback/playbackRecords";
import { isVideoForeground, shouldRenewPlaybackSource } from "@/guided/playback/playbackRules";
import { createWaitNotice } from "@/guided/playback/waitNotice";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import type { VideoPlayer } from "@/platform/video";
import type { VideoStatus } from "@/platform/videoEvents";
import {
  activateGuidedAudioSession,
  isAudioCaptureActive,
  releaseGuidedAudioSession,
  subscribeAudioCapture,
} from "@/sound/session/audioSession";
import { setLessonVideoPlaying } from "@/sound/session/lessonVideoAudio";
import { subscribeRecitationPlayback } from "@/sound/session/recitationPolicy";

const SAVE_EVERY_SECONDS = 5;
/** A video never resumes closer to its end than this. */
const LEAST_REST_SECONDS = 2;

export interface VideoSessionState {
  /** Loaded and at its place. Only then is the player's position worth saving. */
  isReady: boolean;
  hasFailed: boolean;
  /**
   * The wish to play, which can be set while the film still loads; the player may not be playing
   * yet.
   */
  wantsPlay: boolean;
  isWaiting: boolean;
  isDelayed: boolean;
  saveFailed: boolean;
  isDeleting: boolean;
}

export interface VideoSessionOptions {
  /** Where an earlier session stood; without it the stored position holds. */
  resumePosition?: number;
  autoPlay: boolean;
  /** Asks for a fresh session with a fresh address; false when it is refused. */
  onRenew(position: number | undefined): boolean;
  stopGuidedAudio(): void;
}

export type VideoSession = ReturnType<typeof createVideoSession>;

/** One player's life: it plays only while its page is in front and nothing else has the sound. */
export function createVideoSession(player: VideoPlayer, id: string, options: VideoSessionOptions) {
  const state = createSignal<VideoSessionState>({
    isReady: false,
    hasFailed: false,
    wantsPlay: options.autoPlay,
    isWaiting: true,
    isDelayed: false,
    saveFailed: false,
    isDeleting: false,
  });
  // Each call makes the checks handed out earlier answer false, so slow work can tell that
  // something newer has replaced it.
  const beginLoad = createLatest();
  const beginRequest = createLatest();
  // When the wait has lasted too long, the empty change publishes the delay, and an address close
  // to its end is exchanged.
  const waitNotice = createWaitNotice(() => {
    change({});
    if (player.status() === "loading") renew();
  });
  let position = options.resumePosition;
  let savedPosition = 0;
  // Gives each load its own number, so the wait notice treats a second load as a new wait.
  let loads = 0;
  let expiresAt: number | null = null;
  let isAlive = true;
  let isFocused = false;
  let isFullScreen = false;
  let isRenewing = false;

  const isInFront = () => isVideoForeground(getAppActivity(), "android", isFullScreen);
  const mayPlay = () => isAlive && isFocused && isInFront() && !isAudioCaptureActive();

  // `isWaiting` depends on the player's status as well as on the fields, so a call with no fields
  // is useful: it works the waiting out again. A film that is ready but still loading data waits
  // only if it should be playing.
  function change(fields: Partial<VideoSessionState>) {
    const { isReady, hasFailed, wantsPlay } = { ...state.get(), ...fields };
    const isWaiting = isAlive && !hasFailed && (!isReady || (wantsPlay && player.status() === "loading"));
    changeFields(state, { ...fields, isWaiting, isDelayed: waitNotice.follow(isWaiting ? loads : null) });
  }

  // Returns a check that holds until the wish is next set, so an audio activation that finishes
  // after a pause is ignored.
  function setWantsPlay(wantsPlay: boolean) {
    change({ wantsPlay });
    return beginRequest();
  }

  function pause() {
    setWantsPlay(false);
    player.pause();
  }

  function giveSoundBack() {
    setLessonVideoPlaying(false);
    releaseGuidedAudioSession().catch(() => undefined);
  }

  // Gives the sound back itself, because `followStop` leaves early when the player's status isn't
  // "ready".
  function fail() {
    change({ hasFailed: true });
    pause();
    giveSoundBack();
  }

  async function savePosition() {
    if (!state.get().isReady || position === undefined) return;
    // Set before the write, so positions reported while it runs don't start another.
    savedPosition = position;
    await updatePlaybackState(id, { positionSeconds: position }).then(
      () => change({ saveFailed: false }),
      () => change({ saveFailed: true }),
    );
  }

  // True means a fresh session is on its way and this one should stay quiet. Once granted, later
  // calls return true without asking again.
  function renew(): boolean {
    if (!isRenewing && mayPlay() && state.get().wantsPlay && shouldRenewPlaybackSource(expiresAt))
      isRenewing = options.onRenew(position);
    return isRenewing;
  }

  async function load(item: GuidedContentItem) {
    const isLatest = beginLoad();
    loads += 1;
    change({ isReady: false, hasFailed: false });
    player.pause();
    try {
      const stored = await loadPlaybackState(id);
      const source = await findPlayableSource(item, stored);
      if (!isLatest()) return;
      if (!source) return fail();
      expiresAt = source.expiresAt;
      await player.setSource({ uri: source.url, title: item.title });
      if (!isLatest()) return;
      const latest = Math.max(0, item.durationSeconds - LEAST_REST_SECONDS);
      // The place already known here wins, then the stored one, then the start. For a 300 s film
      // 500 becomes 298, and a film of 1 s starts at 0, not at -1.
      position = savedPosition = Math.min(position ?? stored?.positionSeconds ?? 0, latest);
      player.seek(position);
      change({ isReady: true });
      // Read only now, because the wish may have changed during the load.
      if (!state.get().wantsPlay) return;
      if (mayPlay()) player.play();
      else pause();
    } catch {
      // A load that was replaced, or a session about to be, has no failure to show.
      if (isLatest() && !isRenewing) fail();
    }
  }

  function followStart() {
    if (!mayPlay()) return pause();
    const isLatest = setWantsPlay(true);
    if (renew()) return player.pause();
    options.stopGuidedAudio();
    setLessonVideoPlaying(true);
    activateGuidedAudioSession().then(
      () => isLatest() && player.setMixing("alone"),
      () => isLatest() && fail(),
    );
  }

  function followStop() {
    setLessonVideoPlaying(false);
    // A phone's player also stops while it waits for more.
    if (!state.get().isReady || isRenewing || player.status() !== "ready") return;
    // The stop is real from here on: a player waiting for data has already returned above and
    // keeps its wish to play.
    setWantsPlay(false);
    player.setMixing("auto");
    position = player.position();
    void savePosition();
    giveSoundBack();
  }

  function followPosition(seconds: number) {
    if (!state.get().isReady || player.status() === "error") return;
    position = seconds;
    // From a saved 10, 14 saves nothing and 15 does. The distance counts both ways, so a jump back
    // to 4 is saved too.
    if (Math.abs(seconds - savedPosition) >= SAVE_EVERY_SECONDS) void savePosition();
  }

  function followStatus(status: VideoStatus) {
    change({});
    if (status === "error" && !renew()) fail();
  }

  return {
    state,
    load,
    savePosition,
    position: () => position,
    /** While it loads: whether it will play once it is ready. */
    togglePendingPlay: () => void setWantsPlay(!state.get().wantsPlay),
    setFullScreen: (next: boolean) => void (isFullScreen = next),
    // Coming back into focus doesn't resume the film; that takes a new start.
    setFocused(next: boolean) {
      isFocused = next;
      if (!next) pause();
    },

    /** The player lets go of the file first, and goes on from the server afterwards. */
    async deleteDownload(item: GuidedContentItem, remove: () => Promise<void>) {
      if (state.get().isDeleting) return;
      change({ isDeleting: true });
      pause();
      // Has to come before `isReady` turns false, since `savePosition` does nothing after that.
      await savePosition();
      change({ isReady: false });
      try {
        await player.setSource(null);
        await remove();
        if (isAlive) void load(item);
      } catch {
        fail();
      }
      change({ isDeleting: false });
    },

    /** Answers the function that ends the session. */
    start() {
      // Set again here, so a session that was ended can be started once more, as when React runs
      // an effect twice.
      isAlive = true;
      const subscriptions = [
        player.on("playing", (isPlaying) => (isPlaying ? followStart() : followStop())),
        player.on("position", followPosition),
        player.on("status", followStatus),
        player.on("refused", pause),
        subscribeAudioCapture(() => isAudioCaptureActive() && pause()),
        subscribeRecitationPlayback(pause),
        onAppActivityChange(() => {
          if (isInFront()) return;
          pause();
          void savePosition();
        }),
      ];
      return () => {
        isAlive = false;
        // Makes a load still under way stale, so it can't start the player after the end.
        beginLoad();
        // The listeners go first, so the pause below no longer reaches `followStop`. That is why
        // saving and giving back the sound are done here directly.
        for (const unsubscribe of subscriptions) unsubscribe();
        pause();
        void savePosition();
        giveSoundBack();
      };
    },
  };
}
