/*
 * Decides when the figure smiles during focus. Each new scene goes to one long-lived scheduler,
 * which compares it with the scene before to notice a start, a return or a reply. It keeps a
 * single pending moment, and evaluating that moment waits, drops it or raises a counter. The end
 * of a round is not read from the scenes but reported through `finished`.
 */
import { useEffect, useState } from "react";
import { createSignal, useSignal } from "@/core/state/signal";
import type { FocusSnapshot } from "./focusTapCue";

export const SMILE_GAP_MS = 60_000;
/** Later than this after its cause, a smile would seem to have none. */
export const SMILE_WINDOW_MS = 10_000;
export const SMILE_RETURN_AWAY_MS = 60_000;
export const SMILE_FINISH_SETTLE_MS = 1200;
export const SMILE_START_ELAPSED_S = 5;

type SmileMoment = "start" | "return" | "reply" | "finish";

interface Scene {
  /** He can smile now. */
  ready: boolean;
  seen: boolean;
  inSession: boolean;
  roundId: string | null;
  starting: boolean;
  talking: boolean;
  /** A flower is about to open, and that is the round's reward. */
  bloomComing: boolean;
}

export function roundJustStarted({ status, phase, reopened, elapsed }: FocusSnapshot): boolean {
  // An elapsed time of 5 still counts as just started, 6 no longer does.
  return status === "running" && phase === "focus" && !reopened && elapsed <= SMILE_START_ELAPSED_S;
}

export function focusSmileDecision(request: {
  moment: SmileMoment;
  dueAt: number;
  now: number;
  lastSmileAt: number | null;
  bloomComing: boolean;
}): "wait" | "drop" | "smile" {
  const { moment, dueAt, now, lastSmileAt, bloomComing } = request;
  if (now < dueAt) return "wait";
  // A start due at 0 may still smile at 10 000 ms but is dropped at 10 001, for example when he
  // became ready too late.
  if (now - dueAt > SMILE_WINDOW_MS || (moment === "finish" && bloomComing)) return "drop";
  // A last smile that lies ahead of `now` is ignored, since after the clock was set back it would
  // block him until the clock caught up.
  return lastSmileAt !== null && now >= lastSmileAt && now - lastSmileAt < SMILE_GAP_MS ? "drop" : "smile";
}

function createSmiles() {
  const count = createSignal(0);
  let scene: Scene | null = null;
  let pending: { moment: SmileMoment; dueAt: number } | null = null;
  let lastSmileAt: number | null = null;
  let awaySince: number | null = null;
  let startedRound: string | null = null;
  let timer: ReturnType<typeof setTimeout> | undefined;

  function evaluate() {
    clearTimeout(timer);
    // While he isn't ready the moment stays pending without a timer, and a later scene evaluates
    // it again.
    if (!pending || !scene?.ready) return;
    const now = Date.now();
    const decision = focusSmileDecision({ ...pending, now, lastSmileAt, bloomComing: scene.bloomComing });
    if (decision === "wait") return void (timer = setTimeout(evaluate, pending.dueAt - now));
    pending = null;
    if (decision === "drop") return;
    lastSmileAt = now;
    count.update((smiles) => smiles + 1);
  }

  function request(moment: SmileMoment, delayMs = 0) {
    // A return never displaces a pending start. Otherwise the newer moment replaces the pending
    // one together with its due time.
    if (moment !== "return" || pending?.moment !== "start") pending = { moment, dueAt: Date.now() + delayMs };
  }

  return {
    count,
    follow(next: Scene) {
      // Must be measured before `awaySince` is cleared below.
      const wasAwayLong = awaySince !== null && Date.now() - awaySince >= SMILE_RETURN_AWAY_MS;
      if (next.seen && wasAwayLong && next.inSession) request("return");
      awaySince = next.seen ? null : (awaySince ?? Date.now());
      if (next.starting && next.roundId !== startedRound) {
        startedRound = next.roundId;
        request("start");
      }
      // Needs the old scene, so it has to run before `scene` is replaced.
      if (scene?.talking && !next.talking && next.ready) request("reply");
      scene = next;
      evaluate();
      // `pending` outlives this cleanup, so the next scene sets the timer again.
      return () => clearTimeout(timer);
    },
    finished() {
      request("finish", SMILE_FINISH_SETTLE_MS);
      evaluate();
    },
  };
}

/** He smiles at a start, a return, a reply and a finished round, but not too often; `smile` counts them. */
export function useFocusSmiles(scene: Scene) {
  const [smiles] = useState(createSmiles);
  useEffect(() => smiles.follow(scene), [scene, smiles]);
  return { smile: useSignal(smiles.count), finished: smiles.finished };
}
