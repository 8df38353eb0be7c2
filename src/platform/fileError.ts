export type FileErrorCode = "missing" | "full" | "aborted" | "network" | "http" | "unavailable" | "failed";

export class FileError extends Error {
  override name = "FileError";
  constructor(
    readonly code: FileErrorCode,
    message: string = code,
    /** The server's answer, with code "http". */
    readonly status: number | null = null,
    options?: ErrorOptions,
  ) {
    super(message, options);
  }
}
