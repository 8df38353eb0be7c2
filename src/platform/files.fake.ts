import { createHash } from "node:crypto";
import {
  cpSync,
  mkdirSync,
  mkdtempSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmSync,
  statSync,
  writeFileSync,
} from "node:fs";
import { tmpdir } from "node:os";
import { dirname, join } from "node:path";
import { fileURLToPath, pathToFileURL } from "node:url";
import { FileError } from "./fileError";
import type { DownloadOptions, FileFolder, FileStore, FileWriter } from "./files";

export { FileError, type FileErrorCode } from "./fileError";

export interface FakeDownload {
  body: string | Uint8Array;
  status?: number;
  /** Holds the answer back until it resolves. */
  after?: Promise<unknown>;
}

/** Of this process. Whoever uses the files removes it in the end; for the tests `tests/setup.ts` does. */
export const FILES_FOLDER = join(tmpdir(), `ostrel-files-${process.pid}`);

/** Real files in a temporary folder, and downloads that a test puts in place. */
function createFakeFiles() {
  let root = "";
  const pathOf = (uri: string) => fileURLToPath(uri);

  function reading<T>(read: () => T): T {
    try {
      return read();
    } catch (error) {
      const missing = (error as NodeJS.ErrnoException).code === "ENOENT";
      throw new FileError(missing ? "missing" : "failed", String(error), null, { cause: error });
    }
  }

  function writing(target: string, write: (path: string) => void): void {
    if (fake.failWrites) throw fake.failWrites;
    reading(() => {
      const path = pathOf(target);
      mkdirSync(dirname(path), { recursive: true });
      write(path);
    });
  }

  const fake = {
    /** While set, everything that writes rejects with it. */
    failWrites: null as FileError | null,
    space: null as number | null,
    /** Answers by address; any other address is a network that does not answer. */
    downloads: new Map<string, FakeDownload>(),
    requests: [] as { address: string; headers: Record<string, string> }[],
    released: [] as string[],

    uri(folder: FileFolder, ...names: string[]) {
      if (!root) {
        mkdirSync(FILES_FOLDER, { recursive: true });
        root = mkdtempSync(join(FILES_FOLDER, "device-"));
      }
      return pathToFileURL(join(root, folder, ...names)).href;
    },
    async size(uri: string): Promise<number | null> {
      return statSync(pathOf(uri), { throwIfNoEntry: false })?.size ?? null;
    },
    async list(uri: string) {
      try {
        return readdirSync(pathOf(uri)).sort();
      } catch {
        return [];
      }
    },
    readText: async (uri: string) => reading(() => readFileSync(pathOf(uri), "utf8")),
    readBytes: async (uri: string) => reading(() => new Uint8Array(readFileSync(pathOf(uri)))),
    readHead: async (uri: string, length: number): Promise<Uint8Array> =>
      (await fake.readBytes(uri)).slice(0, length),
    write: async (uri: string, data: string | Uint8Array) =>
      writing(uri, (path) => writeFileSync(path, data)),
    async openWriter(uri: string): Promise<FileWriter> {
      const pieces: Uint8Array[] = [];
      return {
        async write(bytes) {
          if (fake.failWrites) throw fake.failWrites;
          pieces.push(bytes.slice());
        },
        close: () => fake.write(uri, Buffer.concat(pieces)),
        abort: async () => undefined,
      };
    },
    move: async (from: string, to: string) => writing(to, (path) => renameSync(pathOf(from), path)),
    copy: async (from: string, to: string) =>
      writing(to, (path) => cpSync(pathOf(from), path, { recursive: true })),
    remove: async (uri: string) => rmSync(pathOf(uri), { recursive: true, force: true }),
    async download(address: string, to: string, options: DownloadOptions = {}): Promise<number> {
      const { headers = {}, signal, onProgress, maxBytes = Infinity } = options;
      fake.requests.push({ address, headers });
      const answer = fake.downloads.get(address);
      const stopped = new Promise<never>((_resolve, reject) => {
        const stop = () => reject(new FileError("aborted"));
        if (signal?.aborted) stop();
        else signal?.addEventListener("abort", stop, { once: true });
      });
      await Promise.race([answer?.after, stopped]);
      if (!answer) throw new FileError("network");
      const { status = 200 } = answer;
      if (status < 200 || status > 299) throw new FileError("http", `HTTP ${status}`, status);
      const bytes = Buffer.from(answer.body);
      onProgress?.(Math.floor(bytes.length / 2), bytes.length);
      if (bytes.length > maxBytes) throw new FileError("failed", "larger than allowed");
      onProgress?.(bytes.length, bytes.length);
      await fake.write(to, bytes);
      return bytes.length;
    },
    async sha256(uri: string, signal?: AbortSignal): Promise<string> {
      if (signal?.aborted) throw new FileError("aborted");
      return createHash("sha256")
        .update(await fake.readBytes(uri))
        .digest("hex");
    },
    freeSpace: async (): Promise<number | null> => fake.space,
    playable: async (uri: string): Promise<string | null> => ((await fake.size(uri)) === null ? null : uri),
    release: (playable: string) => void fake.released.push(playable),

    reset() {
      if (root) rmSync(root, { recursive: true, force: true });
      root = "";
      fake.failWrites = null;
      fake.space = null;
      fake.downloads.clear();
      fake.requests = [];
      fake.released = [];
    },
  } satisfies FileStore & Record<string, unknown>;
  return fake;
}

export const files = createFakeFiles();
