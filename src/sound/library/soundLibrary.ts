import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { resolvePremiumAssetUrl } from "@/core/requests/premiumAsset";
import { CONTENT_API_BASE } from "@/core/settings";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { FileError } from "@/platform/files";
import {
  type AmbientSoundCatalog,
  type AmbientSoundCatalogItem,
  EMPTY_AMBIENT_SOUND_CATALOG,
  fetchAmbientSoundCatalog,
  loadStoredAmbientSoundCatalog,
  storeAmbientSoundCatalog,
} from "./ambientSoundCatalog";
import {
  type AmbientSoundDownloads,
  loadStoredAmbientSoundDownloads,
  replaceStoredAmbientSoundDownloads,
  storeAmbientSoundDownload,
} from "./ambientSoundDownloads";
import {
  deleteReplacedAmbientSounds,
  deleteStoredAmbientSoundFile,
  downloadAmbientSound,
  getStoredAmbientSoundFile,
  isNewestAmbientSound,
} from "./ambientSoundFiles";
import { type AmbientSound, bundledAmbientSounds } from "./ambientSounds";
import { isBundledSoundId } from "./soundIds";

export type SoundAvailability = "bundled" | "downloading" | "downloaded" | "downloadable" | "unavailable";

export interface SoundLibraryState {
  catalog: AmbientSoundCatalog;
  /** Every sound that can be chosen, in its order. */
  sounds: readonly AmbientSound[];
  downloads: AmbientSoundDownloads;
  /** The running downloads: a fraction, or null while the size is not known. */
  downloadProgress: Readonly<Record<string, number | null>>;
  isRefreshing: boolean;
}

/** "downloaded": it had to be fetched first. */
export type EnsureOutcome = "available" | "downloaded" | "unavailable" | "downloadFailed" | "storageFull";

const PROGRESS_GAP_MS = 250;

export interface SoundLibrary {
  state: ReadonlySignal<SoundLibraryState>;
  /** Makes a sound playable; callers that ask for the same one share its download. */
  ensureAvailable(id: string): Promise<EnsureOutcome>;
  /** Reads the stored list and files; never rejects. */
  load(): Promise<void>;
  /** Asks the server for its sounds; never rejects. */
  refresh(): Promise<void>;
  dispose(): void;
}

