import { Directory, File, Paths } from "expo-file-system";
import { moveAsync } from "expo-file-system/legacy";
import { FileError } from "./fileError";
import { hashPieces } from "./hashFile";
import { uniqueName } from "./uniqueName";

export { FileError, type FileErrorCode } from "./fileError";

/**
 * Files are named by lasting addresses that begin with "file://", in the browser too.
 * Every operation rejects with a `FileError`.
 */
export type FileFolder = "documents" | "cache";

export interface DownloadOptions {
  headers?: Record<string, string>;
  signal?: AbortSignal;
  /** `total` is null while the server does not tell it. */
  onProgress?: (received: number, total: number | null) => void;
  /** Ends the download with code "failed" once more than this has arrived. */
  maxBytes?: number;
}

/** Fills one file piece by piece; wait for each call before the next. */
export interface FileWriter {
  write(bytes: Uint8Array): Promise<void>;
  /** Only now does the content stand under the file's name. */
  close(): Promise<void>;
  /** Leaves nothing of what was written. Never rejects, and does nothing after `close`. */
  abort(): Promise<void>;
}

export interface FileStore {
  /** The lasting address of a file or folder: `uri("documents", "ambient-audio", "rain.m4a")`. */
  uri(folder: FileFolder, ...names: string[]): string;
  /** Size in bytes, or null when there is no such file. */
  size(uri: string): Promise<number | null>;
  /** Names in a folder; empty when the folder is missing. */
  list(uri: string): Promise<string[]>;
  readText(uri: string): Promise<string>;
  readBytes(uri: string): Promise<Uint8Array>;
  /** The first bytes only; fewer of a shorter file. */
  readHead(uri: string, length: number): Promise<Uint8Array>;
  /** Creates missing folders; a reader sees the old or the new content, never a part. */
  write(uri: string, data: string | Uint8Array): Promise<void>;
  /** For content that is too large to hold at once. */
  openWriter(uri: string): Promise<FileWriter>;
  /** Replaces the target in one step. */
  move(from: string, to: string): Promise<void>;
  copy(from: string, to: string): Promise<void>;
  /** A missing file or folder is no error. */
  remove(uri: string): Promise<void>;
  /** Leaves nothing at the target unless the whole file arrived; answers its size. */
  download(address: string, to: string, options?: DownloadOptions): Promise<number>;
  /** Lower-case hex, computed in steps that let the screen draw. */
  sha256(uri: string, signal?: AbortSignal): Promise<string>;
  /** Null when the device does not tell. */
  freeSpace(): Promise<number | null>;
  /**
   * What a picture, sound or film component can open. The same address on a phone; in a
   * browser an object address that lives until `release`. Null when the file is missing.
   */
  playable(uri: string): Promise<string | null>;
  release(playable: string): void;
}

const ROOTS: Record<FileFolder, () => Directory> = {
  documents: () => Paths.document,
  cache: () => Paths.cache,
};

export const files: FileStore = {
  uri: (folder, ...names) => {
    const root = ROOTS[folder]().uri.replace(/\/$/, "");
    return [root, ...names.map(encodeURIComponent)].join("/");
  },
  size: (uri) =>
    attempt(() => {
      const { exists, size } = new File(uri).info();
      return exists ? (size ?? 0) : null;
    }),
  list: (uri) =>
    attempt(() => {
      const folder = new Directory(uri);
      return folder.exists ? folder.list().map((entry) => entry.name) : [];
    }),
  readText: (uri) => attempt(() => existing(uri).text()),
  readBytes: (uri) => attempt(() => existing(uri).bytes()),
  readHead: (uri, length) =>
    attempt(() => {
      const handle = existing(uri).open();
      try {
        return handle.readBytes(length);
      } finally {
        handle.close();
      }
    }),
  write: (uri, data) =>
    attempt(async () => {
      const part = newPart();
      try {
        const file = new File(part);
        file.create();
        file.write(data);
        makeParent(uri);
        await moveAsync({ from: part, to: uri });
      } catch (error) {
        discard(part);
        throw error;
      }
    }),
  openWriter: (uri) => attempt(() => openWriter(uri)),
  move: (from, to) =>
    attempt(async () => {
      if (!Paths.info(from).exists) throw new FileError("missing", from);
      makeParent(to);
      // `File.move` deletes the target first; this one replaces it in one step on Android.
      await moveAsync({ from, to });
    }),
  copy: (from, to) =>
    attempt(async () => {
      const { exists, isDirectory } = Paths.info(from);
      if (!exists) throw new FileError("missing", from);
      makeParent(to);
      if (isDirectory) await new Directory(from).copy(new Directory(to), { overwrite: true });
      else await new File(from).copy(new File(to), { overwrite: true });
    }),
  remove: (uri) => attempt(() => discard(uri)),
  download: (address, to, options = {}) => attempt(() => download(address, to, options)),
  sha256: (uri, signal) =>
    attempt(async () => {
      const handle = existing(uri).open();
      try {
        return await hashPieces((_offset, length) => handle.readBytes(length), signal);
      } finally {
        handle.close();
      }
    }),
  freeSpace: () =>
    attempt(() => {
      const space = Paths.availableDiskSpace;
      return Number.isFinite(space) && space >= 0 ? space : null;
    }),
  playable: async (uri) => ((await files.size(uri)) === null ? null : uri),
  release: () => undefined,
};

