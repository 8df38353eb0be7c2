import { TurboModuleRegistry } from "react-native";

export interface GoogleClientIds {
  webClientId: string;
  iosClientId?: string;
}

export type GoogleSignInResult =
  | { type: "success"; idToken: string | null }
  | { type: "cancelled" | "unavailable" };

export async function signInWithGoogle(ids: GoogleClientIds): Promise<GoogleSignInResult> {
  const google = loadGoogleSignIn();
  if (!google) return { type: "unavailable" };
  google.configure({ ...ids, offlineAccess: false });
  await google.hasPlayServices({ showPlayServicesUpdateDialog: true });
  const result = await google.signIn();
  // Otherwise the next sign-in takes the same account without asking.
  await google.signOut().catch(() => undefined);
  return result.type === "success"
    ? { type: "success", idToken: result.data.idToken }
    : { type: "cancelled" };
}

function loadGoogleSignIn(): typeof import("@react-native-google-signin/google-signin").GoogleSignin | null {
  // Asked first: the bundler reports a module that throws while loading as fatal, whoever catches it.
  if (!TurboModuleRegistry.get("RNGoogleSignin")) return null;
  try {
    return require("@react-native-google-signin/google-signin").GoogleSignin;
  } catch {
    return null;
  }
}
