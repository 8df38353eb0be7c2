import { randomId } from "@/core/hash";
import { downloadUntilStalled } from "@/core/media/downloadUntilStalled";
import { FileError, files } from "@/platform/files";

/** After this it begins no further file. */
const PASS_LIMIT_MS = 60_000;
const STALL_MS = 15_000;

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
    if (count >= pass.mostFiles || Date.now() >= deadline) return;
    count += 1;
    try {
      const address = pass.address(item);
      if (!address) return;
      const bytes = await downloadPackFile(address, pass.mostBytes);
      if (bytes) await pass.store(item, bytes).catch(() => undefined);
    } catch {
      // Offline or out of space: the next file would fare no better.
      return;
    }
  }
}

/** Null when the fault lies with this one file; rejects when the server can't be reached. */
export async function downloadPackFile(address: string, mostBytes: number): Promise<Uint8Array | null> {
  const part = files.uri("cache", "pack-downloads", randomId());
  try {
    await downloadUntilStalled(address, part, STALL_MS, { maxBytes: mostBytes });
    return await files.readBytes(part);
  } catch (error) {
    if (error instanceof FileError && (error.code === "http" || error.code === "failed")) return null;
    throw error;
  } finally {
    await files.remove(part).catch(() => undefined);
  }
}
