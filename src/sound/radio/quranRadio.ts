/*
 * Runs the Quran radio: it loads stored choices and stations, keeps the station list fresh, starts
 * and stops playback and tells the rest of the app whether recitation is active. All that the
 * outside sees lives in one signal, `context`; the catalog, timers and flags around it are shared
 * by the inner functions. Playback reports its snapshots through `onState`, which updates the
 * signal, the recitation policy and the refresh timer. After each wait the code checks whether the
 * radio still runs, and `play` also whether a newer action has overtaken it. Nothing is fetched
 * until `start` has run and loading is done.
 */
import { createLatest } from "@/core/async/latest";
import { createShared } from "@/core/async/shared";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { clamp } from "@/core/clamp";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { CONTENT_API_BASE } from "@/core/settings";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { doTimersRun, getAppActivity, onAppActivityChange } from "@/platform/appState";
import { audio } from "@/platform/audio";
import {
  activateRecitationAudioSession,
  isAudioCaptureActive,
  releaseRecitationAudioSession,
} from "@/sound/session/audioSession";
import {
  registerRecitationControls,
  requestRecitationPlayback,
  setRecitationPolicy,
} from "@/sound/session/recitationPolicy";
import { isTimerAlarmHoldingAudio, subscribeTimerAlarmAudio } from "@/sound/session/timerAlarmAudio";
import {
  emptyQuranRadioCatalog,
  fetchQuranRadioCatalog,
  type QuranRadioCatalog,
  type QuranRadioStation,
  quranRadioCatalogUrl,
} from "./radioCatalog";
import { createRadioPlayback, type RadioPhase, type RadioSnapshot } from "./radioPlayback";
import {
  defaultRadioPreferences,
  loadRadioState,
  storeRadioCatalog,
  storeRadioPreferences,
} from "./radioStorage";

export interface QuranRadioContext {
  stations: readonly QuranRadioStation[];
  /** When false, no station is offered. */
  enabled: boolean;
  /**
   * True from the beginning when there is a server, until the first fetch has ended.
   */
  loading: boolean;
  /**
   * Whether the last fetch failed; stations known from before stay listed.
   */
  catalogError: boolean;
  /**
   * Whether stored state could not be read or written; a later successful save clears it.
   */
  saveError: boolean;
  snapshot: RadioSnapshot;
  /** The station that the user started last. */
  selectedId: string | null;
  /** The station whose start is being prepared. */
  pendingId: string | null;
  /** 0 to 1. */
  volume: number;
  /** Ambient sounds that may go on with the recitation. */
  compatibleSoundIds: readonly string[];
  /** Whether the list of stations is then up to date; never rejects. */
  refresh(): Promise<boolean>;
  play(id: string): void;
  stop(): void;
  pause(): void;
  resume(): void;
  setVolume(volume: number): void;
}

/**
 * Younger lists are taken as up to date without a request.
 */
const REFRESH_GAP_MS = 60_000;
const REFRESH_WHILE_ACTIVE_MS = 10 * 60_000;
const REFRESH_MS = 15 * 60_000;
const FETCH_TIMEOUT_MS = 15_000;
const VOLUME_WRITE_DELAY_MS = 300;

/** A station is chosen: it may be silent for the moment. */
export function isRadioActive({ phase }: { phase: RadioPhase }): boolean {
  return phase !== "idle" && phase !== "error";
}

interface QuranRadio {
  context: ReadonlySignal<QuranRadioContext>;
  /** Answers the function that ends it for good. */
  start(): () => void;
}

