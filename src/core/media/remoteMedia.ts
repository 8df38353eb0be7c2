import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { asFields, asInteger, asString, type Fields, parseJson } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { requestJson } from "@/core/requests/requestJson";
import { createListeners } from "@/core/state/listeners";
import { createSignal } from "@/core/state/signal";
import { FileError, files } from "@/platform/files";
import { downloadUntilStalled } from "./downloadUntilStalled";
import {
  parseRemoteMediaCatalog,
  parseRemoteMediaItem,
  remoteMediaApiUrl,
  type RemoteMediaCatalog,
  type RemoteMediaItem,
  type RemoteMediaKey,
} from "./remoteMediaCatalog";

export const REMOTE_MEDIA_CATALOG_CACHE_MS = 300_000;
export const REMOTE_MEDIA_STALL_TIMEOUT_MS = 30_000;

/** Keys of earlier versions, whose files only take up room. */
const RETIRED_REMOTE_MEDIA_KEYS = ["quickReadinessFilm"];

export interface LocalRemoteMedia {
  /** The file's lasting address; `files.playable` gives what a player can open. */
  uri: string;
  version: number;
  bytes: number;
}

export interface RemoteMediaDownloadHandle {
  promise: Promise<LocalRemoteMedia>;
  /** From 0 to 1. */
  progress: number;
  listeners: Set<(progress: number) => void>;
}

const known = createSignal<{ catalog: RemoteMediaCatalog; receivedAt: number } | null>(null);
const downloads = new Map<RemoteMediaKey, RemoteMediaDownloadHandle>();
const storedListeners = createListeners<[key: RemoteMediaKey, media: LocalRemoteMedia]>();
const removedListeners = createListeners<[key: RemoteMediaKey]>();

/** What the content server offers; asked for at most every five minutes. */
export async function fetchRemoteMediaCatalog(): Promise<RemoteMediaCatalog> {
  const last = known.get();
  const isFresh = last !== null && Date.now() - last.receivedAt < REMOTE_MEDIA_CATALOG_CACHE_MS;
  return isFresh ? last.catalog : requestCatalog();
}

const requestCatalog = createShared(async () => {
  const headers = { ...clientIdentityHeaders(), Accept: "application/json" };
  const { payload } = await requestJson(remoteMediaApiUrl(), { headers }, 12_000, 20_000);
  const catalog = parseRemoteMediaCatalog(payload);
  known.set({ catalog, receivedAt: Date.now() });
  return catalog;
});

/** The last catalogue, however old; null when none came since the app started. */
export function knownRemoteMediaCatalog(): RemoteMediaCatalog | null {
  return known.get()?.catalog ?? null;
}

/** Hears when another catalogue is known. */
export const subscribeRemoteMediaCatalog = known.subscribe;

export async function readLocalRemoteMedia(key: RemoteMediaKey): Promise<LocalRemoteMedia | null> {
  const index = await readIndex().catch((): Fields => ({}));
  const entry = asFields(index[key]);
  const file = asString(entry?.file);
  const version = asInteger(entry?.version);
  if (file === null || version === null) return null;
  const uri = fileUri(file);
  const bytes = await files.size(uri);
  return bytes !== null && bytes === entry?.bytes ? { uri, version, bytes } : null;
}

export async function readLocalRemoteText(key: RemoteMediaKey): Promise<string | null> {
  try {
    const media = await readLocalRemoteMedia(key);
    return media && (await files.readText(media.uri));
  } catch {
    return null;
  }
}

/** The download of the key that is under way, or a new one. */
export function downloadRemoteMedia(key: RemoteMediaKey, item: RemoteMediaItem): RemoteMediaDownloadHandle {
  const running = downloads.get(key);
  if (running) return running;
  const checked = parseRemoteMediaItem(key, item);
  if (!checked) throw new Error("Invalid remote media");
  const handle: RemoteMediaDownloadHandle = {
    progress: 0,
    listeners: new Set(),
    promise: Promise.resolve()
      .then(() => transfer(key, checked, handle))
      .finally(() => downloads.delete(key)),
  };
  downloads.set(key, handle);
  // A failure that nobody waits for is no error of the app.
  handle.promise.catch(() => undefined);
  return handle;
}

