import { createLatest } from "@/core/async/latest";
import {
  DEFAULT_FOCUS_ATMOSPHERE_ID,
  type FocusAtmosphereId,
  parseFocusAtmosphereId,
} from "@/core/background/atmosphereId";
import { onAppReturn } from "@/core/state/onAppReturn";
import { changeFields, createSignal, type ReadonlySignal, type Signal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import { loadDownloadedAtmosphereVideos, subscribeAtmosphereVideos } from "./atmosphereVideos";

export const FOCUS_ATMOSPHERE_STORAGE_KEY = "@vererazu/focus-atmosphere-v1";

export interface FocusAtmosphereState {
  preferredAtmosphereId: FocusAtmosphereId;
  /** The atmosphere that screens show. */
  effectiveAtmosphereId: FocusAtmosphereId;
  isReady: boolean;
  /** False while the stored choice could not be read and the user has made none. */
  isChosen: boolean;
  persistenceStatus: "idle" | "saving" | "saved" | "error";
  /** Rises when a companion's film has come: its atmosphere's `video` is then another one. */
  downloadedVideos: number;
  /** Takes effect at once; settles, and never fails, when it is saved or could not be. */
  selectAtmosphere: (id: FocusAtmosphereId) => Promise<void>;
  /** The same for a backup's choice, which fails when it could not be saved. */
  restoreAtmosphere: (id: FocusAtmosphereId) => Promise<void>;
  retryPersistence: () => Promise<void>;
}

export interface FocusAtmosphereStore {
  readonly state: ReadonlySignal<FocusAtmosphereState>;
  start(): () => void;
}

export function createFocusAtmosphereStore(): FocusAtmosphereStore {
  const record = createRecord<FocusAtmosphereId>({
    key: FOCUS_ATMOSPHERE_STORAGE_KEY,
    empty: () => DEFAULT_FOCUS_ATMOSPHERE_ID,
    parse: parseFocusAtmosphereId,
  });
  const state: Signal<FocusAtmosphereState> = createSignal<FocusAtmosphereState>({
    preferredAtmosphereId: DEFAULT_FOCUS_ATMOSPHERE_ID,
    effectiveAtmosphereId: DEFAULT_FOCUS_ATMOSPHERE_ID,
    isReady: false,
    isChosen: false,
    persistenceStatus: "idle",
    downloadedVideos: 0,
    selectAtmosphere,
    restoreAtmosphere,
    retryPersistence,
  });
  /** Until the stored choice was read or the user made one, what is in force is no choice to be saved. */
  const isChosen = () => state.get().isChosen;
  const beginSave = createLatest();

  function change(news: Partial<FocusAtmosphereState>) {
    changeFields(state, news);
  }

  function show(id: FocusAtmosphereId) {
    change({ preferredAtmosphereId: id, effectiveAtmosphereId: id, isChosen: true });
  }

  async function load() {
    try {
      const stored = await record.read();
      if (isChosen()) return;
      show(stored);
      change({ persistenceStatus: "idle" });
    } catch {
      if (!isChosen()) change({ persistenceStatus: "error" });
    } finally {
      change({ isReady: true });
    }
  }

  async function save(id: FocusAtmosphereId) {
    const isLatest = beginSave();
    change({ persistenceStatus: "saving" });
    const status = await record.write(id).then(
      () => "saved" as const,
      () => "error" as const,
    );
    if (isLatest()) change({ persistenceStatus: status });
  }

  function selectAtmosphere(id: FocusAtmosphereId): Promise<void> {
    show(id);
    return save(id);
  }

  async function restoreAtmosphere(id: FocusAtmosphereId): Promise<void> {
    await selectAtmosphere(id);
    if (state.get().persistenceStatus === "error")
      throw new Error("The restored atmosphere could not be saved.");
  }

  function retryPersistence(): Promise<void> {
    return isChosen() ? save(state.get().preferredAtmosphereId) : load();
  }

  function start() {
    void load();
    void loadDownloadedAtmosphereVideos();
    const stops = [
      subscribeAtmosphereVideos(() => change({ downloadedVideos: state.get().downloadedVideos + 1 })),
      onAppReturn(() => {
        if (state.get().persistenceStatus === "error") void retryPersistence();
      }),
    ];
    return () => stops.forEach((stop) => stop());
  }

  return { state, start };
}
