/*
 * Makes card results, charges the wallet and keeps both as a job that can be fetched again by its
 * request id. The order is result, charge, job, so a refusal at either of the first two steps
 * leaves no job and the same id may be tried again. While `isSlow` is set, jobs are still made and
 * paid, but their results are held back.
 */
import { json, refuse, Reply } from "../reply";
import type { Received } from "../route";
import type { StandIn } from "../standIn";
import { CARD_RESULTS } from "../wyla/cardResults";
import { BUDGET_MICROS, charge, describeUsage, type Price, type Wallet } from "../wyla/wallet";
import wylaWallets from "./wylaWallets";

export const CARDS_ROUTE = "POST /api/smart-wyla/cards";
export const JOB_ROUTE = "GET /api/smart-wyla/cards/:id";

const DRAFTS_MICROS = 50_000;
const CEILING_MICROS = 4 * DRAFTS_MICROS;

/**
 * The companion's work on cards, paid once for each request id. `breakNext(CARDS_ROUTE)` loses a reply
 * after its charge, and `failNext` gives any refusal.
 */
export default function wylaCards(server: StandIn) {
  const { onWallet } = server.service(wylaWallets);
  // The key joins wallet and request id, so a wallet does not find another's job under the same
  // request id.
  const jobs = new Map<string, { result: unknown; charged: boolean }>();
  let isSlow = false;

  const answer = (wallet: Wallet, id: string) => ({
    ...jobs.get(wallet.id + id),
    ...describeUsage(wallet, server.now()),
  });

  onWallet("POST /api/smart-wyla/usage/quote", ({ kind }) => ({
    supported: kind === "budget",
    ceilingMicros: CEILING_MICROS,
    percent: (CEILING_MICROS * 100) / BUDGET_MICROS,
  }));

  onWallet(CARDS_ROUTE, async (wallet, { json: asked }) => {
    const make = CARD_RESULTS[asked?.mode];
    if (!make || typeof asked.requestId !== "string") return refuse(400, "invalid");
    if (!jobs.has(wallet.id + asked.requestId)) {
      const result = await make(asked);
      // A maker may refuse by returning a reply, which goes out before any charge.
      if (result instanceof Reply) return result;
      // Only an empty list of batches is free. A result without `batches` gives undefined here and
      // is charged.
      const charged = (result as { batches?: unknown[] }).batches?.length !== 0;
      const refusal =
        charged && charge(wallet, asked.requestId, priceOf(asked), asked.useExtra === true, server.now());
      if (refusal) return refusal;
      jobs.set(wallet.id + asked.requestId, { result, charged });
    }
    return isSlow ? json({ pending: true }, 202) : answer(wallet, asked.requestId);
  });

  onWallet(JOB_ROUTE, (wallet, { params }) => {
    if (!jobs.has(wallet.id + params.id)) return refuse(410, "request_expired");
    // An unknown job is 410, one still held back is 409.
    return isSlow ? refuse(409, "request_uncertain") : answer(wallet, params.id!);
  });

  return {
    /** Requests become jobs that go on until the returned function is called. */
    takeLong(): () => void {
      isSlow = true;
      return () => void (isSlow = false);
    },
  };
}

function priceOf({ mode, file, video }: Received["json"]): Price {
  if (mode !== "drafts") return { points: 1, micros: 10_000 };
  // A file decides before a video: 10 points with both, 20 with a video alone, 5 with neither.
  return { points: file ? 10 : video ? 20 : 5, micros: DRAFTS_MICROS, isCardSet: true };
}