export function remoteMediaDownload(key: RemoteMediaKey): RemoteMediaDownloadHandle | null {
  return downloads.get(key) ?? null;
}

async function transfer(
  key: RemoteMediaKey,
  item: RemoteMediaItem,
  handle: RemoteMediaDownloadHandle,
): Promise<LocalRemoteMedia> {
  const file = fileName(key, item);
  const partial = fileUri(`${file}.${Date.now()}.partial`);
  const uri = fileUri(file);
  try {
    await downloadUntilStalled(item.url, partial, REMOTE_MEDIA_STALL_TIMEOUT_MS, {
      headers: { "User-Agent": "Ostrel-App-Media/1.0" },
      maxBytes: item.bytes,
      onProgress(received) {
        handle.progress = Math.min(1, received / item.bytes);
        for (const listener of [...handle.listeners]) listener(handle.progress);
      },
    });
    const isWhole =
      (await files.size(partial)) === item.bytes && (await files.sha256(partial)) === item.sha256;
    if (!isWhole) throw new Error("Incomplete remote media");
    await files.move(partial, uri);
  } catch (error) {
    await files.remove(partial).catch(() => undefined);
    // The server may have replaced the file: whoever tries again asks for the catalogue anew.
    known.update((last) => last && { ...last, receivedAt: 0 });
    throw error;
  }
  const { version, bytes, sha256 } = item;
  await changeIndex(async (index) => {
    const old = asString(asFields(index[key])?.file);
    index[key] = { file, version, bytes, sha256 };
    await writeIndex(index);
    if (old !== null && old !== file) await removeFile(old);
  });
  const media = { uri, version, bytes };
  storedListeners.notify(key, media);
  return media;
}

/** Deletes a downloaded file, unless its key is just being downloaded. */
export async function removeRemoteMedia(key: RemoteMediaKey): Promise<void> {
  if (downloads.has(key)) return;
  const isRemoved = await changeIndex(async (index) => {
    if (!(key in index)) return false;
    await removeEntry(index, key);
    await writeIndex(index);
    return true;
  });
  if (isRemoved) removedListeners.notify(key);
}

export async function removeRetiredRemoteMedia(): Promise<void> {
  await changeIndex(async (index) => {
    const retired = RETIRED_REMOTE_MEDIA_KEYS.filter((key) => key in index);
    if (retired.length === 0) return;
    for (const key of retired) await removeEntry(index, key);
    await writeIndex(index);
  }).catch(() => undefined);
}

export const onRemoteMediaStored = storedListeners.add;
export const onRemoteMediaRemoved = removedListeners.add;

/** A new version or content gets a new name, so that a player never reads a file that changes under it. */
function fileName(key: RemoteMediaKey, { url, version, sha256 }: RemoteMediaItem): string {
  const extension = /\.([a-z0-9]{1,5})$/.exec(url)?.[1] ?? "bin";
  return `${key}-v${version}-${sha256.slice(0, 12)}.${extension}`;
}

function fileUri(name: string): string {
  return files.uri("documents", "remote-media-v1", name);
}

/** Several downloads may end together: each changes the index that the one before it has written. */
const indexQueue = createQueue();

function changeIndex<T>(change: (index: Fields) => Promise<T>): Promise<T> {
  return indexQueue(async () => change(await readIndex()));
}

/** Rejects when the index is there but can't be read, so that it is not written over. */
async function readIndex(): Promise<Fields> {
  try {
    return asFields(parseJson(await files.readText(fileUri("index.json")))) ?? {};
  } catch (error) {
    if (error instanceof FileError && error.code === "missing") return {};
    throw error;
  }
}

function writeIndex(index: Fields): Promise<void> {
  return files.write(fileUri("index.json"), JSON.stringify(index));
}

async function removeEntry(index: Fields, key: string): Promise<void> {
  const file = asString(asFields(index[key])?.file);
  if (file !== null) await removeFile(file);
  delete index[key];
}

/** A file that stays only takes up room. */
async function removeFile(name: string): Promise<void> {
  await files.remove(fileUri(name)).catch(() => undefined);
}
