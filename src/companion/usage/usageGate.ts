import type { SmartWyla } from "@/companion/store/smartWyla";
import { coversRequests, type DailyLimit } from "@/companion/wallet/allowance";
import { extraCovers } from "@/companion/wallet/allowanceViews";
import { subscriptionRemaining, type UsageBudget } from "@/companion/wallet/usageBudget";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";

export interface WylaAccess {
  /** Extra credit may pay for the request. */
  useExtra: boolean;
}

type GatedAction = (access: WylaAccess) => void;

interface GatedRequest {
  cost: number;
  action: GatedAction;
  /** Such as "explain". */
  purpose: string;
}

interface GateState {
  consent: GatedRequest | null;
  /** Without a budget it is the day's limit that is used up. */
  extra: { action: GatedAction; budget: UsageBudget | null } | null;
  /** What the wallet is being read for: its button shows that something is under way. */
  checking: string | null;
}

const IDLE: GateState = { consent: null, extra: null, checking: null };

/** The part of a request that says so. */
export function extraUse({ useExtra }: WylaAccess): { useExtra?: true } {
  return useExtra ? { useExtra } : {};
}

/** Reads the wallet of a user who has agreed to the terms, so that prices can be shown. */
export function knowWallet(wyla: ReadonlySignal<SmartWyla>): void {
  const readIfAllowed = () => void (wyla.get().consented && wyla.get().readAccess());
  void wyla.get().whenReady().then(readIfAllowed);
}

/** Stands before a screen's paid requests. A held action runs once at most, and never after its screen is gone. */
export function createUsageGate(wyla: ReadonlySignal<SmartWyla>) {
  const state = createSignal(IDLE);
  /** Waits for points while the wallet is shown. */
  let handOff: { cost: number; action: GatedAction; balance: number | null } | null = null;
  let isStopped = false;

  const access = (): WylaAccess => ({ useExtra: wyla.get().mayUseExtra() });

  /** One wait at a time; a second is dropped. */
  async function after(
    wait: () => Promise<unknown>,
    { purpose }: GatedRequest,
    goOn: () => void,
  ): Promise<void> {
    if (state.get().checking !== null) return;
    changeFields(state, { checking: purpose });
    await wait();
    changeFields(state, { checking: null });
    if (!isStopped) goOn();
  }

  function decide(request: GatedRequest): void {
    const { cost, action } = request;
    const { enabled, consented, usageBudget, allowance, balance, readAccess } = wyla.get();
    if (!enabled || !consented) changeFields(state, { consent: request });
    else if (!usageBudget && coversRequests(allowance)) action(access());
    else if (usageBudget || balance !== null) check(cost, action);
    else void after(readAccess, request, () => check(cost, action));
  }

  /** A wallet that could not be read leaves the decision to the service. */
  function check(cost: number, action: GatedAction): void {
    const { usageBudget: budget, allowance, balance } = wyla.get();
    if (cost === 0) return action(access());
    if (!budget) {
      const isShort = balance !== null && balance < cost && !coversRequests(allowance);
      return isShort ? topUp(cost, action) : action(access());
    }
    const left = subscriptionRemaining(budget);
    if (left + budget.extraMicros <= 0) topUp(cost, action, true);
    else if (left > 0 || access().useExtra) action(access());
    else changeFields(state, { extra: { action, budget } });
  }

  function topUp(cost: number, action?: GatedAction, usage = false): void {
    handOff = null;
    wyla.get().configure(cost);
    const { visible, balance } = wyla.get();
    if (action && !usage && visible) handOff = { cost, action, balance };
  }

  function followWallet(): void {
    if (!handOff) return;
    const { cost, action, balance: before } = handOff;
    const { usageBudget, balance, visible } = wyla.get();
    // With the balance that it was refused at, the request would only be refused again.
    const isPaid = !usageBudget && balance !== null && balance !== before && balance >= cost;
    if (isPaid || !visible) handOff = null;
    if (!isPaid) return;
    // The wallet would cover what the points are spent on.
    wyla.get().close();
    action(access());
  }

  return {
    state: state as ReadonlySignal<GateState>,
    start(): () => void {
      isStopped = false;
      const unsubscribe = wyla.subscribe(followWallet);
      return () => {
        isStopped = true;
        handOff = null;
        unsubscribe();
        state.set(IDLE);
      };
    },
    consentGiven(): void {
      const { consent } = state.get();
      changeFields(state, { consent: null });
      if (consent) void after(wyla.get().readAccess, consent, () => check(consent.cost, consent.action));
    },
    goOnWithExtra(): void {
      const { extra } = state.get();
      if (!extra) return;
      changeFields(state, { extra: null });
      wyla.get().agreeExtra();
      extra.action({ useExtra: true });
    },
    decline: () => changeFields(state, { consent: null, extra: null }),

    operations: {
      access,
      topUp,
      agreeExtra: () => wyla.get().agreeExtra(),
      gate(cost: number, action: GatedAction, purpose = "request"): void {
        if (isStopped) return;
        const request = { cost, action, purpose };
        if (wyla.get().ready) decide(request);
        else void after(wyla.get().whenReady, request, () => decide(request));
      },
      /** The service has refused a request with that access, for lack of balance. */
      refused(cost: number, action: GatedAction, used: WylaAccess): void {
        if (isStopped) return;
        const budget = wyla.get().usageBudget;
        if (budget && !used.useExtra && budget.extraMicros > 0)
          changeFields(state, { extra: { action, budget } });
        else topUp(cost, action, budget !== null);
      },
      /** The day's limit has refused it. Asks whether extra credit may pay, and answers false where it can't. */
      offerExtra(limit: DailyLimit | undefined, action: GatedAction, used: WylaAccess): boolean {
        if (isStopped || used.useExtra || !limit || !extraCovers(limit)) return false;
        changeFields(state, { extra: { action, budget: null } });
        return true;
      },
      know: () => knowWallet(wyla),
    },
  };
}
