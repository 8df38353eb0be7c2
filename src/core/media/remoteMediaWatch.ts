import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { FileError } from "@/platform/files";
import {
  downloadRemoteMedia,
  fetchRemoteMediaCatalog,
  knownRemoteMediaCatalog,
  type LocalRemoteMedia,
  onRemoteMediaRemoved,
  onRemoteMediaStored,
  readLocalRemoteMedia,
  remoteMediaDownload,
  type RemoteMediaDownloadHandle,
} from "./remoteMedia";
import type { RemoteMediaItem, RemoteMediaKey } from "./remoteMediaCatalog";

export interface RemoteMediaState {
  /** The device has been searched for a stored copy. */
  checked: boolean;
  /** The stored file's lasting address; `files.playable` gives what a player can open. */
  uri: string | null;
  localBytes: number | null;
  /** What a download would bring, and whether it replaces an older copy. */
  offer: { bytes: number; update: boolean } | null;
  downloading: boolean;
  /** From 0 to 1. */
  progress: number;
  failed: boolean;
  /** It failed because the device has no room. */
  isFull: boolean;
  /** Nothing is stored and the server can't be asked. */
  unavailable: boolean;
  download: () => void;
}

interface RemoteMediaWatch {
  readonly key: RemoteMediaKey | null;
  readonly state: ReadonlySignal<RemoteMediaState>;
  /** Follows the key until the returned function is called. */
  start(): () => void;
}

interface Facts {
  checked: boolean;
  stored: LocalRemoteMedia | null;
  item: RemoteMediaItem | null;
  catalogFailed: boolean;
  downloading: boolean;
  progress: number;
  failed: boolean;
  isFull: boolean;
}

/** What one screen knows of one downloadable file. */
export function createRemoteMediaWatch(key: RemoteMediaKey | null): RemoteMediaWatch {
  const knownAtStart = knownRemoteMediaCatalog();
  const running = key && remoteMediaDownload(key);
  let facts: Facts = {
    checked: key === null,
    stored: null,
    item: (key && knownAtStart?.[key]) ?? null,
    catalogFailed: false,
    downloading: running !== null,
    progress: running?.progress ?? 0,
    failed: false,
    isFull: false,
  };
  const state = createSignal(show());
  /** Replaced when the screen goes away: what answers later is dropped. */
  let visit: symbol | null = null;

  function show(): RemoteMediaState {
    const { checked, stored, item, catalogFailed, downloading, progress, failed, isFull } = facts;
    const isNewer = item !== null && (stored === null || item.version > stored.version);
    // A film is not exchanged under the user's eyes: an update waits for the next visit.
    const isOffered = isNewer && (stored === null || knownAtStart !== null);
    return {
      checked,
      uri: stored?.uri ?? null,
      localBytes: stored?.bytes ?? null,
      offer: isOffered ? { bytes: item.bytes, update: stored !== null } : null,
      downloading,
      progress,
      failed,
      isFull,
      unavailable: checked && stored === null && item === null && catalogFailed,
      download,
    };
  }

  function learn(news: Partial<Facts>) {
    facts = { ...facts, ...news };
    state.set(show());
  }

  /** Only while the visit lasts in which it was asked for. */
  function during<A extends unknown[]>(then: (...args: A) => void): (...args: A) => void {
    const current = visit;
    return (...args) => {
      if (current !== null && current === visit) then(...args);
    };
  }

  function follow(handle: RemoteMediaDownloadHandle) {
    learn({ downloading: true, failed: false, progress: handle.progress });
    const onProgress = during((progress: number) => learn({ progress }));
    handle.listeners.add(onProgress);
    handle.promise
      .then(
        during((stored) => learn({ stored, downloading: false })),
        during((error: unknown) => {
          const isFull = error instanceof FileError && error.code === "full";
          learn({ failed: true, isFull, downloading: false, progress: 0 });
        }),
      )
      .finally(() => handle.listeners.delete(onProgress));
  }

  function download() {
    if (key === null || facts.downloading) return;
    const elsewhere = remoteMediaDownload(key);
    if (elsewhere) return follow(elsewhere);
    const item = facts.failed ? null : facts.item;
    learn({ failed: false, downloading: true, progress: 0 });
    const begin = during((item: RemoteMediaItem | null) => {
      if (!item) throw new Error("No media to download");
      learn({ item, catalogFailed: false });
      follow(downloadRemoteMedia(key, item));
    });
    const find = item
      ? Promise.resolve(item)
      : fetchRemoteMediaCatalog().then((catalog) => catalog[key] ?? null);
    find.then(begin).catch(during(() => learn({ failed: true, isFull: false, downloading: false })));
  }

  function start() {
    if (key === null) return () => undefined;
    visit = Symbol(key);
    readLocalRemoteMedia(key).then(
      during((stored) => learn({ stored, checked: true })),
      during(() => learn({ checked: true })),
    );
    const handle = remoteMediaDownload(key);
    if (handle) follow(handle);
    // It may have ended since the state was made.
    else if (facts.downloading) learn({ downloading: false, progress: 0 });
    fetchRemoteMediaCatalog().then(
      during((catalog) => learn({ item: catalog[key] ?? null, catalogFailed: false })),
      during(() => learn({ catalogFailed: true })),
    );
    const stopListening = onRemoteMediaRemoved((removed) => {
      if (removed === key) learn({ stored: null });
    });
    const stopAdopting = onRemoteMediaStored((arrived, stored) => {
      if (arrived === key) learn({ stored, failed: false });
    });
    return () => {
      visit = null;
      stopAdopting();
      stopListening();
    };
  }

  return { key, state, start };
}
