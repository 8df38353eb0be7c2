import { walletIdOf } from "@/companion/client/identityToken";
import { WylaError } from "@/companion/client/wylaError";
import { asString, type Fields } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { readWalletOwner, walletIdentityRevision } from "./walletOwner";

/** The id of the last wallet that went with its account. Nothing waits there any more. */
export const deletedWallet = createRecord<string | null>({
  key: "@ostrel/smart-wyla/deleted-wallet-v1",
  empty: () => null,
  parse: asString,
});

/**
 * Fetches an answer that was paid for before, perhaps by the guest's wallet and before a sign-in. `payer` is that
 * wallet's id, which older requests lack. Fails with "other_wallet" while the answer waits in one that is not at hand.
 */
export async function collectPaid(
  token: string,
  payer: string | undefined,
  ask: (token: string) => Promise<Fields>,
): Promise<Fields> {
  const guest = (await readWalletOwner())?.guestToken ?? token;
  if (payer && ![token, guest].some((held) => walletIdOf(held) === payer)) {
    const isGone = (await deletedWallet.read().catch(() => null)) === payer;
    throw new WylaError(isGone ? "request_expired" : "other_wallet");
  }
  /** A wallet that was merged into the account's may be gone. */
  const askGuest = () =>
    ask(guest).then(withoutBalance, (error: unknown) => {
      throw codeOf(error) === "identity" ? new WylaError("request_expired") : error;
    });
  const askAccount = () => forSameWallet(() => ask(token));
  if (guest === token) return askAccount();
  // Asked with the other wallet first, a browser would keep its "expired" for this address, and not ask again.
  const isGuests = payer === walletIdOf(guest);
  const [first, second] = isGuests ? [askGuest, askAccount] : [askAccount, askGuest];
  return first().catch((error: unknown) => {
    if (codeOf(error) !== "request_expired") throw error;
    return second();
  });
}

/** After a sign-in or sign-out the answer still counts, but its balance is another wallet's. */
export async function forSameWallet(ask: () => Promise<Fields>): Promise<Fields> {
  const revision = walletIdentityRevision();
  const reply = await ask();
  return revision === walletIdentityRevision() ? reply : withoutBalance(reply);
}

function withoutBalance(reply: Fields): Fields {
  return { ...reply, remaining: undefined, allowance: undefined, usage: undefined };
}

function codeOf(error: unknown): string | null {
  return error instanceof WylaError ? error.code : null;
}
