/*
 * Keeps a first-in, first-out queue of writes between the timer and the day's plan. `synchronize`
 * turns a session into a write unless it repeats the last accepted one, and `flush` runs the
 * writes one after another against the current plan. Ticking or reopening an intention goes
 * straight to a ready plan and otherwise joins the same queue. `hasError` tells the outside
 * whether changes are held up, and a plan that becomes ready sets off a flush by itself.
 */
import { createShared } from "@/core/async/shared";
import { createSignal } from "@/core/state/signal";
import { toLocalDayKey } from "@/core/time/days";
import { UNCLASSIFIED_CATEGORY_ID } from "@/intentions/records/categories";
import type { IntentionSessionRecord } from "@/intentions/records/session";
import type { PlanningFocusRequest } from "./focusStartRequest";

/** What the day's plan does for focus; each completes once it is saved. */
export interface FocusPlanning {
  isReady: boolean;
  captureFocusIntention(intention: {
    title: string;
    pathId: string;
    scheduledDate: string;
    focusedAt: number;
    previousTitle: string | undefined;
    sourceSessionId: string;
    categoryId: string | null;
  }): Promise<unknown>;
  linkFocusSession(request: PlanningFocusRequest, pathId: string, sessionId: string): Promise<unknown>;
  completeLinkedIntention(pathId: string): Promise<unknown>;
  reopenLinkedIntention(pathId: string): Promise<unknown>;
}

/**
 * Takes the plan as an argument, so a write queued under an earlier plan object runs against the
 * one that is current when its turn comes.
 */
type Write = (planning: FocusPlanning) => Promise<unknown>;

interface Entry {
  session: IntentionSessionRecord;
  pathId: string;
  request: PlanningFocusRequest | undefined;
  /** The intention was reworded during the session. */
  previousTitle: string | undefined;
}

/** Carries each focus session into the day's plan, in order; what fails stays for the next try. */
export function createFocusPlanningSync() {
  const hasError = createSignal(false);
  const queue: Write[] = [];
  let planning: FocusPlanning | null = null;
  let lastAccepted = "";
  // Set when an entry is queued, not when it is saved, so a second rewording in the queue builds
  // on the first.
  let lastWritten: { pathId: string; text: string } | null = null;

  const flush = createShared(async () => {
    try {
      if (planning && !planning.isReady) throw new Error("Planning storage is not ready");
      while (planning && queue[0]) {
        await queue[0](planning);
        // Removed after the write succeeds; shifting earlier would lose an entry whose write
        // throws.
        queue.shift();
      }
      hasError.set(false);
    } catch (error) {
      hasError.set(true);
      throw error;
    }
  });

  function flushQuietly() {
    // With an empty queue `hasError` is left alone. The rejection is swallowed because `flush` has
    // already recorded it there.
    if (queue.length > 0 && planning?.isReady) flush().catch(() => undefined);
  }

  /** A plan that cannot be opened does not hold the timer up: the change waits behind its session. */
  async function writeOrKeep(write: Write) {
    // A failure here goes to the caller; the write is neither queued nor noted in `hasError`.
    if (planning?.isReady) return write(planning);
    queue.push(write);
    hasError.set(true);
  }

  return {
    hasError,
    flush,
    flushIfOpen: async () => (planning?.isReady ? flush() : undefined),
    completeLinkedIntention: (pathId: string) => writeOrKeep((plan) => plan.completeLinkedIntention(pathId)),
    reopenLinkedIntention: (pathId: string) => writeOrKeep((plan) => plan.reopenLinkedIntention(pathId)),
    flushQuietly,
    setPlanning(next: FocusPlanning) {
      // Just the step from closed to open counts, so passing another ready plan does not start a
      // flush.
      const becomesReady = next.isReady && !planning?.isReady;
      planning = next;
      if (becomesReady) flushQuietly();
    },
    synchronize(session: IntentionSessionRecord | null, request?: PlanningFocusRequest) {
      const pathId = session?.intentionPathId;
      // Returns before `lastAccepted` is touched, so a session refused for want of a plan can
      // still be accepted when it is passed again.
      if (!planning || session?.kind !== "focus" || !pathId || !session.originalText.trim()) return;
      const { id: sessionId, originalText: text } = session;
      const { intentionId = null, occurrenceDate = null } = request?.occurrence ?? {};
      // Holds what makes an entry distinct; a change of category or start time alone queues
      // nothing.
      const signature = JSON.stringify([sessionId, pathId, text, intentionId, occurrenceDate]);
      if (signature === lastAccepted) return;
      lastAccepted = signature;

      // Going from "اقرأ" to "اقرأ فصلًا" on one path gives the previous title "اقرأ"; a different
      // path gives undefined.
      const isReworded = lastWritten?.pathId === pathId && lastWritten.text !== text;
      const previousTitle = isReworded ? lastWritten?.text : undefined;
      queue.push((plan) => writeEntry(plan, { session, pathId, request, previousTitle }));
      lastWritten = { pathId, text };
      flushQuietly();
    },
  };
}

function writeEntry(planning: FocusPlanning, { session, pathId, request, previousTitle }: Entry) {
  // A session started from a planned occurrence is linked to it, and its previous title is not
  // used.
  if (request) return planning.linkFocusSession(request, pathId, session.id);
  return planning.captureFocusIntention({
    title: session.originalText,
    pathId,
    scheduledDate: toLocalDayKey(session.startedAt),
    focusedAt: session.startedAt,
    previousTitle,
    sourceSessionId: session.id,
    categoryId: session.categoryId === UNCLASSIFIED_CATEGORY_ID ? null : session.categoryId,
  });
}