/** The sounds of the server and their files. `onMissing` hears which sounds have no file (any more). */
export function createSoundLibrary(onMissing: (ids: readonly string[]) => void): SoundLibrary {
  const state = createSignal<SoundLibraryState>({
    catalog: EMPTY_AMBIENT_SOUND_CATALOG,
    sounds: bundledAmbientSounds,
    downloads: {},
    downloadProgress: {},
    isRefreshing: false,
  });
  /** A new catalog and a finished download never change the records at the same time. */
  const enqueue = createQueue();
  const disposal = new AbortController();
  const isDisposed = () => disposal.signal.aborted;
  let hasReadDownloads = false;

  function set(change: Partial<SoundLibraryState>) {
    if (!isDisposed()) changeFields(state, change);
  }

  function findItem(id: string): AmbientSoundCatalogItem | undefined {
    return state.get().catalog.items.find((item) => item.id === id);
  }

  async function ensure(id: string): Promise<EnsureOutcome> {
    if (isBundledSoundId(id)) return "available";
    const item = findItem(id);
    if (!item) return "unavailable";
    const download = state.get().downloads[id];
    const isStored = await getStoredAmbientSoundFile(id, download).catch(() => null);
    if (!download || !isStored) return fetchFile(item, false);
    // The older file plays until the sound is next started.
    if (!isNewestAmbientSound(item, download)) void fetchFile(item, true);
    return "available";
  }

  const fetchFile = createShared(
    async (item: AmbientSoundCatalogItem, isQuiet: boolean): Promise<EnsureOutcome> => {
      const { id } = item;
      try {
        if (!isQuiet) setProgress(id, null);
        const audioUrl =
          item.audioUrl ?? (await resolvePremiumAssetUrl("ambient", id, item.revision).catch(() => null));
        if (!audioUrl) return "unavailable";
        const onProgress = isQuiet ? () => undefined : reportProgress(id);
        const uri = await downloadAmbientSound({ ...item, audioUrl }, onProgress, disposal.signal);
        const { audioBytes, revision, sha256 } = item;
        const download = { audioBytes, revision, sha256, uri };
        await enqueue(async () => {
          await storeAmbientSoundDownload(id, download);
          set({ downloads: { ...state.get().downloads, [id]: download } });
        });
        return isDisposed() ? "unavailable" : "downloaded";
      } catch (error) {
        if (!isDisposed()) console.warn(`[audio] Failed to download ambient sound ${id}.`, error);
        return error instanceof FileError && error.code === "full" ? "storageFull" : "downloadFailed";
      } finally {
        const { [id]: progress, ...others } = state.get().downloadProgress;
        if (progress !== undefined) set({ downloadProgress: others });
      }
    },
    ({ id }) => id,
  );

  function setProgress(id: string, fraction: number | null) {
    set({ downloadProgress: { ...state.get().downloadProgress, [id]: fraction } });
  }

  /** Not for every packet that arrives, but always at the end. */
  function reportProgress(id: string) {
    let reportedAt = 0;
    return (fraction: number | null) => {
      const now = Date.now();
      if (fraction !== 1 && now - reportedAt < PROGRESS_GAP_MS) return;
      reportedAt = now;
      setProgress(id, fraction);
    };
  }

  /** Brings files and records in step with the catalog; what it no longer names is deleted. */
  async function reconcile(catalog: AmbientSoundCatalog): Promise<void> {
    const sounds = [...bundledAmbientSounds, ...catalog.items].sort((a, b) => a.sortOrder - b.sortOrder);
    const isFirst = !hasReadDownloads;
    if (isFirst) {
      const stored = await loadStoredAmbientSoundDownloads().catch(() => null);
      // Records that can't be read now are not written over: their files are still there.
      if (!stored) return set({ catalog, sounds });
      hasReadDownloads = true;
      set({ downloads: { ...stored, ...state.get().downloads } });
    }
    const { downloads } = state.get();
    const items = new Set(catalog.items.map(({ id }) => id));
    const kept: Record<string, AmbientSoundDownloads[string]> = {};
    const missing: string[] = [];
    for (const id of new Set([...items, ...Object.keys(downloads)])) {
      const download = downloads[id];
      // An empty list says nothing of what was in it.
      const isOffered = items.has(id) || items.size === 0;
      const uri = isOffered ? await getStoredAmbientSoundFile(id, download) : null;
      if (download && uri) kept[id] = { ...download, uri };
      else if (!isBundledSoundId(id)) missing.push(id);
    }
    if (isDisposed()) return;
    set({ catalog, sounds, downloads: kept });
    const dropped = missing.filter((id) => downloads[id]);
    // Before anybody asks for them again.
    for (const id of dropped) await deleteStoredAmbientSoundFile(downloads[id]);
    if (isDisposed()) return;
    onMissing(missing);
    if (dropped.length > 0) await replaceStoredAmbientSoundDownloads(kept).catch(() => undefined);
    if (isFirst) await deleteReplacedAmbientSounds(kept).catch(() => undefined);
  }

  async function fetchCatalog(): Promise<void> {
    if (!CONTENT_API_BASE) return;
    set({ isRefreshing: true });
    try {
      const fresh = await fetchAmbientSoundCatalog();
      if (isDisposed()) return;
      const { catalog: known, downloads } = state.get();
      // A list that is empty for a while takes away only what would have to be downloaded.
      const items = fresh.items.length > 0 ? fresh.items : known.items.filter(({ id }) => downloads[id]);
      const catalog = { ...fresh, items };
      await storeAmbientSoundCatalog(catalog).catch(() => undefined);
      await enqueue(() => reconcile(catalog));
    } catch {
      // The last list stays.
    } finally {
      set({ isRefreshing: false });
    }
  }

  return {
    state,
    ensureAvailable: createShared(ensure, (id) => id),
    async load() {
      const catalog = await loadStoredAmbientSoundCatalog().catch(() => null);
      if (catalog) await enqueue(() => reconcile(catalog)).catch(() => undefined);
    },
    refresh: createShared(fetchCatalog),
    dispose: () => disposal.abort(),
  };
}

export function getSoundAvailability(id: string, library: SoundLibraryState): SoundAvailability {
  if (isBundledSoundId(id)) return "bundled";
  if (id in library.downloadProgress) return "downloading";
  if (library.downloads[id]) return "downloaded";
  return library.catalog.items.some((item) => item.id === id) ? "downloadable" : "unavailable";
}
