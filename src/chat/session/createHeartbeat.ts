/*
 * Asks the service at each tick how the call stands and passes the answer on: to the chat's state,
 * the plans and the end of the call. `beat` lets one request out at a time, and `hear` reads its
 * answer unless the call is over by then.
 */
import type { ChatCore } from "@/chat/engine/chatCore";
import type { WylaSession } from "@/chat/engine/chatEngine";
import { WylaError } from "@/companion/client/wylaError";
import type { RoundContext } from "@/companion/store/chatShare";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { askSession, type Call } from "./call";

export const HEARTBEAT_MS = 3000;
/**
 * Longer than the interval, so a tick can meet a beat that is still out.
 */
const HEARTBEAT_LIMIT_MS = 5000;
const LAST_SECONDS = 60;
const TOLD_REASONS = ["balance", "request_uncertain", "request_failed"];

interface Neighbours {
  round(): RoundContext;
  onPlans(plans: readonly unknown[]): void;
  end(): void;
}

/** One beat: tells the service of the round, and hears what it has for the call. Never fails. */
export function createHeartbeat(core: ChatCore, call: Call, { round, onPlans, end }: Neighbours) {
  let isOut = false;
  let hasWarned = false;
  let writtenId: string | undefined;

  function hear(session: WylaSession) {
    const { secondsLeft = Infinity, written, reason } = session;
    call.isReconnecting = false;
    call.isServiceWorking = session.working === true;
    core.set({ call: session });
    // Warns once per call. Without `secondsLeft` the value is Infinity, so nothing is felt.
    if (secondsLeft <= LAST_SECONDS && !hasWarned) {
      hasWarned = true;
      selectionFeedback();
    }
    onPlans(session.plans ?? []);
    if (written && written.id !== writtenId) {
      writtenId = written.id;
      core.set({ writtenAnswer: written.text });
    }
    if (!session.ended) return;
    if (reason && TOLD_REASONS.includes(reason)) core.show(new WylaError(reason), "call");
    call.isSpent = reason === "balance";
    // If the balance runs out while he speaks, the end is left to the check in `createCalls`,
    // which waits for his sentence.
    if (!call.isSpent || !call.isCompanionSpeaking) end();
  }

  return async function beat(): Promise<void> {
    if (isOut) call.isReconnecting = true;
    if (isOut || !call.isReady || call.isSpent) return;
    isOut = true;
    try {
      const session = await askSession(call, "heartbeat", round(), HEARTBEAT_LIMIT_MS);
      if (!call.isOver.get()) hear(session);
    } catch (error) {
      if (call.isOver.get()) return;
      core.show(error, "call");
      end();
    } finally {
      isOut = false;
    }
  };
}
