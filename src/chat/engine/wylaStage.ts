import type { WylaWallet } from "@/companion/wallet/wylaWallet";

interface Situation {
  active: boolean;
  busy: boolean;
  issue: string | null;
  wallet: Pick<WylaWallet, "balance"> | null;
}

export function wylaStage({ active, busy, issue, wallet }: Situation) {
  if (active) return "live";
  if (wallet) return (wallet.balance ?? 0) > 0 ? "ready" : "empty";
  return !busy && issue ? "unavailable" : "loading";
}

export function voiceAllowed(wallet: Pick<WylaWallet, "voice"> | null): boolean {
  return wallet?.voice ?? false;
}

/** "1:15" */
export function formatCredit(seconds: number): string {
  const whole = Number.isFinite(seconds) ? Math.max(0, Math.floor(seconds)) : 0;
  return `${Math.floor(whole / 60)}:${String(whole % 60).padStart(2, "0")}`;
}
