/*
 * Tests a link against the host, path and app id expected for the given platform.
 */
import { APP_STORE_HOST, APP_STORE_ID, PLAY_STORE_HOST } from "@/core/settings";
import type { StorePlatform } from "@/platform/installedApp";
import { asOutsideUrl } from "@/settings/frame/asOutsideUrl";

const APPLICATION_ID = "com.vardel.vererazu";

/** Whether a link leads to this app's own listing, and to no other. */
export function isAppStoreUrl(value: unknown, platform: StorePlatform): value is string {
  const url = asOutsideUrl(value);
  if (!url || url.hash) return false;
  if (platform === "ios") {
    // Without a configured id the suffix would shrink to "/id", so that case is refused outright.
    const isOwn = Boolean(APP_STORE_ID) && url.pathname.replace(/\/$/, "").endsWith(`/id${APP_STORE_ID}`);
    return url.hostname === APP_STORE_HOST && isOwn;
  }
  // A repeated id or a key such as "id[0]" would leave open which app is meant.
  const ids = url.searchParams.getAll("id");
  return (
    url.hostname === PLAY_STORE_HOST &&
    url.pathname === "/store/apps/details" &&
    ![...url.searchParams.keys()].some((key) => key.startsWith("id[")) &&
    ids.length === 1 &&
    ids[0] === APPLICATION_ID
  );
}
