import { MAX_SOURCE_LABEL } from "@/cards/content/cardSource";
import type { GenerationOrigin } from "@/cards/drafts/generatedBatches";
import { WylaError } from "@/companion/client/wylaError";
import { asFields, asFinite, asInteger, asString } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { cutText } from "@/core/texts/cutText";

export const PENDING_GENERATION_KEY = "@ostrel/cards/pending-generation/v1";
/** No service works on a request for longer. */
const LONGEST_WORK_MS = 900_000;
const CLOCK_SLACK_MS = 60_000;

/** The one request for cards whose answer may still come. */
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
}

export class PendingGenerationConflictError extends Error {
  override name = "PendingGenerationConflictError";
  constructor(readonly pending: PendingGeneration) {
    super("pending_generation");
  }
}

const record = createRecord<PendingGeneration | null>({
  key: PENDING_GENERATION_KEY,
  empty: () => null,
  parse: (stored) => parsePendingGeneration(stored),
  isEmpty: (pending) => pending === null,
});

export const readPendingGeneration = (): Promise<PendingGeneration | null> => record.read();

export const subscribePendingGeneration = record.subscribe;

export async function savePendingGeneration(pending: PendingGeneration): Promise<void> {
  await record.update((stored) => {
    if (stored?.requestId === pending.requestId) return stored;
    // Only the deck's page can fetch a mistake, and it must not keep all else waiting until somebody goes there.
    const isForgotten = stored?.mistake && isOverdue(stored);
    if (stored && !isForgotten) throw new PendingGenerationConflictError(stored);
    return pending;
  });
}

/** The service says that it still works on a request for which it should have had an answer long ago. */
export function isGivenUp(error: unknown, pending: PendingGeneration): boolean {
  return error instanceof WylaError && error.code === "request_uncertain" && isOverdue(pending);
}

function isOverdue({ createdAt }: PendingGeneration): boolean {
  return Date.now() - createdAt > LONGEST_WORK_MS;
}

export async function clearPendingGeneration(requestId: string): Promise<void> {
  await record.update((stored) => (stored?.requestId === requestId ? null : stored));
}

export function parsePendingGeneration(value: unknown, now = Date.now()): PendingGeneration | null {
  const fields = asFields(value) ?? {};
  const requestId = asString(fields.requestId) ?? "";
  const createdAt = asFinite(fields.createdAt) ?? Infinity;
  if (!/^[0-9a-f-]{36}$/.test(requestId) || createdAt - now > CLOCK_SLACK_MS) return null;
  const deckId = asString(fields.deckId);
  const replacing = asString(fields.replacing);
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
  };
}

function parseOrigin(value: unknown): GenerationOrigin | null {
  const { kind, label, videoId } = asFields(value) ?? {};
  if (kind === "pdf" && typeof label === "string") return { kind, label: cutText(label, MAX_SOURCE_LABEL) };
  return kind === "youtube" && typeof videoId === "string" && /^[\w-]{11}$/.test(videoId)
    ? { kind, videoId }
    : null;
}
