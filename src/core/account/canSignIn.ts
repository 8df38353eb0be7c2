import { APPLE_SIGN_IN_ORIGIN } from "@/core/settings";
import { canOpenAuthSession } from "@/platform/authSession";
import { accountOrigin } from "./accountOrigin";

/** This build has an account service, and a way of signing in to it. */
export function canSignIn(): boolean {
  try {
    accountOrigin();
  } catch {
    return false;
  }
  // Wherever Google's sign-in works Apple's page opens too, so that one question answers for both.
  return canOpenAuthSession(APPLE_SIGN_IN_ORIGIN);
}
