/*
 * Carries one audio item from a request to its end on a single device player and publishes the
 * result to the screens. Requests to play, select or retry meet in load, which finds a source and
 * hands it over. From there the player's reports drive the work: followPlayer has the saved place
 * restored, passes positions to the play-through and reacts to new phases. The variables at the
 * top of createAudioPlayback are shared by all of this, and publish turns them into the two views.
 * Callers must dispose of the object when done, since it listens to the catalog, the microphone
 * and the recitation.
 */
import { clamp } from "@/core/clamp";
import { changeFields, type ReadonlySignal, type Signal } from "@/core/state/signal";
import {
  findItem,
  type GuidedContentItem,
  isContentAvailable,
  mediaTypeOf,
} from "@/guided/catalog/guidedCatalog";
import { findPlayableSource } from "@/guided/downloads/mediaSource";
import type { CatalogView, PlaybackState, PlaybackView, PositionView } from "@/guided/guidedViews";
import type { AudioStatus } from "@/platform/playback";
import {
  activateGuidedAudioSession,
  isAudioCaptureActive,
  releaseGuidedAudioSession,
  subscribeAudioCapture,
} from "@/sound/session/audioSession";
import { isRecitationActive, subscribeRecitationPlayback } from "@/sound/session/recitationPolicy";
import { createGuidedPlayer } from "./guidedPlayer";
import { loadPlaybackState } from "./playbackRecords";
import { canAutomaticallyRenew, shouldRenewPlaybackSource } from "./playbackRules";
import { createPlayThrough } from "./playThrough";
import { createWaitNotice } from "./waitNotice";

/** An item never resumes closer to its end than this. */
const LEAST_REST_SECONDS = 5;

/**
 * The position has a signal of its own because it changes with nearly every report, and followers
 * of the playback view should not wake for that.
 */
interface Views {
  catalog: ReadonlySignal<CatalogView>;
  playback: Signal<PlaybackView>;
  position: Signal<PositionView>;
}

/**
 * onStop runs before the item is forgotten. The seconds given to onMeditationEnd lie between 1 and
 * the item's duration.
 */
interface Listeners {
  onStop(): void;
  onMeditationEnd(title: string, seconds: number): void;
}

/**
 * Plays one meditation or audio lesson at a time. A load goes through three stages: the source is
 * found, the player loads it, the player is moved to the saved place. Only then is it "positioned".
 */
