import { asArray, asFields, asFinite, asString } from "@/core/parse";
import { createSignal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import { INTENTION_CLOSURE_MIN_FOCUS_SECONDS } from "@/intentions/closure/closureState";
import type { PendingIntentionReview } from "@/intentions/records/pendingReview";
import type { IntentionSessionRecord } from "@/intentions/records/session";

export const FOCUS_CYCLE_KEY = "@ostrel/home/focus-cycle-v1";

/** What one session has had of the cycle's focus. Another intention and another day begin a new session. */
interface CyclePart {
  sessionId: string;
  /** Null for focus without an intention. */
  pathId: string | null;
  intention: string;
  seconds: number;
  rounds: number;
}

/**
 * The focus of the cycle under way, by session: the one source for whatever is told of the whole cycle.
 * It is kept for a restart, which finds only the newest session still open.
 */
export function createFocusCycle() {
  const record = createRecord<readonly CyclePart[]>({
    key: FOCUS_CYCLE_KEY,
    empty: () => [],
    parse: (stored) => asArray(asFields(stored)?.parts)?.flatMap((part) => parsePart(part) ?? []) ?? null,
    serialize: (parts) => ({ parts }),
    isEmpty: (parts) => parts.length === 0,
  });
  const parts = createSignal<readonly CyclePart[]>([]);
  const isReady = createSignal(false);
  let hasBegun = false;
  record
    .read()
    .then((stored) => !hasBegun && parts.set(stored))
    .catch(() => undefined)
    .finally(() => isReady.set(true));

  function change(next: readonly CyclePart[], isWorthWriting: boolean) {
    hasBegun = true;
    parts.set(next);
    // The timer goes on without it; then only a restart would forget the earlier intentions.
    if (isWorthWriting) record.write(next).catch(() => undefined);
  }

  return {
    parts,
    /** The timer must not go on before: what ended meanwhile belongs to this cycle. */
    isReady,
    startOver: () => change([], true),
    /** Takes over how far a session has come. */
    note(session: IntentionSessionRecord) {
      const now = parts.get();
      const known = now.find(({ sessionId }) => sessionId === session.id);
      const part = partOf(session);
      if (!known) change([...now, part], true);
      else if (JSON.stringify(known) !== JSON.stringify(part)) {
        const isOnlyTime =
          JSON.stringify({ ...known, seconds: 0 }) === JSON.stringify({ ...part, seconds: 0 });
        const next = now.map((one) => (one === known ? part : one));
        // The newest session is stored with its own time.
        change(next, !isOnlyTime || known !== now.at(-1));
      }
    },
    /** A session that was begun by mistake. */
    forget: (id: string) =>
      change(
        parts.get().filter(({ sessionId }) => sessionId !== id),
        true,
      ),
  };
}

export type FocusCycle = ReturnType<typeof createFocusCycle>;

export function cycleSeconds(parts: readonly CyclePart[]): number {
  return parts.reduce((sum, { seconds }) => sum + seconds, 0);
}

export function cycleRounds(parts: readonly CyclePart[]): number {
  return parts.reduce((sum, { rounds }) => sum + rounds, 0);
}

/** The question about the cycle's intention: the last one that had enough focus to be asked about. */
export function cycleReview(parts: readonly CyclePart[], closedAt: number): PendingIntentionReview | null {
  const hadEnough = ({ pathId }: CyclePart) =>
    cycleSeconds(parts.filter((part) => part.pathId === pathId)) >= INTENTION_CLOSURE_MIN_FOCUS_SECONDS;
  const asked = parts.findLast((part) => part.pathId !== null && hadEnough(part));
  if (!asked?.pathId) return null;
  return { closedAt, intention: asked.intention, pathId: asked.pathId, sessionId: asked.sessionId };
}

function partOf(session: IntentionSessionRecord): CyclePart {
  return {
    sessionId: session.id,
    pathId: session.intentionPathId,
    intention: session.originalText.trim(),
    seconds: session.completedFocusSeconds + session.currentFocusRoundSeconds,
    rounds: session.completedFocusRoundCount,
  };
}

function parsePart(stored: unknown): CyclePart | null {
  const fields = asFields(stored);
  const sessionId = asString(fields?.sessionId);
  const intention = asString(fields?.intention);
  const seconds = asFinite(fields?.seconds);
  const rounds = asFinite(fields?.rounds);
  if (!sessionId || intention === null || seconds === null || rounds === null) return null;
  return { sessionId, pathId: asString(fields?.pathId), intention, seconds, rounds };
}
