/*
 * Gathers a file's pieces in memory and hands them over as one download on `close`.
 */
import { download } from "./download.web";
import type { UserFolder } from "./userFolder";

export async function pickUserFolder(): Promise<UserFolder | null> {
  return {
    kind: "downloads",
    async createFile(name, mimeType) {
      const pieces: Uint8Array<ArrayBuffer>[] = [];
      return {
        name,
        // Copied, so the caller may reuse its buffer before `close`.
        write: async (bytes) => void pieces.push(bytes.slice()),
        close: async () => download(new File(pieces, name, { type: mimeType })),
        abort: async () => void pieces.splice(0),
      };
    },
  };
}
