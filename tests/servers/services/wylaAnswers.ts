import { setTimeout as sleep } from "node:timers/promises";
import { stream } from "../reply";
import type { StandIn } from "../standIn";
import wylaWallets from "./wylaWallets";

/** Written slowly, with every line cut in the middle of a letter. */
export default function wylaAnswers(server: StandIn) {
  server
    .service(wylaWallets)
    .onWallet("POST /api/smart-wyla/answers", (_wallet, { json }) =>
      stream(write(["سألتَ: ", String(json.text), " والجواب في درسك."])),
    );
}

async function* write(deltas: string[]) {
  for (const delta of deltas) {
    const line = Buffer.from(`${JSON.stringify({ delta })}\n`);
    const insideLetter = line.findIndex((byte) => byte >= 0xc0) + 1;
    for (const piece of [line.subarray(0, insideLetter), line.subarray(insideLetter)]) {
      yield piece;
      await sleep(25);
    }
  }
  yield '{"done":true}\n';
}
