/*
 * Posts a text and reads the answer as lines of JSON while it arrives. After the identity check
 * and the fetch, `readLines` passes each finished line to a handler that extends one shared
 * `answer`. Until some text has come, a failure throws a `WylaError`; after that, the part
 * received is returned with `complete` still false.
 */
import { readWalletOwner } from "@/companion/wallet/walletOwner";
import { withinTime } from "@/core/async/withinTime";
import { asFields, asString, parseJson } from "@/core/parse";
import { jsonRequestInit } from "@/core/requests/jsonRequestInit";
import { walletAccessAllowed } from "./storedIdentity";
import { WylaError } from "./wylaError";
import { wylaHeaders } from "./wylaHeaders";
import { refusalDetails, wylaUrl } from "./wylaRequest";

export interface StreamedAnswer {
  text: string;
  /** False when it broke off. */
  complete: boolean;
}

/** `onText` hears the whole answer so far, each time it has grown. Fails with a `WylaError`. */
export async function streamWylaAnswer(
  identityToken: string,
  answerToken: string,
  text: string,
  onText: (answer: string) => void,
  timeoutMs = 120_000,
  useExtra = false,
): Promise<StreamedAnswer> {
  // What a guest has paid for can also be fetched after a sign-in.
  const isGuests = async () => (await readWalletOwner())?.guestToken === identityToken;
  // The guest's token is looked up only when the token is not the one in use.
  if (!(await walletAccessAllowed(identityToken)) && !(await isGuests())) throw new WylaError("identity");
  const url = wylaUrl("/answers");
  const body = { token: answerToken, text, ...(useExtra && { useExtra }) };
  const init = jsonRequestInit("POST", identityToken, body, {
    ...wylaHeaders(),
    Accept: "application/x-ndjson",
  });
  return withinTime(timeoutMs, async (signal) => {
    // `lost` looks at the signal when the fetch has failed, and so can tell a timeout from a
    // broken connection. The same signal also ends the reading of the body.
    const response = await fetch(url, { ...init, signal }).catch(() => Promise.reject(lost(signal)));
    const { status } = response;
    if (!response.ok) throw await refusal(response);
    if (!response.body) throw new WylaError("unavailable", true, { status, kind: "response" });

    const answer = { text: "", complete: false };
    try {
      await readLines(response.body, (line) => {
        const { delta, done } = asFields(parseJson(line)) ?? {};
        // Deltas "ab" and "c" are heard as "ab" and then "abc".
        if (typeof delta === "string") onText((answer.text += delta));
        else if (done === true) answer.complete = true;
      });
    } catch {
      // With some text at hand the break is no error, and the caller learns of it from `complete`.
      if (!answer.text) throw lost(signal);
    }
    // A stream that ends in good order but brought no text is a failure too, even after `done`.
    if (!answer.text) throw new WylaError("request_failed", true, { status, kind: "response" });
    return answer;
  });
}

/** A piece may end inside a letter. What follows the last line break was cut, and is left out. */
async function readLines(body: ReadableStream<Uint8Array>, onLine: (line: string) => void): Promise<void> {
  const reader = body.getReader();
  const decoder = new TextDecoder();
  let rest = "";
  for (let piece = await reader.read(); !piece.done; piece = await reader.read()) {
    // The pieces `{"a` and `":1}\n{` yield the line `{"a":1}` and leave `{` for the next piece.
    // `split` returns at least one part, so `pop` finds something even in an empty piece.
    const lines = (rest + decoder.decode(piece.value, { stream: true })).split("\n");
    rest = lines.pop()!;
    lines.forEach((line) => onLine(line));
  }
}

function lost({ aborted }: AbortSignal): WylaError {
  return aborted
    ? new WylaError("timeout", true, { status: 0, kind: "timeout" })
    : new WylaError("connection", true, { status: 0, kind: "network" });
}

async function refusal(response: Response): Promise<WylaError> {
  const { status } = response;
  // A body that is no JSON, such as a proxy's error page, counts as null, and the code becomes
  // "unavailable".
  const body: unknown = await response.json().catch(() => null);
  const code = asString(asFields(body)?.code) ?? "unavailable";
  return new WylaError(code, status >= 500, { status, kind: "http", ...refusalDetails(body) });
}
