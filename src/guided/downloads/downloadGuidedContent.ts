/*
 * Fetches the media of one item into a partial file, checks it, and moves it to its final name.
 * Both names are claimed before the first wait, so a second call for the same item and revision is
 * refused at once. Free space is tested first, then the transfer runs under two timers, and what
 * arrived must pass the size and signature checks. The partial's claim ends with the call, but on
 * success the finished file's claim passes to the caller, who has to release it.
 */
import { clamp } from "@/core/clamp";
import { asUrl } from "@/core/parse";
import { transferTime } from "@/core/requests/transferLimit";
import {
  contentMediaBytes,
  type GuidedContentItem,
  MAX_GUIDED_CONTENT_AUDIO_BYTES,
  MAX_GUIDED_CONTENT_VIDEO_BYTES,
  mediaTypeOf,
} from "@/guided/catalog/guidedCatalog";
import { FileError, files } from "@/platform/files";
import { claimGuidedFiles, guidedFileUri, releaseGuidedContentDownload } from "./guidedFiles";
import { hasMediaSignature } from "./hasMediaSignature";

export const GUIDED_DOWNLOAD_DEFAULT_AUDIO_BYTES = 32 * 1024 * 1024;
export const GUIDED_DOWNLOAD_SPACE_MARGIN_BYTES = 64 * 1024 * 1024;
export const GUIDED_DOWNLOAD_STALL_MS = 60_000;
export const GUIDED_DOWNLOAD_TIMEOUT_MS = 20 * 60_000;

const SIGNATURE_BYTES = 64;

export class GuidedDownloadError extends Error {
  override readonly name = "GuidedDownloadError";

  constructor(readonly reason: "storage" | "save") {
    super(`Download failed: ${reason}`);
  }
}

export interface TransferOptions {
  /** 0 to 1; null while the server does not tell the size. */
  onProgress(fraction: number | null): void;
  signal?: AbortSignal;
}

/** Answers the checked file, which no cleanup touches until `releaseGuidedContentDownload`. */
export async function downloadGuidedContent(
  item: GuidedContentItem,
  address: string,
  options: TransferOptions,
): Promise<string> {
  const isVideo = mediaTypeOf(item) === "video";
  const maxBytes = isVideo ? MAX_GUIDED_CONTENT_VIDEO_BYTES : MAX_GUIDED_CONTENT_AUDIO_BYTES;
  const expectedBytes = contentMediaBytes(item);
  const name = `${item.id}-${item.revision}`;
  const partial = guidedFileUri(`${name}.partial`);
  const finished = guidedFileUri(name + (isVideo ? ".mp4" : audioExtension(address)));
  // Stays outside the `try`: a refused call that reached the `catch` would remove the partial file
  // of the download that holds the claim.
  if (!claimGuidedFiles([partial, finished])) throw new Error("Download already active");

  try {
    // With no expected size, audio asks for 32 MiB and video for the largest allowed size; the
    // margin comes on top, so such a recording needs 32 + 64 = 96 MiB free.
    await requireSpace(expectedBytes ?? (isVideo ? maxBytes : GUIDED_DOWNLOAD_DEFAULT_AUDIO_BYTES));
    const limitMs = GUIDED_DOWNLOAD_TIMEOUT_MS + transferTime(expectedBytes ?? maxBytes);
    const bytes = await transfer(address, partial, maxBytes, limitMs, options);
    if (bytes === 0) throw new Error("Downloaded file is empty");
    if (expectedBytes && bytes !== expectedBytes) throw new Error("Downloaded file size mismatch");
    if (!hasMediaSignature(await files.readHead(partial, SIGNATURE_BYTES)))
      throw new Error("Downloaded response is not media");
    // `transfer` has stopped listening by now, so a cancel that came during the checks is noticed
    // here, before the file gets its final name.
    if (options.signal?.aborted) throw new Error("Download cancelled");
    await files.move(partial, finished);
    return finished;
  } catch (error) {
    // A removal that fails is swallowed, so that the caller gets the error that ended the
    // download.
    await files.remove(partial).catch(() => undefined);
    releaseGuidedContentDownload(finished);
    throw error instanceof FileError && error.code === "full" ? new GuidedDownloadError("storage") : error;
  } finally {
    releaseGuidedContentDownload(partial);
  }
}

function audioExtension(address: string): string {
  const url = asUrl(address);
  // The `file` parameter goes before the path: `get.wav?file=A.MP3` gives `.mp3`. An ending
  // outside the list, as in `a.ogg`, gives `.m4a`.
  const name = url?.searchParams.get("file") ?? url?.pathname ?? "";
  return /\.(?:mp3|m4a|aac|wav|mp4)$/i.exec(name)?.[0].toLowerCase() ?? ".m4a";
}

async function requireSpace(bytes: number) {
  const free = await files.freeSpace();
  // Null means that the free space is unknown, and the download is then tried anyway.
  if (free !== null && free < bytes + GUIDED_DOWNLOAD_SPACE_MARGIN_BYTES)
    throw new GuidedDownloadError("storage");
}

async function transfer(
  address: string,
  to: string,
  maxBytes: number,
  limitMs: number,
  options: TransferOptions,
) {
  const { onProgress, signal } = options;
  const controller = new AbortController();
  const abort = () => controller.abort();
  // Stall, time limit and the caller's cancel all abort the same controller; this flag tells the
  // stall from the other two afterwards.
  let hasStalled = false;
  const watchForStall = () =>
    setTimeout(() => {
      hasStalled = true;
      abort();
    }, GUIDED_DOWNLOAD_STALL_MS);
  let stallTimer = watchForStall();
  const limitTimer = setTimeout(abort, limitMs);
  // A signal that was aborted earlier does not fire its event again, so it is asked once by hand.
  if (signal?.aborted) abort();
  signal?.addEventListener("abort", abort);
  try {
    return await files.download(address, to, {
      maxBytes,
      signal: controller.signal,
      onProgress(received, total) {
        // Each piece starts the minute anew, so a slow transfer that keeps moving is ended by the
        // overall limit, not as a stall.
        clearTimeout(stallTimer);
        stallTimer = watchForStall();
        // In whole percents, so that a fast line does not redraw the screen for every piece.
        onProgress(total ? clamp(Math.round((100 * received) / total) / 100, 0, 1) : null);
      },
    });
  } catch (error) {
    if (hasStalled) throw new Error("Guided content download stalled", { cause: error });
    if (error instanceof FileError && error.message === "larger than allowed")
      throw new Error("Guided content download is too large", { cause: error });
    throw error;
  } finally {
    clearTimeout(stallTimer);
    clearTimeout(limitTimer);
    signal?.removeEventListener("abort", abort);
  }
}
