import { ensureIdentity } from "@/companion/client/ensureIdentity";
import { WylaError } from "@/companion/client/wylaError";
import { wylaRequest } from "@/companion/client/wylaRequest";
import { accountWalletScope } from "@/companion/wallet/accountWalletScope";
import { subscribeWalletIdentity } from "@/companion/wallet/walletOwner";
import { parseWallet, withUsage, type WylaWallet } from "@/companion/wallet/wylaWallet";
import { createShared } from "@/core/async/shared";
import { asFields } from "@/core/parse";
import { createListeners } from "@/core/state/listeners";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";

const FRESH_MS = 60_000;
const FINAL_CODES = ["rate", "busy", "balance", "identity", "update"];

export type HeldWallet = ReturnType<typeof createHeldWallet>;

/** The wallet as it was last seen. It is read only when asked for, and dropped as soon as it is somebody else's. */
export function createHeldWallet(now: () => number) {
  const wallet = createSignal<WylaWallet | null>(null);
  const failures = createListeners<[error: unknown, stage: "identity" | "wallet"]>();
  let epoch = 0;
  let stage: "identity" | "wallet" = "identity";

  async function fetchWallet(isSecondTry: boolean): Promise<WylaWallet> {
    stage = "identity";
    const token = await ensureIdentity();
    // Only from here: getting the first token is itself a change of identity.
    const own = epoch;
    stage = "wallet";
    const get = () => wylaRequest("/wallet", token);
    const reply = await get().catch((error: unknown) => (isPassing(error) ? get() : Promise.reject(error)));
    if (own !== epoch) {
      if (isSecondTry) throw new WylaError("identity");
      return fetchWallet(true);
    }
    const read = parseWallet(reply, now());
    wallet.set(read);
    return read;
  }

  /** Null when it fails. */
  const read = createShared(() =>
    fetchWallet(false).catch((error: unknown) => {
      failures.notify(error, stage);
      return null;
    }),
  );

  function drop(): void {
    epoch += 1;
    wallet.set(null);
  }

  return {
    wallet: wallet as ReadonlySignal<WylaWallet | null>,
    read,
    onFailure: failures.add,

    async recent(): Promise<WylaWallet | null> {
      const held = wallet.get();
      return held && now() - held.fetchedAt < FRESH_MS ? held : read();
    },

    applyUsage(answer: object): void {
      wallet.update((held) => held && withUsage(held, asFields(answer) ?? {}, now()));
    },

    start(): () => void {
      let owner = accountWalletScope.get()?.owner ?? null;
      // At once: the binding that follows may take its time, or fail.
      function followOwner() {
        const scope = accountWalletScope.get();
        if (!scope?.ready || scope.owner === owner) return;
        owner = scope.owner;
        drop();
      }
      const stops = [subscribeWalletIdentity(drop), accountWalletScope.subscribe(followOwner)];
      return () => stops.forEach((stop) => stop());
    },
  };
}

function isPassing(error: unknown): boolean {
  if (!(error instanceof WylaError)) return false;
  return error.retryable && error.details.status !== 429 && !FINAL_CODES.includes(error.code);
}
