import { accountWalletOwner } from "@/companion/wallet/accountWallet";
import {
  GUEST_IDENTITY_KEY,
  readWalletOwner,
  updateWalletOwner,
  walletIdentityRevision,
} from "@/companion/wallet/walletOwner";
import { readSecret, writeSecret } from "@/platform/secureStore";

/** The token in use. A store that cannot be read fails this: taken as "none", it would cost the user their wallet. */
export async function readIdentity(): Promise<string | null> {
  const record = await readWalletOwner();
  return record ? record.token : readSecret(GUEST_IDENTITY_KEY);
}

/** With it a guest finds the wallet again on another phone; null for an account's wallet, which needs none. */
export async function readGuestKey(): Promise<string | null> {
  return (await readWalletOwner())?.owner ? null : readIdentity();
}

/** `revision` is the one from before the token was asked for: it is never stored over a newer owner's. */
export function saveIdentity(token: string, revision?: number): Promise<void> {
  return updateWalletOwner(async (record) => {
    if (revision !== undefined && revision !== walletIdentityRevision()) {
      throw new Error("wallet_identity_changed");
    }
    if (record) return { ...record, token, guestToken: record.owner === null ? token : record.guestToken };
    await writeSecret(GUEST_IDENTITY_KEY, token, "whileUnlocked");
    return null;
  });
}

/** Whether this is the token in use, of whoever is signed in now. Null asks whether there is none yet. */
export async function walletAccessAllowed(token: string | null): Promise<boolean> {
  try {
    const revision = walletIdentityRevision();
    const owner = await accountWalletOwner();
    if (((await readWalletOwner())?.owner ?? null) !== owner) return false;
    if ((await readIdentity()) !== token) return false;
    return (await accountWalletOwner()) === owner && revision === walletIdentityRevision();
  } catch {
    return false;
  }
}
