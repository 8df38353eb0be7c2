import { accountOrigin } from "@/core/account/accountOrigin";
import type { AccountSession, SignInProvider } from "@/core/account/accountRecords";
import { accountRequest, parseSession } from "@/core/account/accountRequest";
import { AccountServiceError } from "@/core/account/accountServiceError";
import { asFields, asUrl } from "@/core/parse";
import { APPLE_SIGN_IN_ORIGIN, GOOGLE_IOS_CLIENT_ID, GOOGLE_WEB_CLIENT_ID } from "@/core/settings";
import { canOpenAuthSession, openAuthSession } from "@/platform/authSession";
import { signInWithGoogle } from "@/platform/googleSignIn";
import { randomBytes } from "@/platform/random";
import { sha256 } from "@/platform/sha256";
import { toHex } from "@/platform/toHex";

const APPLE_RETURN_LINK = "vererazu://account/apple";

/** Runs the provider's own sign-in and hands its proof to the account service, which alone checks it. */
export async function providerSession(provider: SignInProvider): Promise<AccountSession> {
  // Without a service no dialog opens in vain.
  accountOrigin();
  return parseSession(await (provider === "google" ? googleReply() : appleReply()));
}

async function googleReply(): Promise<unknown> {
  if (!GOOGLE_WEB_CLIENT_ID || GOOGLE_WEB_CLIENT_ID.includes("TODO"))
    throw new AccountServiceError("not-configured");
  const result = await signInWithGoogle({
    webClientId: GOOGLE_WEB_CLIENT_ID,
    iosClientId: GOOGLE_IOS_CLIENT_ID || undefined,
  });
  if (result.type !== "success") {
    throw new AccountServiceError(result.type === "cancelled" ? "cancelled" : "not-configured");
  }
  if (!result.idToken) throw new AccountServiceError("invalid-response");
  return accountRequest("/session", null, "POST", { provider: "google", idToken: result.idToken });
}

/** The verifier stays on the device until the exchange: another app that catches the link cannot use its code. */
async function appleReply(): Promise<unknown> {
  if (!canOpenAuthSession(APPLE_SIGN_IN_ORIGIN)) throw new AccountServiceError("not-configured");
  const verifier = randomNonce();
  const start = { nonce: randomNonce(), codeChallenge: await codeChallengeOf(verifier) };
  const page = asUrl(asFields(await accountRequest("/apple/start", null, "POST", start))?.url);
  if (page?.origin !== APPLE_SIGN_IN_ORIGIN) throw new AccountServiceError("invalid-response");

  const ended = await openAuthSession(page.href, APPLE_RETURN_LINK);
  if (ended === null) throw new AccountServiceError("cancelled");
  // By its text: engines disagree on the host of a link with an app's own scheme.
  const [, link, search] = /^([^?#]*)(\?[^#]*)?/.exec(ended)!;
  if (link !== APPLE_RETURN_LINK) throw new AccountServiceError("invalid-response");
  const query = new URLSearchParams(search);
  if (query.has("cancelled")) throw new AccountServiceError("cancelled");
  return accountRequest("/apple/exchange", null, "POST", { code: query.get("code"), verifier });
}

function randomNonce(): string {
  return toHex(randomBytes(32));
}

/** The method S256 of RFC 7636. */
async function codeChallengeOf(verifier: string): Promise<string> {
  const hex = await sha256(new TextEncoder().encode(verifier));
  const binary = hex.replace(/../g, (pair) => String.fromCharCode(Number.parseInt(pair, 16)));
  return btoa(binary).replaceAll("+", "-").replaceAll("/", "_").replaceAll("=", "");
}
