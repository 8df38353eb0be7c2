import { type GeneratedBatch, sanitizeGeneratedBatches } from "@/cards/drafts/generatedBatches";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { approveUsage } from "@/companion/usage/usageApproval";
import { collectPaid, forSameWallet } from "@/companion/wallet/collectPaid";
import { asArray, asFields, asInteger, type Fields } from "@/core/parse";
import { cardsAssistIssue, isUncertainCardsIssue, NOT_ORDERED } from "./cardsAssistIssue";
import { findPendingGeneration, noteSent } from "./pendingGeneration";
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

/** By request id. Asked for one that it has not got yet, the service would call it expired. */
const onTheirWay = new Map<string, Promise<CardsAssistReply>>();
/** The jobs whose end is waited for. */
const watched = new Set<string>();

/** Whether somebody in the app still waits for that answer. */
export const isAwaited = (requestId: string) => onTheirWay.has(requestId) || watched.has(requestId);

/** Waits through a job that the service finishes in the background. */
export async function requestCardsAssist(body: CardsAssistRequest): Promise<CardsAssistReply> {
  const { requestId } = body;
  const sending = send(body).finally(() => onTheirWay.delete(requestId));
  onTheirWay.set(requestId, sending);
  const reply = await sending;
  return reply.pending === true ? waitForCardsAssist(requestId) : answered(reply);
}

async function send(body: CardsAssistRequest): Promise<CardsAssistReply> {
  const token = await ensureIdentity().catch(notOrdered);
  const limit = body.mode === "drafts" ? await approvedLimit(body, token).catch(notOrdered) : {};
  const reply = await forSameWallet(() =>
    wylaRequest("/cards", token, "POST", { ...body, ...limit }, TIME_LIMIT_MS),
  )
    .catch((error: unknown) => {
      // A gateway that gives up, or shows a web page, says nothing of the service behind it.
      const isGateway =
        hasCode(error, "unavailable") &&
        (error.details.kind === "response" || [502, 504].includes(error.details.status ?? 0));
      throw isGateway ? uncertain(error) : error;
    })
    .finally(() => noteSent(body.requestId).catch(() => undefined));
  if (reply.pending === true) registerWylaJobPush(token).catch(() => undefined);
  return reply;
}

export async function waitForCardsAssist(
  requestId: string,
  wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms)),
  now = Date.now,
): Promise<CardsAssistReply> {
  const deadline = now() + JOB_LIMIT_MS;
  watched.add(requestId);
  try {
    for (;;) {
      try {
        return await recoverCardsAssist(requestId);
      } catch (error) {
        if (!hasCode(error, "request_uncertain") || now() >= deadline) throw error;
      }
      await wait(POLL_MS);
    }
  } finally {
    watched.delete(requestId);
  }
}

export async function recoverCardsAssist(requestId: string): Promise<CardsAssistReply> {
  const sent = await onTheirWay.get(requestId);
  if (sent && sent.pending !== true) return answered(sent);
  const token = await ensureIdentity();
  const payer = (await findPendingGeneration(requestId))?.wallet;
  return answered(await collectPaid(token, payer, (held) => askForJob(requestId, held)));
}

/** Without a result it is as uncertain as after a lost connection: it may be paid for, and is fetched again. */
function answered(reply: CardsAssistReply): CardsAssistReply {
  if (!asFields(reply.result)) throw new WylaError("no_result", true);
  return reply;
}

/** Only a list tells that the companion has written cards, or found none to write. */
export function writtenBatches({ result }: CardsAssistReply, most: number): GeneratedBatch[] {
  const batches = asArray(asFields(result)?.batches);
  if (!batches) throw new WylaError("no_result", true);
  return sanitizeGeneratedBatches(batches, most);
}

/** A service that cannot answer just now, or only a newer app, has not given the job up. */
function askForJob(requestId: string, token: string): Promise<Fields> {
  return wylaRequest(`/cards/${encodeURIComponent(requestId)}`, token).catch((error: unknown) => {
    if (hasCode(error, "update")) throw new WylaError(error.code, true, error.details);
    throw hasCode(error, "unavailable", "rate", "busy") && error.details.status ? uncertain(error) : error;
  });
}

function hasCode(error: unknown, ...codes: string[]): error is WylaError {
  return error instanceof WylaError && codes.includes(error.code);
}

/** Its caller keeps the request, to ask for it again. */
function uncertain({ details }: WylaError): WylaError {
  return new WylaError("connection", true, details);
}

/** Without an order there is no answer to fetch later. */
function notOrdered(error: unknown): never {
  const isUncertain = isUncertainCardsIssue(cardsAssistIssue(error));
  throw isUncertain ? new WylaError(NOT_ORDERED, true) : error;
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
