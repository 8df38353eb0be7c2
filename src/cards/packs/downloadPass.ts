import { withinTime } from "@/core/async/withinTime";
import { randomId } from "@/core/hash";
import { FileError, files } from "@/platform/files";

const PASS_LIMIT_MS = 60_000;
const DOWNLOAD_LIMIT_MS = 15_000;

interface Pass<Item> {
  mostFiles: number;
  mostBytes: number;
  isStored: (item: Item) => boolean;
  /** Null without a server. */
  address: (item: Item) => string | null;
  store: (item: Item, bytes: Uint8Array) => Promise<void>;
}

/** Fetches what is missing, within limits: a large pack arrives over several passes. It never fails. */
export async function downloadPass<Item>(items: readonly Item[], pass: Pass<Item>): Promise<void> {
  const deadline = Date.now() + PASS_LIMIT_MS;
  let count = 0;
  for (const item of items) {
    if (pass.isStored(item)) continue;
    const timeLeft = deadline - Date.now();
    if (count >= pass.mostFiles || timeLeft <= 0) return;
    count += 1;
    try {
      const address = pass.address(item);
      if (!address) return;
      const bytes = await downloadPackFile(address, pass.mostBytes, Math.min(DOWNLOAD_LIMIT_MS, timeLeft));
      if (bytes) await pass.store(item, bytes).catch(() => undefined);
    } catch {
      // Offline, too slow or out of space: the next file would fare no better.
      return;
    }
  }
}

/** Null when the fault lies with this one file; rejects when the server can't be reached in time. */
export async function downloadPackFile(
  address: string,
  mostBytes: number,
  limitMs = DOWNLOAD_LIMIT_MS,
): Promise<Uint8Array | null> {
  const part = files.uri("cache", "pack-downloads", randomId());
  try {
    await withinTime(limitMs, (signal) => files.download(address, part, { signal, maxBytes: mostBytes }));
    return await files.readBytes(part);
  } catch (error) {
    if (error instanceof FileError && (error.code === "http" || error.code === "failed")) return null;
    throw error;
  } finally {
    await files.remove(part).catch(() => undefined);
  }
}
