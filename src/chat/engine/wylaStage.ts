import type { WylaWallet } from "@/companion/wallet/wylaWallet";

interface Situation {
  active: boolean;
  busy: boolean;
  issue: string | null;
  wallet: Pick<WylaWallet, "balance"> | null;
}

/** What there is to say of the companion in one word, for a view that shows no more of it. */
export function wylaStage({
  active,
  busy,
  issue,
  wallet,
}: Situation): "live" | "ready" | "empty" | "loading" | "unavailable" {
  if (active) return "live";
  if (wallet) return (wallet.balance ?? 0) > 0 ? "ready" : "empty";
  return !busy && issue ? "unavailable" : "loading";
}
