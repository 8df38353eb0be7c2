import type { GoogleClientIds, GoogleSignInResult } from "./googleSignIn";

/** What the user does in the next dialog. */
export const googleDialog = { result: { type: "cancelled" } as GoogleSignInResult };

export async function signInWithGoogle(_ids: GoogleClientIds): Promise<GoogleSignInResult> {
  return googleDialog.result;
}