/** The stations, the user's choice among them, and the one that plays. */
export function createQuranRadio(): QuranRadio {
  const source = quranRadioCatalogUrl();
  let catalog = emptyQuranRadioCatalog;
  let isRunning = false;
  // Set once reading the stored state has ended, even if it failed; fetching waits for it.
  let isLoaded = false;
  /** Nothing is written over stored choices that could not be read. */
  let hasReadChoices = false;
  // Keeps a late read from putting the stored volume over one the user has just set.
  let hasChosenVolume = false;
  /** When the last successful fetch began. */
  let fetchedAt: number | null = null;
  // Held in memory only, so the first request of each radio carries no tag.
  let etag: string | undefined;
  /** The newest request for the stations. */
  let request: AbortController | null = null;
  /** Called by all that overtakes a station whose start is being prepared. */
  const beginPlayRequest = createLatest();
  let refreshTimer: ReturnType<typeof setTimeout> | undefined;
  let volumeTimer: ReturnType<typeof setTimeout> | undefined;

  const playback = createRadioPlayback({
    createPlayer: () => audio.createPlayer({ keepsSession: true, updateInterval: 500 }),
    configure: activateRecitationAudioSession,
    canCreatePlayer: canPlay,
    canWait: doTimersRun,
    resolveStation: findStation,
    metadata: ({ title }) => ({ title, artist: appStrings.quranRadio.live, isLive: true }),
    isAlarmHoldingAudio: () => isTimerAlarmHoldingAudio(),
    onState(snapshot) {
      // Also guards the time before `start`, when `context` further down may not exist yet, and
      // the time after the end, when the cleanup releases the audio session itself.
      if (!isRunning) return;
      // Read before `set` replaces the snapshot. Only a change between active and inactive alters
      // the refresh interval.
      const wasActive = isRadioActive(context.get().snapshot);
      if (!isRadioActive(snapshot)) releaseRecitationAudioSession().catch(() => undefined);
      publishPolicy(snapshot.phase);
      set({ snapshot });
      if (wasActive !== isRadioActive(snapshot)) scheduleRefresh();
    },
  });

  // Calls made during a fetch share its result, so two stations pressed in a row cause one
  // request.
  const refresh = createShared(async (): Promise<boolean> => {
    // Without a server there is nothing to fetch, and nothing has failed.
    if (!isRunning || !isLoaded || !CONTENT_API_BASE) return false;
    // A fetch begun 59 seconds ago answers true at once; one begun 60 seconds ago is repeated.
    const isRecent = fetchedAt !== null && Date.now() - fetchedAt < REFRESH_GAP_MS;
    return isRecent || fetchCatalog();
  });

  const context = createSignal<QuranRadioContext>({
    stations: [],
    enabled: false,
    loading: CONTENT_API_BASE !== "",
    catalogError: false,
    saveError: false,
    snapshot: playback.get(),
    selectedId: defaultRadioPreferences.stationId,
    pendingId: null,
    volume: defaultRadioPreferences.volume,
    compatibleSoundIds: [],
    refresh,
    play,
    stop,
    pause,
    resume,
    setVolume,
  });

  function set(change: Partial<QuranRadioContext>) {
    changeFields(context, change);
  }

  function canPlay(): boolean {
    return getAppActivity() === "active" && !isAudioCaptureActive();
  }

  function findStation(id: string): QuranRadioStation | null {
    // A list that is switched off offers no station, even if it still has items.
    return (catalog.enabled && catalog.items.find((station) => station.id === id)) || null;
  }

  function publishPolicy(phase: RadioPhase) {
    // A paused, interrupted or silenced station still counts as active, with `paused` set beside
    // it.
    setRecitationPolicy({
      active: isRadioActive({ phase }),
      paused: phase === "paused" || phase === "interrupted" || phase === "silenced",
      allowedSoundIds: catalog.compatibleAmbientSoundIds,
    });
  }

  function takeCatalog(next: QuranRadioCatalog) {
    catalog = next;
    set({
      stations: next.items,
      enabled: next.enabled,
      compatibleSoundIds: next.compatibleAmbientSoundIds,
    });
  }

  /** What the user chose meanwhile stands. */
  async function readStoredState() {
    const stored = await loadRadioState(source);
    // `load` and `savePreferences` may both be reading; the first to finish settles the choices
    // and the other changes nothing.
    if (!isRunning || hasReadChoices) return;
    hasReadChoices = true;
    // A list already fetched is newer than the stored one and stays.
    if (stored.catalog && catalog === emptyQuranRadioCatalog) takeCatalog(stored.catalog);
    const { selectedId, volume } = context.get();
    set({
      selectedId: selectedId ?? stored.preferences.stationId,
      volume: hasChosenVolume ? volume : stored.preferences.volume,
    });
    playback.setVolume(context.get().volume);
  }

  async function savePreferences() {
    try {
      // If this read fails, control goes to the catch and the write is skipped.
      if (!hasReadChoices) await readStoredState();
      const { selectedId, volume } = context.get();
      await storeRadioPreferences(source, { stationId: selectedId, volume });
      set({ saveError: false });
    } catch {
      set({ saveError: true });
    }
  }

  async function fetchCatalog(): Promise<boolean> {
    // Taken before the request, so the age of the list includes the time it took to arrive.
    const startedAt = Date.now();
    const own = new AbortController();
    request = own;
    // The abort cancels the request itself, while the wait below has the same limit of its own.
    const limit = setTimeout(() => own.abort(), FETCH_TIMEOUT_MS);
    set({ loading: true });
    try {
      const answer = await waitForNativeOperation(fetchQuranRadioCatalog(own.signal, etag), {
        timeoutMs: FETCH_TIMEOUT_MS,
      });
      if (!isRunning) return false;
      fetchedAt = startedAt;
      set({ catalogError: false });
      // No answer means that the list has not changed: catalog and tag stay, and the fetch still
      // counts as successful.
      if (answer) {
        etag = answer.etag;
        await applyFetched(answer.catalog);
      }
      return true;
    } catch {
      // With the time cleared, the next `refresh` fetches at once instead of waiting out the
      // minute.
      fetchedAt = null;
      if (isRunning) set({ catalogError: true });
      return false;
    } finally {
      clearTimeout(limit);
      if (isRunning) set({ loading: false });
    }
  }

  async function applyFetched(next: QuranRadioCatalog) {
    // Must come first: `findStation` and `publishPolicy` read `catalog`, and both should see the
    // new list.
    takeCatalog(next);
    if (next.enabled) {
      // The allowed sounds may have changed although the phase has not, and then `onState` would
      // not report them.
      publishPolicy(playback.get().phase);
      playback.reconcile();
    } else {
      // Also drops a station that waits in `play` for this very list.
      stop();
    }
    // A failed write shows as `saveError`, but the fetched list is in use and the refresh
    // succeeds.
    await storeRadioCatalog(source, next).catch(() => set({ saveError: true }));
  }

  function scheduleRefresh() {
    clearTimeout(refreshTimer);
    if (!isRunning || getAppActivity() !== "active") return;
    const interval = isRadioActive(playback.get()) ? REFRESH_WHILE_ACTIVE_MS : REFRESH_MS;
    // With a list fetched 4 minutes ago the next refresh comes in 11 minutes, or in 6 while a
    // station is active. At an age of 12 minutes an active station would give -2, so the floor of
    // one second applies. Without a successful fetch the full interval counts.
    const delay = fetchedAt === null ? interval : Math.max(1000, interval - (Date.now() - fetchedAt));
    refreshTimer = setTimeout(refreshAndSchedule, delay);
  }

  async function refreshAndSchedule() {
    await refresh();
    // Runs whether or not the refresh succeeded, so a failure doesn't end the series.
    scheduleRefresh();
  }

  async function play(id: string) {
    if (!isRunning || !canPlay()) return;
    const isLatest = beginPlayRequest();
    set({ pendingId: id });
    // The result is ignored: if the fetch fails, a station from the list already known can still
    // start.
    await refresh();
    // The newer action has set `pendingId` for itself, so it must not be cleared here.
    if (!isRunning || !isLatest()) return;
    // Asked again because the app may have left the foreground, or audio capture begun, during the
    // wait.
    const station = canPlay() ? findStation(id) : null;
    if (station) {
      // Precedes the save, which takes the station from `context`.
      set({ selectedId: id });
      void savePreferences();
      playback.start(station);
      requestRecitationPlayback();
      selectionFeedback();
    }
    // Reached without a start as well, when the station is gone from the list or playing is no
    // longer allowed.
    set({ pendingId: null });
  }

  function dropPlayRequest() {
    // Begins a request nobody follows, only so that `isLatest` turns false for a waiting `play`.
    beginPlayRequest();
    set({ pendingId: null });
  }

  function stop() {
    dropPlayRequest();
    playback.stop();
  }

  function pause() {
    dropPlayRequest();
    playback.pause();
  }

  function resume() {
    if (!isRunning || !canPlay() || playback.get().phase !== "paused") return;
    playback.resume();
    requestRecitationPlayback();
  }

  function setVolume(value: number) {
    if (!Number.isFinite(value)) return;
    // Values outside the range are cut to it: 1.4 becomes 1.
    const volume = clamp(value, 0, 1);
    hasChosenVolume = true;
    set({ volume });
    playback.setVolume(volume);
    // Each change restarts the delay, so a slide through many values is written once, 300 ms after
    // the last. Before loading is done, only the value in memory changes.
    clearTimeout(volumeTimer);
    if (isLoaded) volumeTimer = setTimeout(savePreferences, VOLUME_WRITE_DELAY_MS);
  }

  function followActivity() {
    if (getAppActivity() === "active") {
      void refreshAndSchedule();
      playback.foreground();
      return;
    }
    clearTimeout(refreshTimer);
    // A start still waiting for the list would otherwise survive a short trip to the background
    // and begin on its own after the return.
    dropPlayRequest();
    playback.background();
    // Written at once, without relying on the volume timer.
    if (isLoaded) void savePreferences();
  }

  async function load() {
    // A failed read doesn't keep the stations from being fetched; `hasReadChoices` stays false, so
    // the next save tries the read again.
    await readStoredState().catch(() => set({ saveError: true }));
    if (!isRunning) return;
    // Has to precede the refresh, which answers false as long as this is unset.
    isLoaded = true;
    await refreshAndSchedule();
  }

  function start() {
    isRunning = true;
    const unregister = registerRecitationControls({ stop, interrupt: playback.interrupt });
    const unfollowActivity = onAppActivityChange(followActivity);
    const unfollowAlarm = subscribeTimerAlarmAudio(playback.alarmChanged);
    void load();
    return () => {
      // First of all, so that what the following steps set off, and fetches or reads still under
      // way, leave the signal alone.
      isRunning = false;
      request?.abort();
      beginPlayRequest();
      clearTimeout(refreshTimer);
      clearTimeout(volumeTimer);
      unfollowActivity();
      unfollowAlarm();
      playback.dispose();
      unregister(false);
      // Done here because `onState` no longer reacts when `dispose` ends the playback.
      releaseRecitationAudioSession().catch(() => undefined);
    };
  }

  return { context, start };
}
