import type { GoogleClientIds, GoogleSignInResult } from "./googleSignIn";

export async function signInWithGoogle(_ids: GoogleClientIds): Promise<GoogleSignInResult> {
  return { type: "unavailable" };
}
