import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { approveUsage } from "@/companion/usage/usageApproval";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import { asInteger, type Fields } from "@/core/parse";
import { registerWylaJobPush } from "./registerWylaJobPush";

export const SOURCE_TEXT_LIMIT = 12_000;
export const GENERATION_NOTE_LIMIT = 300;

const TIME_LIMIT_MS = 60_000;
const JOB_LIMIT_MS = 360_000;
const POLL_MS = 3000;

export interface CardsAssistRequest extends Fields {
  /** Sent again, it is not paid again. */
  requestId: string;
  mode: "drafts" | "mistake" | "explain" | "refine" | "similar" | "grade";
}

/** It also tells what is left in the wallet. */
export interface CardsAssistReply extends Fields {
  result?: unknown;
}

/** Waits through a job that the service finishes in the background. */
export async function requestCardsAssist(body: CardsAssistRequest): Promise<CardsAssistReply> {
  const token = await ensureIdentity();
  const limit = body.mode === "drafts" ? await approvedLimit(body, token) : {};
  const reply = await forSameWallet(() =>
    wylaRequest("/cards", token, "POST", { ...body, ...limit }, TIME_LIMIT_MS),
  );
  if (reply.pending !== true) return reply;
  registerWylaJobPush(token).catch(() => undefined);
  return waitForCardsAssist(body.requestId);
}

export async function waitForCardsAssist(
  requestId: string,
  wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms)),
  now = Date.now,
): Promise<CardsAssistReply> {
  const deadline = now() + JOB_LIMIT_MS;
  for (;;) {
    try {
      return await recoverCardsAssist(requestId);
    } catch (error) {
      const isRunning = error instanceof WylaError && error.code === "request_uncertain";
      if (!isRunning || now() >= deadline) throw error;
    }
    await wait(POLL_MS);
  }
}

export async function recoverCardsAssist(requestId: string): Promise<CardsAssistReply> {
  const token = await ensureIdentity();
  return forSameWallet(() => wylaRequest(`/cards/${encodeURIComponent(requestId)}`, token));
}

async function approvedLimit(
  body: CardsAssistRequest,
  token: string,
): Promise<{ usageLimitMicros?: number }> {
  const quote = await wylaRequest("/usage/quote", token, "POST", body).catch((error: unknown) => {
    if (error instanceof WylaError && error.details.status === 404) return null;
    throw error;
  });
  if (!quote?.supported) return {};
  const ceiling = asInteger(quote.ceilingMicros, 1);
  if (!ceiling || typeof quote.percent !== "number") throw new WylaError("unavailable");
  if (!(await approveUsage(quote.percent, ceiling, body.useExtra === true))) throw new WylaError("cancelled");
  return { usageLimitMicros: ceiling };
}

/** After a sign-in or sign-out the answer still counts, but its balance is another wallet's. */
async function forSameWallet(send: () => Promise<Fields>): Promise<Fields> {
  const revision = walletIdentityRevision();
  const reply = await send();
  if (revision === walletIdentityRevision()) return reply;
  return { ...reply, remaining: undefined, allowance: undefined, usage: undefined };
}
