/*
 * Streams an answer as lines of JSON, one for each delta, with a closing line that says it is
 * done. Another service first calls `prepare` and passes on the token. An unknown token gets a
 * short answer that repeats the question.
 */
import { randomUUID } from "node:crypto";
import { setTimeout as sleep } from "node:timers/promises";
import { stream } from "../reply";
import type { StandIn } from "../standIn";
import wylaWallets from "./wylaWallets";

type Deltas = Iterable<string> | AsyncIterable<string>;

/** Written slowly, with every line cut in the middle of a letter. */
export default function wylaAnswers(server: StandIn) {
  const prepared = new Map<unknown, Deltas>();
  server
    .service(wylaWallets)
    .onWallet("POST /api/smart-wyla/answers", (_wallet, { json }) =>
      stream(write(prepared.get(json.token) ?? ["سألتَ: ", String(json.text), " والجواب في درسك."])),
    );

  return {
    /** Answers the token by which this answer is fetched. */
    prepare(deltas: Deltas): string {
      const token = randomUUID();
      prepared.set(token, deltas);
      return token;
    },
  };
}

async function* write(deltas: Deltas) {
  for await (const delta of deltas) {
    const line = Buffer.from(`${JSON.stringify({ delta })}\n`);
    // In UTF-8 a byte from 0xC0 up opens a letter of several bytes, so the cut falls right after
    // it. A line without one gives 0: an empty piece, then the whole line.
    const insideLetter = line.findIndex((byte) => byte >= 0xc0) + 1;
    for (const piece of [line.subarray(0, insideLetter), line.subarray(insideLetter)]) {
      yield piece;
      await sleep(25);
    }
  }
  yield '{"done":true}\n';
}
