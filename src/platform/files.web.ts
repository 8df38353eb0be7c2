import { FileError } from "./fileError";
import type { DownloadOptions, FileStore, FileWriter } from "./files";
import { toHex } from "./toHex";
import { uniqueName } from "./uniqueName";

export { FileError, type FileErrorCode } from "./fileError";

export const files: FileStore = {
  uri: (folder, ...names) => `file:///${[folder, ...names.map(encodeURIComponent)].join("/")}`,
  size: (uri) => optional(async () => (await openFile(uri)).size, null),
  list: (uri) =>
    optional(async () => {
      const names: string[] = [];
      for await (const name of (await openFolder(pathOf(uri), false)).keys()) names.push(name);
      return names;
    }, []),
  readText: (uri) => attempt(async () => (await openFile(uri)).text()),
  readBytes: (uri) => attempt(async () => new Uint8Array(await (await openFile(uri)).arrayBuffer())),
  readHead: (uri, length) =>
    attempt(async () => new Uint8Array(await (await openFile(uri)).slice(0, length).arrayBuffer())),
  write: (uri, data) =>
    attempt(() => writeWhole(uri, (file) => file.write(data as FileSystemWriteChunkType))),
  openWriter: (uri) => attempt(() => openWriter(uri) as Promise<FileWriter>),
  move: (from, to) =>
    attempt(async () => {
      if (from === to) return;
      await copy(from, to);
      await remove(from);
    }),
  copy: (from, to) => attempt(() => copy(from, to)),
  remove: (uri) => optional(() => remove(uri), undefined),
  download: (address, to, options = {}) => attempt(() => download(address, to, options)),
  sha256: (uri, signal) =>
    attempt(async () => {
      const content = await (await openFile(uri)).arrayBuffer();
      const hash = await crypto.subtle.digest("SHA-256", content);
      if (signal?.aborted) throw new FileError("aborted");
      return toHex(new Uint8Array(hash));
    }),
  freeSpace: () =>
    attempt(async () => {
      const { quota, usage } = await navigator.storage.estimate();
      return quota === undefined || usage === undefined ? null : Math.max(0, quota - usage);
    }),
  playable: (uri) => optional(async () => URL.createObjectURL(await openFile(uri)), null),
  release: (playable) => URL.revokeObjectURL(playable),
};

async function download(address: string, to: string, options: DownloadOptions): Promise<number> {
  const { headers, signal, onProgress, maxBytes = Infinity } = options;
  const tooLarge = new FileError("failed", "larger than allowed");
  const response = await fetch(address, { headers, signal }).catch((error: unknown) => {
    throw signal?.aborted
      ? new FileError("aborted")
      : new FileError("network", String(error), null, { cause: error });
  });
  if (!response.ok) throw new FileError("http", `HTTP ${response.status}`, response.status);
  // A compressed answer names its compressed length, which is not the file's.
  const length = response.headers.has("content-encoding")
    ? 0
    : Number(response.headers.get("content-length"));
  const total = length > 0 ? length : null;
  let received = 0;
  try {
    if (total !== null && total > maxBytes) throw tooLarge;
    await writeWhole(to, async (file) => {
      const reader = response.body!.getReader();
      for (;;) {
        const { done, value } = await reader.read().catch((error: unknown) => {
          throw signal?.aborted ? error : new FileError("network", String(error), null, { cause: error });
        });
        if (done) break;
        received += value.length;
        if (received > maxBytes) throw tooLarge;
        await file.write(value);
        onProgress?.(received, total);
      }
      if (signal?.aborted) throw new FileError("aborted");
    });
    return received;
  } catch (error) {
    // Ends the transfer too; it has ended by itself after an abort.
    await response.body?.cancel().catch(() => undefined);
    throw signal?.aborted ? new FileError("aborted") : error;
  }
}

interface WebFileWriter {
  write(data: FileSystemWriteChunkType): Promise<void>;
  close(): Promise<void>;
  abort(): Promise<void>;
}

/** The browser keeps the old content until the new one is complete. */
async function openWriter(uri: string): Promise<WebFileWriter> {
  const [folder, name] = split(uri);
  const parent = await openFolder(folder, true);
  if (!("createWritable" in FileSystemFileHandle.prototype)) return openWriterInWorker([...folder, name]);
  // Asking for the file creates it, empty.
  let isEmptyAndNew = (await openFile(uri).catch(() => null)) === null;
  const file = await (await parent.getFileHandle(name, { create: true })).createWritable();
  return {
    write: (data: FileSystemWriteChunkType) => file.write(data).catch(failWrite),
    async close() {
      await file.close().catch(failWrite);
      isEmptyAndNew = false;
    },
    async abort() {
      await file.abort().catch(() => undefined);
      if (isEmptyAndNew) await removeReleased(parent, name);
    },
  };
}

/**
 * Before Safari 26 only a worker can write. The new content grows in a part of its own, which then takes the old
 * one's place. This is no file in `public`: without a network that could not be fetched.
 */
const WRITER = `
  let part, file;
  const ACTIONS = {
    async open(name) {
      part = await (await openFolder(["cache", "parts"])).getFileHandle(name, { create: true });
      file = await part.createSyncAccessHandle();
    },
    async write(data) {
      const reader = new Blob([data]).stream().getReader();
      for (let piece; !(piece = await reader.read()).done; ) {
        if (file.write(piece.value) !== piece.value.length) throw new DOMException("", "QuotaExceededError");
      }
    },
    async close(path) {
      file.flush();
      file.close();
      await part.move(await openFolder(path.slice(0, -1)), path.at(-1));
    },
  };
  async function openFolder(path) {
    let folder = await navigator.storage.getDirectory();
    for (const name of path) folder = await folder.getDirectoryHandle(name, { create: true });
    return folder;
  }
  onmessage = ({ data: [action, value] }) =>
    ACTIONS[action](value).then(
      () => postMessage(null),
      ({ name, message }) => postMessage({ name, message }),
    );
`;

