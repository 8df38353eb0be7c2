/*
 * Reads, links and creates the wallet token that the signed-in account holds at the account
 * service. Each of these requests first takes a session token, and when the caller names an
 * expected owner, a change of account since then makes it fail. The owner's key comes from the
 * published scope while there is one, otherwise from the stored session and account metadata.
 */
import { isIdentityToken } from "@/companion/client/identityToken";
import { WylaError } from "@/companion/client/wylaError";
import { readAccountMetadata } from "@/core/account/accountMetadata";
import { accountOrigin } from "@/core/account/accountOrigin";
import { accountRequest } from "@/core/account/accountRequest";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { readSession } from "@/core/account/accountSession";
import { asFields } from "@/core/parse";
import { accountWalletScope } from "./accountWalletScope";

const PATH = "/wyla-wallet";

/**
 * A session that can't be read counts as signed out.
 */
const session = () => readSession().catch(() => null);

/** The key of the account that is signed in. Fails with "account-not-ready" while that is changing. */
export async function accountWalletOwner(): Promise<string | null> {
  const scope = accountWalletScope.get();
  if (scope && !scope.ready) throw new AccountServiceError("account-not-ready", 409);
  // A ready scope is final, even with a null owner; the stored metadata is asked only when there
  // is no scope.
  if (scope) return scope.owner;
  if (!(await session())) return null;
  const origin = accountOrigin();
  const profile = (await readAccountMetadata(origin))?.profile;
  // A profile that waits for its deletion owns no wallet here.
  return profile && !profile.deletionPending ? `${origin}:${profile.id}` : null;
}

export async function accountSignedIn(): Promise<boolean> {
  return (await session()) !== null;
}

/** The token of the account's wallet, null when it has none, or "signed-out". */
export async function readAccountWylaWallet(expectedOwner?: string): Promise<string | null> {
  const bearer = await sessionOf(expectedOwner);
  if (!bearer) return "signed-out";
  try {
    const token = asFields(await accountRequest(PATH, bearer))?.token;
    if (typeof token !== "string") return null;
    // Null would tell syncAccountWallet that the account has no wallet, and it would link the
    // device's. A malformed token must therefore fail.
    if (!isIdentityToken(token)) throw new WylaError("unavailable");
    return token;
  } catch (error) {
    if (isRefusal(error, "wyla-wallet-missing")) return null;
    throw error;
  }
}

export async function linkAccountWylaWallet(
  token: string,
  expectedOwner?: string,
): Promise<"linked" | "conflict" | "signed-out"> {
  const bearer = await sessionOf(expectedOwner);
  if (!bearer) return "signed-out";
  try {
    await accountRequest(PATH, bearer, "PUT", { token });
    return "linked";
  } catch (error) {
    // Both refusals mean that this token can't be joined to the account. prepareAccountWallet then
    // asks for a wallet of the account's own.
    if (isRefusal(error, "wyla-wallet-linked", "wyla-wallet-owned")) return "conflict";
    throw error;
  }
}

export async function createAccountWylaWallet(expectedOwner?: string): Promise<string> {
  const bearer = await sessionOf(expectedOwner);
  // The result is a bare token, so being signed out is thrown here, where the two functions above
  // return "signed-out".
  if (!bearer) throw new AccountServiceError("unauthorized", 401);
  const token = asFields(await accountRequest(PATH, bearer, "POST", {}))?.token;
  if (!isIdentityToken(token)) throw new AccountServiceError("invalid-response");
  return token;
}

async function sessionOf(expectedOwner: string | undefined): Promise<string | null> {
  const token = await session();
  if (!token || !expectedOwner) return token;
  // Looking up the owner takes time, in which the session may change. Reading the token again
  // makes sure that owner and token belong together.
  if ((await accountWalletOwner()) === expectedOwner && (await session()) === token) return token;
  throw new AccountServiceError("account-changed", 409);
}

function isRefusal(error: unknown, ...codes: string[]): boolean {
  return error instanceof AccountServiceError && codes.includes(error.code);
}
