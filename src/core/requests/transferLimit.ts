/** Half of what a poor mobile line sends. */
const BYTES_PER_SECOND = 10_000;
/** No answer is longer, whatever length a faulty server names. */
const LONGEST_ANSWER_BYTES = 30_000_000;

/** In milliseconds, and none for what is small. */
export const transferTime = (bytes: number) => 1000 * Math.floor(bytes / BYTES_PER_SECOND);

/**
 * The time limit of one exchange with a server. `limitMs` is meant for little: what is large gets time for its size,
 * or it would never arrive on a slow line.
 */
export function startTransferLimit(limitMs: number, body: RequestInit["body"], onTimeUp: () => void) {
  const start = (bytes: number) => setTimeout(onTimeUp, limitMs + transferTime(bytes));
  let timer = start(sizeOf(body));
  let hasEnded = false;
  return {
    /** The head of the answer is here, and the time for the rest begins. What names no length is compressed, and short. */
    answered({ headers }: Response): void {
      if (hasEnded) return;
      clearTimeout(timer);
      timer = start(Math.min(Number(headers.get("content-length")) || 0, LONGEST_ANSWER_BYTES));
    },
    end(): void {
      hasEnded = true;
      clearTimeout(timer);
    },
  };
}

export class TransferTimeoutError extends Error {
  override readonly name = "TransferTimeoutError";
}

/** Fetches and reads an answer within such a limit. Once the time is up it fails, whatever `read` does. */
export async function fetchWithin<T>(
  limitMs: number,
  url: string,
  init: RequestInit,
  read: (response: Response) => Promise<T>,
): Promise<T> {
  const request = new AbortController();
  let fail!: (error: Error) => void;
  const timeUp = new Promise<never>((_, reject) => (fail = reject));
  const limit = startTransferLimit(limitMs, init.body, () => {
    fail(new TransferTimeoutError("The server took too long"));
    request.abort();
  });
  const exchange = async () => {
    const response = await fetch(url, { ...init, signal: request.signal });
    limit.answered(response);
    return read(response);
  };
  try {
    return await Promise.race([timeUp, exchange()]);
  } finally {
    limit.end();
  }
}

/** In bytes: an Arabic letter is two. */
function sizeOf(body: RequestInit["body"]): number {
  if (typeof body === "string") return new TextEncoder().encode(body).length;
  return ArrayBuffer.isView(body) ? body.byteLength : 0;
}
