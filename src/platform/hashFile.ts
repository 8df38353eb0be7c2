import { createSha256 } from "./createSha256";
import { FileError } from "./fileError";

/** Some 10 ms on a cheap phone, so that the screen draws in between. */
const STEP = 256 * 1024;

/** SHA-256 of what `read` gives piece by piece; an empty piece is the end. */
export async function hashPieces(
  read: (offset: number, length: number) => Uint8Array | Promise<Uint8Array>,
  signal?: AbortSignal,
): Promise<string> {
  const hash = createSha256();
  for (let offset = 0; ;) {
    if (signal?.aborted) throw new FileError("aborted");
    const piece = await read(offset, STEP);
    if (piece.length === 0) return hash.digestHex();
    hash.update(piece);
    offset += piece.length;
    await new Promise((resolve) => setTimeout(resolve, 0));
  }
}