export function createAudioPlayback(views: Views, { onStop, onMeditationEnd }: Listeners) {
  const player = createGuidedPlayer(followPlayer);
  const playThrough = createPlayThrough();
  const waitNotice = createWaitNotice(() => publishAfter(renewIfStalled));

  // Null while a source is being found. Afterwards its audioUrl holds the address really in use,
  // which is how a local file is told from a stream.
  let item: GuidedContentItem | null = null;
  let stage: "none" | "finding" | "loading" | "seeking" | "positioned" = "none";
  let startAt = 0;
  // The wish to play, not the sound: it stays true while loading or buffering, and also when the
  // microphone keeps the player silent.
  let wantsPlay = false;
  // Decides on the mini player and the lock screen. Selecting an item does not set it; a completed
  // start does.
  let hasStarted = false;
  let isComplete = false;
  let expiresAt: number | null = null;
  /** The player has the file of an older revision. */
  let isOutdated = false;
  let lastRenewAt: number | null = null;
  /** Raised by each load and stop, and `requests` by each play and pause too: late answers compare them. */
  let selection = 0;
  let requests = 0;

  const catalog = () => views.catalog.get().catalog;
  const phase = () => player.status().phase;
  const isLoading = () => stage !== "none" && stage !== "positioned";
  const isUsable = () => stage === "positioned" && phase() !== "failed";
  const isWaiting = () => isLoading() || (wantsPlay && phase() === "buffering");
  const releaseSession = () => void releaseGuidedAudioSession().catch(() => undefined);

  // The argument carries what cannot be derived from the variables here, such as the error or the
  // selected id. It is spread last, so it wins.
  function publish(change: Partial<PlaybackState> = {}) {
    player.showOnLockScreen(hasStarted ? item : null);
    changeFields(views.position, {
      playbackPosition: stage === "positioned" ? playThrough.position() : startAt,
      playbackDuration: player.status().duration ?? item?.durationSeconds ?? 0,
    });
    // Buffering counts as playing while play is wanted, so a short stall does not flip the button.
    // The wait is followed under the selection number, which toggling play during a load leaves
    // unchanged.
    changeFields(views.playback, {
      currentItem: item,
      hasMiniPlayer: hasStarted && item !== null,
      isPlaybackLoading: isLoading(),
      isPlayPending: isLoading() && wantsPlay,
      isPlaybackDelayed: waitNotice.follow(isWaiting() ? selection : null),
      isPlaying: phase() === "playing" || (wantsPlay && phase() === "buffering"),
      isBuffering: phase() === "buffering",
      isPlaybackComplete: isComplete,
      ...change,
    });
  }

  function publishAfter(work: () => void) {
    work();
    publish();
  }

  /** Null until the player is positioned: it stands at 0 then, which would erase the saved place. */
  function placeToKeep(): number | null {
    if (stage !== "positioned") return null;
    // A completed item is kept at 0, so that its next load begins at the start and not in the last
    // seconds.
    return isComplete ? 0 : playThrough.position();
  }

  function savePlace() {
    const place = placeToKeep();
    if (item && place !== null) playThrough.save(item.id, place).catch(() => undefined);
  }

  // The returned check holds until the next call of this function, whichever way that one sets the
  // wish. If a pause comes while start is waiting, the check turns false and start gives up.
  function setWantsPlay(next: boolean): () => boolean {
    wantsPlay = next;
    const own = (requests += 1);
    return () => own === requests;
  }

  function fail(): false {
    // The wish goes first: the player's pause is then not mistaken for one from the lock screen.
    setWantsPlay(false);
    // A player that was already positioned keeps its stage, so a retry can still read the place
    // where it failed.
    if (isLoading()) stage = "none";
    player.pause();
    releaseSession();
    publish({ error: "playback" });
    return false;
  }

  function unload() {
    // This has to come first, since the place can be read only while the item and the stage are
    // still set.
    savePlace();
    selection += 1;
    setWantsPlay(false);
    if (item) releaseSession();
    // Cleared before the player is emptied, because followPlayer ignores reports when there is no
    // item.
    item = null;
    stage = "none";
    startAt = 0;
    hasStarted = false;
    isComplete = false;
    expiresAt = null;
    player.unload();
  }

  // True means that the source was handed to the player, not that it sounds. With force a usable
  // item is loaded again, and isRenewal keeps the seconds heard so far in the same pass.
  async function load(id: string, { play = false, force = false, isRenewal = false }): Promise<boolean> {
    const wanted = findItem(catalog(), id);
    if (!wanted || !isContentAvailable(catalog(), wanted) || mediaTypeOf(wanted) !== "audio") {
      publish({ error: "playback" });
      return false;
    }
    const isSameItem = item?.id === id;
    if (!force && isSameItem && item?.revision === wanted.revision && isUsable()) return true;

    // Read before unload, which resets the stage. For the same item this place outranks the stored
    // one, which may lie up to ten seconds behind.
    const place = isSameItem ? placeToKeep() : null;
    if (!isSameItem) lastRenewAt = null;
    unload();
    if (!isRenewal) playThrough.restart();
    const own = selection;
    setWantsPlay(play);
    stage = "finding";
    startAt = place ?? 0;
    publish({ selectedId: id, error: null, isDownloaded: false });

    try {
      const stored = await loadPlaybackState(id);
      const source = await findPlayableSource(wanted, stored);
      // A newer load or a stop owns the state by now, so this one leaves quietly without
      // publishing an error.
      if (own !== selection) return false;
      // The catalog may have changed during the two waits, so availability is checked a second
      // time.
      if (!source || !isContentAvailable(catalog(), wanted)) return fail();
      const latest = Math.max(0, wanted.durationSeconds - LEAST_REST_SECONDS);
      // For 600 seconds the limit is 595, so a stored 598 becomes 595. An item shorter than 5
      // seconds has the limit 0 and starts at its beginning.
      startAt = Math.min(place ?? stored?.positionSeconds ?? 0, latest);
      expiresAt = source.expiresAt;
      item = { ...wanted, audioUrl: source.url };
      // Set before the player is told, because followPlayer restores the place only from this
      // stage, and a report may come at once.
      stage = "loading";
      player.load(source.url, views.playback.get().playbackRate);
      const isFile = source.url.startsWith("file://");
      isOutdated = isFile && stored?.downloadedRevision !== wanted.revision;
      publish({ isDownloaded: isFile && !isOutdated });
      return true;
    } catch {
      return own === selection && fail();
    }
  }

  async function position() {
    const own = selection;
    // Leaving "loading" at once keeps further reports from starting a second seek.
    stage = "seeking";
    try {
      await player.seek(startAt);
    } catch {
      if (own === selection) fail();
      return;
    }
    // The stage is compared as well, since a failure during the seek resets it without raising the
    // selection number.
    if (own !== selection || stage !== "seeking") return;
    // Without this the next report would be measured from the old position, and placeToKeep would
    // give a wrong place.
    playThrough.moveTo(startAt);
    stage = "positioned";
    if (wantsPlay) await start();
    else publish();
  }

  // Answers false when a later play, pause or load overtook it. While the microphone is in use it
  // answers true, although the player stays silent.
  async function start(): Promise<boolean> {
    const isLatest = setWantsPlay(true);
    try {
      // First, since it stops the radio, and nothing of ours may be wanted while that is on.
      const activation = activateGuidedAudioSession();
      publish({ error: null });
      await activation;
      if (isComplete && isLatest()) await rewind();
    } catch {
      return isLatest() && fail();
    }
    if (!isLatest()) return false;
    hasStarted = true;
    if (!isAudioCaptureActive()) player.play();
    publish();
    return true;
  }

  async function rewind() {
    const own = selection;
    await player.seek(0);
    if (own === selection) beginAgain();
  }

  function beginAgain() {
    isComplete = false;
    playThrough.restart();
  }

  // Works as a toggle. During a load of the same item it only flips the wish, a playing item is
  // paused, and anything else is started or loaded.
  async function playItem(id: string): Promise<boolean> {
    if (isLoading() && views.playback.get().selectedId === id) {
      publishAfter(() => setWantsPlay(!wantsPlay));
      return true;
    }
    if (item?.id !== id || !isUsable()) return load(id, { play: true });
    if (wantsPlay) {
      pausePlayback();
      publish({ error: null });
      return true;
    }
    // The view says that a current file exists while the player still holds the old one, so this
    // start is the moment to change over.
    const isReplaced = isOutdated && views.playback.get().isDownloaded;
    if (!isReplaced && !shouldRenewPlaybackSource(expiresAt)) return start();
    // After the end it is a new play-through, fresh address or not.
    return load(id, { play: true, force: true, isRenewal: !isComplete });
  }

  function pausePlayback() {
    // The wish is withdrawn before the player pauses, so the report that follows does not lead
    // back here through followPhase.
    setWantsPlay(false);
    player.pause();
    if (item) releaseSession();
    savePlace();
    publish();
  }

  function stopPlayback() {
    onStop();
    unload();
    publish({ selectedId: null, error: null, isDownloaded: false });
  }

  async function seekTo(seconds: number) {
    if (!item || !isUsable()) return;
    const { id, durationSeconds } = item;
    const duration = player.status().duration ?? durationSeconds;
    const target = clamp(seconds, 0, duration);
    // Half a second of tolerance at the end: of 600 seconds, a seek to 599.6 leaves a completed
    // item completed, and one to 599.4 reopens it.
    if (target < duration - 0.5) isComplete = false;
    // Moved before the player is, so the jump is not measured as a step from the old position.
    playThrough.moveTo(target);
    await player.seek(target);
    await playThrough.save(id, isComplete ? 0 : target);
  }

  /** Answers whether a fresh address is being fetched. */
  function renew(): boolean {
    if (!item || isLoading() || !wantsPlay || isAudioCaptureActive()) return false;
    // Both must hold: the address is close to its end, and the last automatic renewal is long
    // enough ago. This keeps a broken stream from being fetched over and over.
    if (!shouldRenewPlaybackSource(expiresAt) || !canAutomaticallyRenew(lastRenewAt)) return false;
    lastRenewAt = Date.now();
    void load(item.id, { play: true, force: true, isRenewal: true });
    return true;
  }

  function renewIfStalled() {
    if (phase() === "buffering") renew();
  }

  function followPlayer(status: AudioStatus, before: AudioStatus) {
    if (!item) return;
    const isNewPhase = status.phase !== before.phase;
    // Handled before the play-through sees the status, because a failed player may report position
    // 0 and the place would be lost.
    if (status.phase === "failed") {
      if (isNewPhase && !renew()) fail();
      return;
    }
    if (stage === "loading" && status.phase !== "loading") void position();
    else if (stage === "positioned") {
      // Comes before the phase is looked at, so that a pause saves the position from this very
      // report.
      playThrough.follow(item.id, status);
      if (isNewPhase) followPhase(item, status, before);
    }
    publish();
  }

  /** The lock screen and the system pause and start the player without asking. */
  function followPhase(current: GuidedContentItem, status: AudioStatus, before: AudioStatus) {
    if (status.phase === "ended") finish(current);
    else if (!isRunning(status)) {
      // Pauses made here have already withdrawn the wish, so only one from outside passes this
      // test.
      if (wantsPlay && isRunning(before)) pausePlayback();
    } else if (isRecitationActive() || isAudioCaptureActive()) pausePlayback();
    else if (!wantsPlay) followOutsideStart();
  }

  function followOutsideStart() {
    // Set first, because renew does nothing unless play is wanted. If it does load a fresh
    // address, the start after that load takes the session itself.
    const isLatest = setWantsPlay(true);
    if (isComplete) beginAgain();
    if (!renew()) activateGuidedAudioSession().catch(() => isLatest() && fail());
  }

  function finish({ kind, title, durationSeconds }: GuidedContentItem) {
    setWantsPlay(false);
    // Set before savePlace, which then stores 0 and not the end of the item.
    isComplete = true;
    releaseSession();
    savePlace();
    const listened = playThrough.takeListenedSeconds();
    if (kind === "meditation" && listened !== null)
      onMeditationEnd(title, clamp(Math.round(listened), 1, durationSeconds));
  }

  // Runs at each change of the catalog. A streamed item stops when it is no longer available or is
  // offered offline only, while a local file may outlast a new revision.
  function stopIfWithdrawn() {
    if (!item) return;
    const needsServer = !item.audioUrl?.startsWith("file://");
    const revision = findItem(catalog(), item.id)?.revision ?? item.revision;
    if (!needsServer && revision !== item.revision) {
      // The file plays on, and the new one can be downloaded.
      item = { ...item, revision };
      isOutdated = true;
      publish({ isDownloaded: false });
    }
    const isGone = !isContentAvailable(catalog(), item);
    if (isGone || (needsServer && findItem(catalog(), item.id)?.offlineOnly)) stopPlayback();
  }

  const subscriptions = [
    views.catalog.subscribe(stopIfWithdrawn),
    views.playback.subscribe(() => player.setRate(views.playback.get().playbackRate)),
    subscribeAudioCapture(() => isAudioCaptureActive() && pausePlayback()),
    subscribeRecitationPlayback(() => {
      // Cleared before the pause, whose publish then takes away the mini player and the
      // lock-screen controls together.
      hasStarted = false;
      pausePlayback();
    }),
  ];

  return {
    selectItem: (id: string) => load(id, {}),
    retryPlayback: (id: string) => load(id, { play: true, force: true }),
    playItem,
    pausePlayback,
    stopPlayback,
    seekTo,
    dispose() {
      // Unsubscribing first keeps the final publish from coming back in through the view, and the
      // player is released only after it was emptied.
      for (const unsubscribe of subscriptions) unsubscribe();
      stopPlayback();
      player.release();
    },
  };
}

/**
 * Buffering is included, so a stall in the middle of playing is not taken for a pause.
 */
function isRunning({ phase }: AudioStatus): boolean {
  return phase === "playing" || phase === "buffering";
}
