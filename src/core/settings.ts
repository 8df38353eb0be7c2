import Constants from "expo-constants";

/**
 * Settings of the build, from the environment. Every one may be missing: the feature
 * that needs it is then off. Each is named in full, because the bundler fills them in by name.
 */
export const BACKEND_ORIGIN = address(process.env.EXPO_PUBLIC_BACKEND_ORIGIN);
export const CONTENT_API_BASE = contentRoot(process.env.EXPO_PUBLIC_CONTENT_ORIGIN);

/** The forms under which the two addresses are kept in stored keys and cached records. */
export const LEGACY_BACKEND_ORIGIN = address(process.env.EXPO_PUBLIC_LEGACY_BACKEND_ORIGIN) || BACKEND_ORIGIN;
export const LEGACY_CONTENT_API_BASE =
  contentRoot(process.env.EXPO_PUBLIC_LEGACY_CONTENT_ORIGIN) || CONTENT_API_BASE;

/** The site whose links open the app, without scheme: "example.org". */
export const webHost = (process.env.EXPO_PUBLIC_WEB_HOST ?? "").trim();

/** The app's page in the store that this build is for. */
export const STORE_LISTING_URL = process.env.EXPO_PUBLIC_STORE_LISTING_URL?.trim() ?? "";
export const APP_STORE_ID = process.env.EXPO_PUBLIC_APP_STORE_ID?.trim() ?? "";
export const PLAY_STORE_HOST = process.env.EXPO_PUBLIC_PLAY_STORE_HOST?.trim() || "play.google.com";
export const APP_STORE_HOST = process.env.EXPO_PUBLIC_APP_STORE_HOST?.trim() || "apps.apple.com";

export const GOOGLE_WEB_CLIENT_ID = process.env.EXPO_PUBLIC_GOOGLE_WEB_CLIENT_ID?.trim() ?? "";
export const GOOGLE_IOS_CLIENT_ID = process.env.EXPO_PUBLIC_GOOGLE_IOS_CLIENT_ID?.trim() ?? "";
/** The only origin whose sign-in page the account service may send the user to. */
export const APPLE_SIGN_IN_ORIGIN =
  address(process.env.EXPO_PUBLIC_APPLE_SIGN_IN_ORIGIN) || "https://appleid.apple.com";

/** "file name=SHA-256" of each published film of the permission guide, with commas between. */
export const PROTECTION_GUIDE_DIGESTS: string = process.env.EXPO_PUBLIC_PROTECTION_GUIDE_DIGESTS ?? "";

/** The app's project at the push service. */
export const PUSH_PROJECT_ID = process.env.EXPO_PUBLIC_PUSH_PROJECT_ID?.trim() ?? "";

export const ERROR_REPORTING_DSN = process.env.EXPO_PUBLIC_ERROR_REPORTING_DSN?.trim() ?? "";
export const APP_ENVIRONMENT = process.env.EXPO_PUBLIC_APP_ENVIRONMENT;

export const APP_VERSION = Constants.expoConfig?.version ?? "0.0.0";

function address(value: string | undefined): string {
  return (value ?? "").trim().replace(/\/+$/, "");
}

function contentRoot(value: string | undefined): string {
  const origin = address(value);
  return origin && `${origin}/wp-json/vererazu/v1`;
}
