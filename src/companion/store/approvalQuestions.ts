/*
 * Holds back usage requests until it is known whether the user must be asked. Registered requests
 * wait in a queue; `decide` lets one pass or shows it, and `answer` settles the one shown, which
 * lets the queue move on.
 */
import { registerUsageApproval, type UsageApprovalRequest } from "@/companion/usage/usageApproval";
import { needsUsageApproval } from "@/companion/wallet/usageBudget";
import { createQueue } from "@/core/async/queue";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { HeldWallet } from "./heldWallet";

/** Asks before large requests, one after another; the others pass. */
export function createApprovalQuestions(held: Pick<HeldWallet, "wallet" | "recent">) {
  const shown = createSignal<UsageApprovalRequest | null>(null);
  const inTurn = createQueue();
  let isRunning = false;

  async function decide(request: UsageApprovalRequest): Promise<boolean> {
    const wallet = held.wallet.get() ?? (await held.recent());
    // The wait for the wallet, or in the queue, may outlast the stop; such a request is refused.
    if (!isRunning) return false;
    if (!needsUsageApproval(request.ceilingMicros, wallet?.usageBudget ?? null, request.extraAllowed))
      return true;
    // The copy carries this promise's own `resolve`; the outcome reaches the original request
    // through `start`.
    return new Promise((resolve) => shown.set({ ...request, resolve }));
  }

  /** It names its request, so that a second tap does not answer the next one. */
  function answer(request: UsageApprovalRequest | null, isApproved: boolean): void {
    if (!request || request !== shown.get()) return;
    shown.set(null);
    request.resolve(isApproved);
  }

  return {
    shown: shown as ReadonlySignal<UsageApprovalRequest | null>,
    answer,
    start(): () => void {
      isRunning = true;
      const unregister = registerUsageApproval(
        (request) => void inTurn(() => decide(request)).then(request.resolve),
      );
      return () => {
        // The flag falls first, so that refusing the shown question does not bring up the next
        // one.
        isRunning = false;
        unregister();
        answer(shown.get(), false);
      };
    },
  };
}
