/*
 * Returns the stored token, or has the service make one and stores it. Overlapping callers share
 * one run, so that they do not end up with two wallets.
 */
import { whenWalletBound } from "@/companion/wallet/walletBinding";
import { walletIdentityRevision } from "@/companion/wallet/walletOwner";
import { createShared } from "@/core/async/shared";
import { isIdentityToken } from "./identityToken";
import { readIdentity, saveIdentity, walletAccessAllowed } from "./storedIdentity";
import { WylaError } from "./wylaError";
import { wylaRequest } from "./wylaRequest";

/** The token for the companion's requests; the service makes one when the device has none. */
export const ensureIdentity = createShared(async (): Promise<string> => {
  await whenWalletBound();
  // Taken before anything is read, so that `saveIdentity` can notice a change of owner during the
  // request.
  const revision = walletIdentityRevision();
  const stored = await readIdentity();
  if (!(await walletAccessAllowed(stored))) throw new WylaError("identity");
  if (stored !== null) return stored;
  const { token } = await wylaRequest("/identity", null, "POST");
  if (!isIdentityToken(token)) throw new WylaError("unavailable");
  // Asked again because somebody may have signed in while the service was answering.
  if (!(await walletAccessAllowed(null))) throw new WylaError("identity");
  await saveIdentity(token, revision);
  return token;
});