let writerAddress: Promise<string> | null = null;

async function prepareWriter(): Promise<string> {
  // What an earlier page has left half-written.
  await remove("file:///cache/parts").catch(() => undefined);
  return URL.createObjectURL(new Blob([WRITER]));
}

async function openWriterInWorker(path: readonly string[]): Promise<WebFileWriter> {
  const worker = new Worker(await (writerAddress ??= prepareWriter()));
  const part = uniqueName();
  const ask = (action: "open" | "write" | "close", value: unknown) =>
    new Promise<void>((resolve, reject) => {
      worker.onmessage = ({ data: error }) =>
        error ? reject(toFileError(new DOMException(error.message, error.name))) : resolve();
      worker.postMessage([action, value]);
    });
  async function abort() {
    worker.terminate();
    await removeReleased(await openFolder(["cache", "parts"], true), part);
  }
  await ask("open", part).catch(async (error) => {
    await abort();
    throw error;
  });
  return {
    write: (data) => ask("write", data),
    async close() {
      await ask("close", path);
      worker.terminate();
    },
    abort,
  };
}

/** The browser lets go of an aborted file a moment after it has said so, and until then removes nothing. */
async function removeReleased(folder: FileSystemDirectoryHandle, name: string): Promise<void> {
  for (const pause of [0, 20, 100, 500, 2000]) {
    if (pause > 0) await new Promise((resolve) => setTimeout(resolve, pause));
    const error: unknown = await folder.removeEntry(name).catch((reason: unknown) => reason);
    if (!(error instanceof DOMException && error.name === "NoModificationAllowedError")) return;
  }
}

function failWrite(error: unknown): never {
  // On a full disk the browser at times gives up before it finds out why.
  const gaveUp = error instanceof DOMException && error.name === "AbortError";
  throw gaveUp ? new FileError("full", error.message, null, { cause: error }) : toFileError(error);
}

async function writeWhole(uri: string, fill: (file: WebFileWriter) => Promise<void>): Promise<void> {
  const file = await openWriter(uri);
  try {
    await fill(file);
    await file.close();
  } catch (error) {
    await file.abort();
    throw error;
  }
}

async function copy(from: string, to: string): Promise<void> {
  const folder = await openFolder(pathOf(from), false).catch(() => null);
  if (!folder) {
    const source = await openFile(from);
    return writeWhole(to, (file) => file.write(source));
  }
  await openFolder(pathOf(to), true);
  for await (const name of folder.keys()) {
    const entry = encodeURIComponent(name);
    await copy(`${from}/${entry}`, `${to}/${entry}`);
  }
}

async function remove(uri: string): Promise<void> {
  const [folder, name] = split(uri);
  await (await openFolder(folder, false)).removeEntry(name, { recursive: true });
  if (knownFolders.has(keyOf([...folder, name]))) knownFolders.clear();
}

async function openFile(uri: string): Promise<File> {
  const [folder, name] = split(uri);
  return (await (await openFolder(folder, false)).getFileHandle(name)).getFile();
}

/** Every step down a path waits for the browser, which took more time than the small files themselves. */
const knownFolders = new Map<string, FileSystemDirectoryHandle>();
const keyOf = (path: readonly string[]) => path.join("/");

/** Who creates walks the whole way: the browser may have cleared a folder behind our back. */
async function openFolder(path: readonly string[], create: boolean): Promise<FileSystemDirectoryHandle> {
  if (!navigator.storage?.getDirectory)
    throw new FileError("unavailable", "This browser has no private file system.");
  const known = create ? undefined : knownFolders.get(keyOf(path));
  if (known) return known;
  const name = path.at(-1);
  const folder =
    name === undefined
      ? await navigator.storage.getDirectory()
      : await (await openFolder(path.slice(0, -1), create)).getDirectoryHandle(name, { create });
  knownFolders.set(keyOf(path), folder);
  return folder;
}

function pathOf(uri: string): string[] {
  if (!uri.startsWith("file:///")) throw new FileError("missing", uri);
  return uri.slice("file:///".length).split("/").filter(Boolean).map(decodeURIComponent);
}

function split(uri: string): [folder: string[], name: string] {
  const path = pathOf(uri);
  const name = path.pop();
  if (name === undefined || path.length === 0) throw new FileError("missing", uri);
  return [path, name];
}

async function attempt<T>(work: () => Promise<T>): Promise<T> {
  try {
    return await work();
  } catch (error) {
    throw toFileError(error);
  }
}

/** A missing file or folder is an answer here, not an error. */
async function optional<T>(work: () => Promise<T>, missing: T): Promise<T> {
  try {
    return await work();
  } catch (error) {
    const known = toFileError(error);
    if (known.code === "missing") return missing;
    throw known;
  }
}

function toFileError(error: unknown): FileError {
  if (error instanceof FileError) return error;
  const { name, message } = error instanceof Error ? error : new Error(String(error));
  const code =
    name === "NotFoundError" || name === "TypeMismatchError"
      ? "missing"
      : name === "QuotaExceededError"
        ? "full"
        : name === "AbortError"
          ? "aborted"
          : "failed";
  return new FileError(code, message, null, { cause: error });
}
