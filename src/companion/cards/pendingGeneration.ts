import { MAX_SOURCE_LABEL } from "@/cards/content/cardSource";
import type { GenerationOrigin } from "@/cards/drafts/generatedBatches";
import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { walletIdOf } from "@/companion/client/identityToken";
import { readIdentity } from "@/companion/client/storedIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { deletedWallet } from "@/companion/wallet/collectPaid";
import { whenWalletBound } from "@/companion/wallet/walletBinding";
import { readWalletOwner } from "@/companion/wallet/walletOwner";
import { asArray, asFields, asFinite, asInteger, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { cutText } from "@/core/texts/cutText";
import { DAY_MS } from "@/core/time/days";

export const PENDING_GENERATION_KEY = "@ostrel/cards/pending-generation/v1";
/** No service works on a request for longer. */
const LONGEST_WORK_MS = 900_000;
const CLOCK_SLACK_MS = 60_000;
const MOST_KEPT = 5;

/** A request for cards whose answer may still come. There is one for each wallet. */
export interface PendingGeneration {
  requestId: string;
  createdAt: number;
  deckId: string | null;
  chapterId: string | null;
  replaces: { cardId: string; version: number } | null;
  /** The earlier request whose drafts the new ones take the place of. */
  replacing?: string;
  origin: GenerationOrigin | null;
  mistake?: true;
  /** The id of the wallet that pays for it. Older requests lack it. */
  wallet?: string;
}

export class PendingGenerationConflictError extends Error {
  override name = "PendingGenerationConflictError";
  constructor(readonly pending: PendingGeneration) {
    super("pending_generation");
  }
}

const record = createRecord<readonly PendingGeneration[]>({
  key: PENDING_GENERATION_KEY,
  empty: () => [],
  // Alone, a request is stored as it always was.
  parse: (stored) =>
    [stored, ...(asArray(asFields(stored)?.others) ?? [])].flatMap(
      (request) => parsePendingGeneration(request) ?? [],
    ),
  serialize: ([request, ...others]) => ({ ...request, ...(others.length > 0 && { others }) }),
  isEmpty: (requests) => requests.length === 0,
});

/** The one that can be fetched with the wallets at hand. */
export async function readPendingGeneration(): Promise<PendingGeneration | null> {
  const [requests, isAtHand] = [await record.read(), await walletsAtHand()];
  return requests.find(isAtHand) ?? null;
}

/** The one that waits until somebody signs in to the account that has paid for it. Whoever has not by the next day knows. */
export async function readGenerationElsewhere(): Promise<PendingGeneration | null> {
  const [requests, isAtHand] = [await record.read(), await walletsAtHand()];
  const isNews = ({ createdAt }: PendingGeneration) => Date.now() - createdAt < DAY_MS;
  return requests.find((request) => !isAtHand(request) && isNews(request)) ?? null;
}

export async function findPendingGeneration(requestId: string): Promise<PendingGeneration | undefined> {
  const requests = await record.read().catch(() => []);
  return requests.find((request) => request.requestId === requestId);
}

/** Hears all that are left after every change. */
export const subscribePendingGenerations = record.subscribe;

export async function savePendingGeneration(pending: PendingGeneration): Promise<void> {
  const wallet = await ensureIdentity().then(walletIdOf, () => undefined);
  const isAtHand = await walletsAtHand();
  await record.update((requests) => {
    if (requests.some(({ requestId }) => requestId === pending.requestId)) return requests;
    const earlier = requests.find(isAtHand);
    // Only the deck's page can fetch a mistake, and it must not keep all else waiting until somebody goes there.
    const isForgotten = earlier?.mistake && isOverdue(earlier);
    if (earlier && !isForgotten) throw new PendingGenerationConflictError(earlier);
    const others = requests.filter((request) => request !== earlier);
    return [{ ...pending, ...(wallet && { wallet }) }, ...others].slice(0, MOST_KEPT);
  });
}

/** For an account that was deleted: its wallet has gone with it, and all that waited there. */
export async function forgetAccountGenerations(): Promise<void> {
  const { owner, token } = (await readWalletOwner()) ?? {};
  if (!owner || !token) return;
  const gone = walletIdOf(token);
  await deletedWallet.write(gone);
  await record.update((requests) => requests.filter(({ wallet }) => wallet !== gone));
}

async function walletsAtHand(): Promise<(pending: PendingGeneration) => boolean> {
  await whenWalletBound();
  const tokens = await Promise.all([readIdentity(), readWalletOwner()]).then(
    ([token, owner]) => [token, owner?.guestToken],
    () => null,
  );
  const wallets = tokens?.map((token) => token && walletIdOf(token));
  return ({ wallet }) => !wallet || !wallets || wallets.includes(wallet);
}

/** On a slow line it may have been long on its way. Only now does the service's time begin. */
export async function noteSent(requestId: string): Promise<void> {
  const createdAt = Date.now();
  await record.update((requests) =>
    requests.some((request) => request.requestId === requestId)
      ? requests.map((request) => (request.requestId === requestId ? { ...request, createdAt } : request))
      : requests,
  );
}

/** The service has no result yet for a request that it should have answered long ago. */
export async function isGivenUp(error: unknown, pending: PendingGeneration): Promise<boolean> {
  const isOpen = error instanceof WylaError && ["request_uncertain", "no_result"].includes(error.code);
  return isOpen && isOverdue((await findPendingGeneration(pending.requestId)) ?? pending);
}

function isOverdue({ createdAt }: PendingGeneration): boolean {
  return Date.now() - createdAt > LONGEST_WORK_MS;
}

export async function clearPendingGeneration(requestId: string): Promise<void> {
  await record.update((requests) => {
    const others = requests.filter((request) => request.requestId !== requestId);
    return others.length < requests.length ? others : requests;
  });
}

export function parsePendingGeneration(value: unknown, now = Date.now()): PendingGeneration | null {
  const fields = asFields(value) ?? {};
  const requestId = asString(fields.requestId) ?? "";
  const createdAt = asFinite(fields.createdAt) ?? Infinity;
  if (!/^[0-9a-f-]{36}$/.test(requestId) || createdAt - now > CLOCK_SLACK_MS) return null;
  const deckId = asString(fields.deckId);
  const replacing = asString(fields.replacing);
  const wallet = asString(fields.wallet);
  const cardId = asString(asFields(fields.replaces)?.cardId);
  const version = asInteger(asFields(fields.replaces)?.version);
  return {
    requestId,
    createdAt,
    deckId,
    chapterId: asString(fields.chapterId),
    replaces: cardId !== null && version !== null ? { cardId, version } : null,
    ...(replacing && { replacing }),
    origin: parseOrigin(fields.origin),
    ...(fields.mistake === true && deckId !== null && { mistake: true }),
    ...(wallet && { wallet }),
  };
}

function parseOrigin(value: unknown): GenerationOrigin | null {
  const { kind, label, videoId } = asFields(value) ?? {};
  if (kind === "pdf" && typeof label === "string") return { kind, label: cutText(label, MAX_SOURCE_LABEL) };
  return kind === "youtube" && typeof videoId === "string" && /^[\w-]{11}$/.test(videoId)
    ? { kind, videoId }
    : null;
}
