import { accountWalletOwner } from "@/companion/wallet/accountWallet";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import type { Fields } from "@/core/parse";
import { copyText } from "@/platform/clipboard";
import { isIdentityToken } from "./identityToken";
import { saveIdentity } from "./storedIdentity";
import { WylaError } from "./wylaError";
import { wylaRequest } from "./wylaRequest";

/** Takes back a guest's wallet by the token that the user has kept. An account has its own. */
export async function recoverIdentity(pasted: string): Promise<{ token: string; wallet: Fields }> {
  await requireGuest();
  const revision = walletIdentityRevision();
  const token = pasted.trim();
  if (!isIdentityToken(token)) throw new WylaError("identity");
  const wallet = await wylaRequest("/wallet", token);
  await requireGuest();
  await saveIdentity(token, revision);
  return { token, wallet };
}

/** Only at the user's own wish: whoever has the token has the wallet. */
export async function copyWalletCredential(credential: string): Promise<void> {
  if (!(await copyText(credential))) throw new Error("copy_failed");
}

async function requireGuest(): Promise<void> {
  if ((await accountWalletOwner()) !== null) throw new WylaError("identity");
}
