/*
 * Writes a multiple-choice test from the cards in a request and keeps it by the request's id. The
 * checks come first, then the pretended delay, then the charge, and only a paid test is stored. A
 * request without a known wallet is served without charge or usage figures.
 */
import { refuse } from "../reply";
import type { StandIn } from "../standIn";
import { charge, describeUsage } from "../wyla/wallet";
import wylaWallets from "./wylaWallets";

export const QUICK_TEST_ROUTE = "POST /api/smart-wyla/quiz";

const PRICE = { points: 5, micros: 30_000, isCardSet: true };

interface Asked {
  id: string;
  n: number;
  c: { k: string; q: string; a: string }[];
}

/** Asks each card's own question, with the other cards' answers as the wrong options. Refusals: `failNext`. */
export default function quickTests(server: StandIn) {
  const written = new Map<string, object>();
  let slowAnswers = 0;

  server.on(QUICK_TEST_ROUTE, (request) => {
    const { json, bearer } = request;
    const wallet = server.service(wylaWallets).sender(request);
    const asked = json as unknown as Asked;
    if (!bearer) return refuse(401, "identity");
    if (!asked.id || !Array.isArray(asked.c) || asked.c.length < 3) return refuse(400, "invalid");
    // Before the charge, so that waiting costs nothing.
    if (slowAnswers > 0) {
      slowAnswers -= 1;
      return refuse(409, "quiz_in_progress");
    }
    // A repeated id gets the stored test and is not charged again.
    if (!written.has(asked.id)) {
      const refusal = wallet && charge(wallet, asked.id, PRICE, json.useExtra === true, server.now());
      if (refusal) return refusal;
      written.set(asked.id, { v: 1, id: asked.id, q: questionsFor(asked) });
    }
    return { ...written.get(asked.id), ...(wallet && describeUsage(wallet, server.now())) };
  });

  return {
    /** How many tests were written, and so would be counted. */
    count: () => written.size,
    /** The next requests hear that the test is still being written. */
    takeLong: (requests: number) => void (slowAnswers = requests),
  };
}

function questionsFor({ n, c: cards }: Asked) {
  const answers = [...new Set(cards.map((card) => card.a))];
  return cards.slice(0, n).map(({ k, q, a }, index) => {
    const options = answers.filter((answer) => answer !== a).slice(0, 3);
    // The right answer moves one place on with each card. With answers A, B and C, the second card
    // has [A, C] as wrong options and place 1, which gives [A, B, C]. Equal answers were merged,
    // so fewer than three wrong options may remain.
    const place = index % (options.length + 1);
    options.splice(place, 0, a);
    return { k, t: q, o: options, a: place, e: `في بطاقتك: ${a}` };
  });
}
