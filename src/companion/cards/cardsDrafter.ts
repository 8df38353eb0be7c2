import { type GenerationOrigin, MAX_KEPT_CARDS, MAX_REFINED_CARDS } from "@/cards/drafts/generatedBatches";
import type { WylaCardOperations } from "@/cards/store/wylaOperations";
import { WylaError } from "@/companion/client/wylaError";
import type { AllowanceRefusal } from "@/companion/wallet/allowance";
import { randomId } from "@/core/hash";
import { asFields, asString } from "@/core/parse";
import {
  type CardsAssistReply,
  recoverCardsAssist,
  requestCardsAssist,
  writtenBatches,
} from "./cardRequests";
import {
  type CardsAssistIssue,
  cardsAssistIssue,
  cardsAssistNeededPoints,
  cardsAssistRefusal,
  isSettledCardsFailure,
  isUncertainCardsIssue,
} from "./cardsAssistIssue";
import { extractPages, PdfPagesError, type PickedPdf } from "./pdfPages";
import {
  clearPendingGeneration,
  findPendingGeneration,
  isGivenUp,
  type PendingGeneration,
  PendingGenerationConflictError,
  savePendingGeneration,
} from "./pendingGeneration";

export type DraftSource =
  | { kind: "text"; text: string }
  | { kind: "image"; image: string }
  | { kind: "pdf"; pdf: PickedPdf; from: number; to: number }
  | { kind: "video"; videoId: string };

export interface DraftOptions {
  count?: number | null;
  note?: string;
  maxCards?: number;
  useExtra?: boolean;
  /** Kept with the request, so that its answer is known as a replacement after a restart too. */
  replacing?: string;
  /** Collects the answer to that earlier request in place of paying for a new one. */
  recoveryId?: string;
}

export type DraftResult =
  | { status: "done"; requestId: string; count: number; title: string; note?: string }
  | { status: "empty"; charged: boolean }
  | { status: "issue"; issue: "pdf"; pdfError: PdfPagesError["code"] }
  | {
      status: "issue";
      issue: CardsAssistIssue;
      needed?: number;
      refusal?: AllowanceRefusal;
      /** Only when the answer may still come. */
      requestId?: string;
      /** The service is still at work on it. */
      isRunning?: true;
    };

const UNPLACED = { deckId: null, chapterId: null, replaces: null };

/** From one piece of material to stored drafts, in one call that never rejects. */
export function createCardsDrafter(wyla: WylaCardOperations | null) {
  /** A recovery needs no source: what was sent is gone after a restart. */
  async function draft(source: DraftSource | null, options: DraftOptions = {}): Promise<DraftResult> {
    if (!wyla) return { status: "issue", issue: "unavailable" };
    const { count = null, recoveryId, replacing } = options;
    const record = (recoveryId && (await findPendingGeneration(recoveryId))) || {
      requestId: recoveryId ?? randomId(),
      createdAt: Date.now(),
      ...UNPLACED,
      ...(replacing && { replacing }),
      origin: source && originOf(source),
    };
    const { requestId, deckId, chapterId, replaces } = record;
    try {
      const reply = await (source && !recoveryId
        ? send(record, source, options)
        : recoverCardsAssist(requestId));
      const result = asFields(reply.result) ?? {};
      const most = replaces ? MAX_REFINED_CARDS : (count ?? MAX_KEPT_CARDS);
      const batches = writtenBatches(reply, most);
      const title = asString(result.title) ?? "";
      const placement = { deckId, chapterId, replaces, newDeckTitle: title };
      const made = batches.length && (await wyla.addGenerated(requestId, batches, placement, record.origin));
      await clearPendingGeneration(requestId);
      if (made === 0) return { status: "empty", charged: reply.charged !== false };
      const note = made < (count ?? 0) ? asString(result.explanation)?.trim() : undefined;
      return { status: "done", requestId, count: made, title, note: note || undefined };
    } catch (error) {
      return failed(error, record);
    }
  }

  async function undo(requestId: string): Promise<void> {
    if (!wyla) throw new Error("nothing_to_undo");
    await wyla.revert(`generate:${requestId}`);
  }
  return { draft, undo };
}

async function send(
  record: PendingGeneration,
  source: DraftSource,
  options: DraftOptions,
): Promise<CardsAssistReply> {
  const { count = null, note = "", maxCards, useExtra } = options;
  const material = await materialOf(source);
  await savePendingGeneration(record);
  const wishes = { count, keepWording: false, note: note.trim(), maxCards, ...(useExtra && { useExtra }) };
  return requestCardsAssist({ requestId: record.requestId, mode: "drafts", ...material, ...wishes });
}

async function failed(error: unknown, record: PendingGeneration): Promise<DraftResult> {
  if (error instanceof PendingGenerationConflictError) return { status: "issue", issue: "busy" };
  if (error instanceof PdfPagesError) return { status: "issue", issue: "pdf", pdfError: error.code };
  const { requestId } = record;
  const isOverdue = await isGivenUp(error, record);
  const issue = isOverdue ? "expired" : cardsAssistIssue(error);
  const isSettled = isOverdue || isSettledCardsFailure(error);
  const isUncertain = !isSettled && isUncertainCardsIssue(issue);
  if (isSettled) await clearPendingGeneration(requestId).catch(() => undefined);
  return {
    status: "issue",
    issue,
    needed: cardsAssistNeededPoints(error) ?? undefined,
    refusal: cardsAssistRefusal(error) ?? undefined,
    requestId: isUncertain ? requestId : undefined,
    ...(isUncertain && isStillAtWork(error) && { isRunning: true }),
  };
}

function isStillAtWork(error: unknown): boolean {
  return error instanceof WylaError && error.code === "request_uncertain";
}

async function materialOf(source: DraftSource): Promise<object> {
  if (source.kind === "text") return { text: source.text.trim() };
  if (source.kind === "image") return { image: source.image };
  if (source.kind === "video") return { video: source.videoId };
  const { pdf, from, to } = source;
  return { file: await extractPages(pdf.document, from, to), pages: { from, to } };
}

function originOf(source: DraftSource): GenerationOrigin | null {
  if (source.kind === "pdf") return { kind: "pdf", label: source.pdf.name };
  return source.kind === "video" ? { kind: "youtube", videoId: source.videoId } : null;
}
