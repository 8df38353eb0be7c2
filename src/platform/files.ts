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

export interface FileStore {
  /** The lasting address of a file or folder: `uri("documents", "ambient-audio", "rain.m4a")`. */
  uri(folder: FileFolder, ...names: string[]): string;
  /** Size in bytes, or null when there is no such file. */
  size(uri: string): Promise<number | null>;
  /** Names in a folder; empty when the folder is missing. */
  list(uri: string): Promise<string[]>;
  readText(uri: string): Promise<string>;
  readBytes(uri: string): Promise<Uint8Array>;
  /** Creates missing folders; a reader sees the old or the new content, never a part. */
  write(uri: string, data: string | Uint8Array): Promise<void>;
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
