import { type DownloadOptions, FileError, files } from "@/platform/files";

/** Takes as long as the line needs: it gives up, with the message "stalled", once nothing has come for `stallMs`. */
export async function downloadUntilStalled(
  address: string,
  to: string,
  stallMs: number,
  { signal, onProgress, ...options }: DownloadOptions = {},
): Promise<number> {
  const own = new AbortController();
  const abort = () => own.abort();
  let hasStalled = false;
  const watch = () =>
    setTimeout(() => {
      hasStalled = true;
      abort();
    }, stallMs);
  let timer = watch();
  if (signal?.aborted) abort();
  signal?.addEventListener("abort", abort);
  try {
    return await files.download(address, to, {
      ...options,
      signal: own.signal,
      onProgress(received, total) {
        // A phone may have sent it before it heard that the download was given up.
        if (own.signal.aborted) return;
        clearTimeout(timer);
        timer = watch();
        onProgress?.(received, total);
      },
    });
  } catch (error) {
    throw hasStalled ? new FileError("aborted", "stalled", null, { cause: error }) : error;
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener("abort", abort);
  }
}
