/*
 * Brings a guide film into the cache and answers its address there once its size and SHA-256
 * digest match the listed ones. The guide's fields are checked first, then the cached file, and a
 * download happens when that file doesn't match. New bytes go to a partial file, which is moved to
 * the final name after it has passed. The caller's signal is looked at between these steps and
 * handed to the download too.
 */
import { Platform } from "react-native";
import { downloadUntilStalled } from "@/core/media/downloadUntilStalled";
import { asUrl, isSha256 } from "@/core/parse";
import { files } from "@/platform/files";
import { GUIDE_ORIGIN, type ProtectionVideoGuide } from "./protectionVideoGuides";

const FOLDER = "focus-protection-guides-v1";
const MAX_GUIDE_BYTES = 1_048_576;
const STALL_MS = 20_000;
/**
 * The name becomes a part of the cache path, so the pattern leaves no room for slashes or "..":
 * "../a.mp4" fails.
 */
const NAME = /^focus-protection-[a-z]+-(ar|en)-v1\.mp4$/;

/**
 * Two calls in the same millisecond still get partial files of their own, ending in -1.partial and
 * -2.partial for instance.
 */
let downloads = 0;

/** Answers the address of the checked film in the cache. A cached file is replaced only by one that has passed. */
export async function downloadProtectionGuide(
  guide: ProtectionVideoGuide,
  signal: AbortSignal,
): Promise<string> {
  if (!isValid(guide)) throw new Error("Invalid protection guide");
  failIfCancelled(signal);
  const target = files.uri("cache", FOLDER, guide.name);
  if (await isVerified(target, guide)) return target;
  failIfCancelled(signal);

  downloads += 1;
  const partial = files.uri("cache", FOLDER, `${guide.name}.${Date.now()}-${downloads}.partial`);
  try {
    await downloadUntilStalled(guide.url, partial, STALL_MS, {
      // A browser does not let a page set it.
      headers: Platform.OS === "web" ? undefined : { "User-Agent": "Ostrel-Focus-Guides/1.0" },
      maxBytes: guide.bytes,
      signal,
    });
    if (!(await isVerified(partial, guide))) throw new Error("Incomplete protection guide");
    // Another download of it may have finished first, and be playing.
    if (await isVerified(target, guide)) return target;
    // Reading and hashing the files takes time in which the caller may have left. From the move
    // on, a cancellation has no effect.
    failIfCancelled(signal);
    await files.move(partial, target);
    return target;
  } finally {
    // This runs after a successful move as well, when the partial file is gone. An error here
    // would replace the result or the real error, so it is dropped.
    await files.remove(partial).catch(() => undefined);
  }
}

function isValid({ url, name, bytes, sha256 }: ProtectionVideoGuide): boolean {
  const address = asUrl(url);
  return (
    address?.origin === GUIDE_ORIGIN &&
    address.pathname.startsWith("/wp-content/uploads/") &&
    NAME.test(name) &&
    bytes > 0 &&
    bytes <= MAX_GUIDE_BYTES &&
    isSha256(sha256)
  );
}

async function isVerified(uri: string, { bytes, sha256 }: ProtectionVideoGuide): Promise<boolean> {
  // The size is compared first, so that a file of the wrong length is not hashed.
  return (await files.size(uri)) === bytes && (await files.sha256(uri)) === sha256;
}

function failIfCancelled(signal: AbortSignal) {
  if (signal.aborted) throw new Error("Guide request cancelled");
}
