/*
 * Sends one picture to the account service or fetches one from it, within a time limit. Whatever
 * goes wrong leaves as an AccountServiceError, whose code and status let the callers decide
 * whether to retry, skip or stop.
 */
import { MAX_CARD_IMAGE_BYTES } from "@/cards/images/cardImages";
import { accountOrigin } from "@/core/account/accountOrigin";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { isSha256 } from "@/core/parse";
import { clientIdentityHeaders } from "@/core/requests/apiSource";
import { fetchWithin } from "@/core/requests/transferLimit";

export const IMAGE_REQUEST_TIMEOUT_MS = 10_000;

/** With bytes it uploads the picture; without, it downloads it. */
export async function imageRequest(
  id: string,
  token: string,
  bytes?: Uint8Array,
  timeLimit = IMAGE_REQUEST_TIMEOUT_MS,
): Promise<Uint8Array | null> {
  // The id becomes part of the address, so anything but a SHA-256 is refused before a request is
  // made.
  if (!isSha256(id)) throw new AccountServiceError("invalid-image-id");
  try {
    const address = `${accountOrigin()}/api/account/images/${id}`;
    const init = {
      method: bytes ? "PUT" : "GET",
      headers: {
        ...clientIdentityHeaders(),
        ...(bytes && { "Content-Type": "image/jpeg" }),
        Authorization: `Bearer ${token}`,
      },
      body: bytes as Uint8Array<ArrayBuffer> | undefined,
    };
    return await fetchWithin(timeLimit, address, init, async (response) => {
      if (!response.ok) throw new AccountServiceError("image-transfer-failed", response.status);
      return bytes ? null : readJpeg(response);
    });
  } catch (error) {
    // Errors raised on purpose keep their code and status; the rest, such as a lost network,
    // become "connection".
    throw error instanceof AccountServiceError ? error : new AccountServiceError("connection");
  }
}

async function readJpeg(response: Response): Promise<Uint8Array> {
  // Accepts parameters after the type, as in "image/jpeg; q=1", but not a longer name such as
  // "image/jpegx".
  const isJpeg = /^image\/jpeg\s*(?:;|$)/i.test(response.headers.get("content-type") ?? "");
  // A missing header gives 0 and an unreadable one NaN; neither exceeds the limit, so the body is
  // read and its real length decides.
  const declared = Number(response.headers.get("content-length"));
  const bytes = isJpeg && !(declared > MAX_CARD_IMAGE_BYTES) && new Uint8Array(await response.arrayBuffer());
  if (!bytes || bytes.length > MAX_CARD_IMAGE_BYTES) throw new AccountServiceError("invalid-image");
  return bytes;
}
