import { downloadUntilStalled } from "@/core/media/downloadUntilStalled";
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

async function receive(
  address: string,
  target: string,
  onProgress: (fraction: number | null) => void,
  signal?: AbortSignal,
): Promise<void> {
  try {
    await downloadUntilStalled(address, target, STALL_MS, {
      maxBytes: MAX_AMBIENT_SOUND_AUDIO_BYTES,
      signal,
      onProgress: (received, total) => onProgress(total ? Math.min(1, received / total) : null),
    });
  } catch (error) {
    const reason = error instanceof FileError ? error.message : null;
    if (reason === "stalled") throw new Error("Ambient sound download stalled", { cause: error });
    if (reason === "larger than allowed")
      throw new Error("Ambient sound download is too large", { cause: error });
    throw error;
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
