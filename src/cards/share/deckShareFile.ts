/*
 * Passes a deck's text to the system's share dialog as a file in the cache, and reads the text of
 * a file that the user picks. Both directions hold to DECK_SHARE_MAX_BYTES and clear up their
 * cache file afterwards. Failures of the size check and of file access become a DeckShareFileError
 * whose code is also its message; what waitForNativeOperation throws passes through as it is.
 */
import {
  NATIVE_PICKER_TIMEOUT_MS,
  NATIVE_SHARE_TIMEOUT_MS,
  waitForNativeOperation,
} from "@/core/async/waitForNativeOperation";
import { files } from "@/platform/files";
import { pickDocument } from "@/platform/pickers";
import { canShareFiles, shareFile } from "@/platform/share";
import { DECK_SHARE_MAX_BYTES } from "./deckShare";

export class DeckShareFileError extends Error {
  override name = "DeckShareFileError";
  constructor(
    readonly code: "unavailable" | "too-large" | "write-failed" | "read-failed",
    options?: ErrorOptions,
  ) {
    super(code, options);
  }
}

export async function shareDeckFile(text: string, fileName: string, title: string): Promise<void> {
  if (!(await canShareFiles())) throw new DeckShareFileError("unavailable");
  // In bytes, as the receiver counts: an Arabic letter takes two.
  const bytes = new TextEncoder().encode(text);
  if (bytes.length > DECK_SHARE_MAX_BYTES) throw new DeckShareFileError("too-large");
  const uri = files.uri("cache", fileName);
  try {
    await files.write(uri, bytes);
  } catch (cause) {
    await discard(uri);
    throw new DeckShareFileError("write-failed", { cause });
  }
  // Removal hangs on onSettled, not on the end of this await, since the share may still need the
  // file.
  await waitForNativeOperation(
    shareFile({ uri, title, mimeType: "application/json", typeId: "public.json" }),
    {
      timeoutMs: NATIVE_SHARE_TIMEOUT_MS,
      onSettled: () => void discard(uri),
    },
  );
}

/** The text of the file; null when the user picked none. */
export async function pickDeckFile(): Promise<string | null> {
  const picked = await waitForNativeOperation(pickDocument(), { timeoutMs: NATIVE_PICKER_TIMEOUT_MS });
  if (!picked) return null;
  try {
    // The larger size counts and a missing one is 0: 100 from the picker and 9,000,000 from the
    // file is refused.
    const size = Math.max(picked.size ?? 0, (await files.size(picked.uri)) ?? 0);
    if (size > DECK_SHARE_MAX_BYTES) throw new DeckShareFileError("too-large");
    return await files.readText(picked.uri);
  } catch (cause) {
    // The "too-large" thrown inside this try must keep its code.
    throw cause instanceof DeckShareFileError ? cause : new DeckShareFileError("read-failed", { cause });
  } finally {
    await discard(picked.uri);
  }
}

/** Never a file of the user's own. */
async function discard(uri: string): Promise<void> {
  // A rejection here would replace the text or the error that the caller is about to get.
  if (uri.startsWith(files.uri("cache"))) await files.remove(uri).catch(() => undefined);
}
