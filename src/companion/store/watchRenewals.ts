import { allowanceTurnsAt } from "@/companion/wallet/allowance";
import type { WylaWallet } from "@/companion/wallet/wylaWallet";
import { clamp } from "@/core/clamp";
import { onAppReturn } from "@/core/state/onAppReturn";
import type { ReadonlySignal } from "@/core/state/signal";
import { DAY_MS } from "@/core/time/days";

/** Calls back when the budget renews, its rollover lapses or the day's counters turn; also on a return after that. */
export function watchRenewals(
  wallet: ReadonlySignal<WylaWallet | null>,
  now: () => number,
  onDue: () => void,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  let dueAt = Infinity;
  /** A service whose clock is behind goes on naming a time that has passed: it is asked for it once. */
  let askedFor: number | null = null;

  function schedule() {
    clearTimeout(timer);
    const next = renewals(wallet.get(), now()).sort((a, b) => a.at - b.at);
    dueAt = next[0]?.at ?? Infinity;
    const coming = next.find(({ at }) => askedFor === null || at > askedFor);
    if (!coming) return;
    timer = setTimeout(() => {
      if (now() >= coming.at) askedFor = coming.at;
      onDue();
    }, coming.delay);
  }

  const stops = [wallet.subscribe(schedule), onAppReturn(() => now() >= dueAt && onDue())];
  schedule();
  return () => {
    clearTimeout(timer);
    stops.forEach((stop) => stop());
  };
}

function renewals(wallet: WylaWallet | null, now: number): { at: number; delay: number }[] {
  const budget = wallet?.usageBudget;
  const ofBudget = [budget?.renewsAt, budget?.rolloverExpiresAt]
    .flatMap((time) => (time ? Date.parse(time) : []))
    .map((at) => ({ at, delay: clamp(at - now + 100, 1000, DAY_MS) }));
  if (!wallet?.allowance?.today) return ofBudget;
  const at = allowanceTurnsAt(wallet.allowance, wallet.allowanceAt);
  return [...ofBudget, { at, delay: clamp(at - now + 1000, 1000, DAY_MS) }];
}
