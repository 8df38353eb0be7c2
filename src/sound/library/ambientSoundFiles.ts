import { FileError, files } from "@/platform/files";
import { type AmbientSoundCatalogItem, MAX_AMBIENT_SOUND_AUDIO_BYTES } from "./ambientSoundCatalog";
import type { AmbientSoundDownload, AmbientSoundDownloads } from "./ambientSoundDownloads";

const FOLDER = "ambient-audio";
/** Left free beyond the file. */
const SPARE_BYTES = 32 * 1024 * 1024;
const STALL_MS = 60_000;

/** Names outside the sounds' own folder are refused. */
export function getAmbientSoundFileName(uri: string): string | null {
  try {
    const name = decodeURIComponent(uri.slice(uri.lastIndexOf("/") + 1));
    return ["", ".", ".."].includes(name) || /[/\\]/.test(name) ? null : name;
  } catch {
    return null;
  }
}

/** Whether it is the very file that the catalog names, and not an older one. */
export function isNewestAmbientSound(item: AmbientSoundCatalogItem, download: AmbientSoundDownload): boolean {
  return (
    download.revision === item.revision &&
    download.audioBytes === item.audioBytes &&
    download.sha256 === item.sha256
  );
}

/**
 * The address of a sound's file; null when it is missing or damaged. It is looked up by name,
 * because the device may move the app's folder.
 */
export async function getStoredAmbientSoundFile(
  id: string,
  download: AmbientSoundDownload | undefined,
): Promise<string | null> {
  const name = download ? getAmbientSoundFileName(download.uri) : null;
  if (!download || !name?.startsWith(`${id}-${download.revision}.`) || name.endsWith(".partial")) return null;
  const uri = addressOf(name);
  return (await files.size(uri)) === download.audioBytes ? uri : null;
}

export async function deleteStoredAmbientSoundFile(
  download: AmbientSoundDownload | undefined,
): Promise<void> {
  const name = download ? getAmbientSoundFileName(download.uri) : null;
  if (!name) return;
  await files.remove(addressOf(name)).catch((error) => {
    console.warn("[audio] Failed to remove a stale ambient sound.", error);
  });
}

/** Deletes what newer files have replaced. Not while a player may have one open: only at a start. */
export async function deleteReplacedAmbientSounds(downloads: AmbientSoundDownloads): Promise<void> {
  const kept = Object.values(downloads).map(({ uri }) => getAmbientSoundFileName(uri));
  for (const name of await files.list(files.uri("documents", FOLDER)))
    if (!kept.includes(name) && !name.endsWith(".partial")) await files.remove(addressOf(name));
}

/**
 * Answers the address of a file that is byte for byte what the catalog names, or rejects and
 * leaves nothing behind. `onProgress` hears a fraction, or null while the size is not known.
 */
export async function downloadAmbientSound(
  item: AmbientSoundCatalogItem,
  onProgress: (fraction: number | null) => void,
  signal?: AbortSignal,
): Promise<string> {
  if (!item.audioUrl) throw new Error("Ambient sound downloads are unavailable");
  const space = await files.freeSpace();
  if (space !== null && space > 0 && space < item.audioBytes + SPARE_BYTES)
    throw new FileError("full", "Insufficient storage for ambient sound download");

  const name = `${item.id}-${item.revision}`;
  const partial = addressOf(`${name}.partial`);
  try {
    await files.remove(partial);
    await receive(item.audioUrl, partial, onProgress, signal);
    if ((await files.size(partial)) !== item.audioBytes)
      throw new Error("Downloaded ambient sound size mismatch");
    if ((await files.sha256(partial, signal)) !== item.sha256)
      throw new Error("Downloaded ambient sound hash mismatch");
    const target = addressOf(name + extensionFromUrl(item.audioUrl));
    await files.move(partial, target);
    return target;
  } catch (error) {
    await files.remove(partial).catch(() => undefined);
    throw error;
  }
}

/** Gives up on a download that stands still or grows too large. */
async function receive(
  address: string,
  target: string,
  onProgress: (fraction: number | null) => void,
  signal?: AbortSignal,
): Promise<void> {
  const own = new AbortController();
  let reason: Error | null = null;
  let stallTimer: ReturnType<typeof setTimeout> | undefined;
  const abort = () => own.abort();
  function giveUp(message: string) {
    reason ??= new Error(message);
    abort();
  }
  function expectProgress() {
    clearTimeout(stallTimer);
    stallTimer = setTimeout(() => giveUp("Ambient sound download stalled"), STALL_MS);
  }

  signal?.addEventListener("abort", abort, { once: true });
  if (signal?.aborted) abort();
  expectProgress();
  try {
    await files.download(address, target, {
      signal: own.signal,
      onProgress(received, total) {
        if (own.signal.aborted) return;
        if (Math.max(received, total ?? 0) > MAX_AMBIENT_SOUND_AUDIO_BYTES)
          return giveUp("Ambient sound download is too large");
        expectProgress();
        onProgress(total ? Math.min(1, received / total) : null);
      },
    });
    if (reason) throw reason;
  } catch (error) {
    throw reason ?? error;
  } finally {
    clearTimeout(stallTimer);
    signal?.removeEventListener("abort", abort);
  }
}

/** The server may hand files out through a script that names the file in its query. */
function extensionFromUrl(address: string): string {
  const url = new URL(address);
  const name = url.searchParams.get("file") ?? url.pathname;
  return /\.(?:mp3|m4a|aac|wav)$/i.exec(name)?.[0].toLowerCase() ?? ".m4a";
}

function addressOf(name: string): string {
  return files.uri("documents", FOLDER, name);
}