function openWriter(uri: string): FileWriter {
  const part = newPart();
  const file = new File(part);
  file.create();
  const handle = file.open();
  let isOpen = true;
  function closeHandle() {
    if (isOpen) handle.close();
    isOpen = false;
  }
  return {
    write: (bytes) => attempt(() => handle.writeBytes(bytes)),
    close: () =>
      attempt(async () => {
        closeHandle();
        makeParent(uri);
        await moveAsync({ from: part, to: uri });
      }),
    abort: () =>
      attempt(() => {
        closeHandle();
        discard(part);
      }).catch(() => undefined),
  };
}

async function download(address: string, to: string, options: DownloadOptions): Promise<number> {
  const { headers, signal, onProgress, maxBytes = Infinity } = options;
  if (signal?.aborted) throw new FileError("aborted");
  const part = newPart();
  let stop = (_reason: FileError) => {};
  // A cancelled task does not always settle by itself, so the wait ends with the cancelling.
  const stopped = new Promise<never>((_resolve, reject) => (stop = reject));
  const task = File.createDownloadTask(address, new File(part), {
    headers,
    onProgress({ bytesWritten, totalBytes }) {
      if (Math.max(bytesWritten, totalBytes) > maxBytes)
        return stop(new FileError("failed", "larger than allowed"));
      onProgress?.(bytesWritten, totalBytes > 0 ? totalBytes : null);
    },
  });
  const abort = () => stop(new FileError("aborted"));
  signal?.addEventListener("abort", abort);
  try {
    await Promise.race([task.downloadAsync(), stopped]);
    const { size = 0 } = existing(part).info();
    if (size > maxBytes) throw new FileError("failed", "larger than allowed");
    makeParent(to);
    await moveAsync({ from: part, to });
    return size;
  } catch (error) {
    task.cancel();
    discard(part);
    throw toDownloadError(error);
  } finally {
    signal?.removeEventListener("abort", abort);
  }
}

function toDownloadError(error: unknown): FileError {
  const known = toFileError(error);
  if (known.code !== "failed" || error instanceof FileError) return known;
  const status = /(?:HTTP|status:?) (\d{3})\b/.exec(known.message)?.[1];
  return status
    ? new FileError("http", known.message, Number(status), { cause: error })
    : new FileError("network", known.message, null, { cause: error });
}

function existing(uri: string): File {
  const file = new File(uri);
  if (!file.exists) throw new FileError("missing", uri);
  return file;
}

function discard(uri: string): void {
  const { exists, isDirectory } = Paths.info(uri);
  if (exists) (isDirectory ? new Directory(uri) : new File(uri)).delete();
}

function makeParent(uri: string): void {
  new Directory(uri.slice(0, uri.lastIndexOf("/"))).create({ intermediates: true, idempotent: true });
}

/**
 * Where a new file grows before it takes its name: among the cached files, where the system clears
 * away what a crash leaves behind.
 */
function newPart(): string {
  const part = files.uri("cache", "parts", uniqueName());
  makeParent(part);
  return part;
}

async function attempt<T>(work: () => T | Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    throw toFileError(error);
  }
}

function toFileError(error: unknown): FileError {
  if (error instanceof FileError) return error;
  const message = error instanceof Error ? error.message : String(error);
  const full = /ENOSPC|no space|disk is full/i.test(message);
  return new FileError(full ? "full" : "failed", message, null, { cause: error });
}
