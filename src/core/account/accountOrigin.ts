import { asUrl, isServerUrl } from "@/core/parse";
import { BACKEND_ORIGIN } from "@/core/settings";
import { AccountServiceError } from "./accountServiceError";

/** Fails with "not-configured" unless the setting is a server's bare origin. */
export function accountOrigin(): string {
  const url = asUrl(BACKEND_ORIGIN);
  if (!isServerUrl(url) || url.username || url.password || url.pathname !== "/" || url.search || url.hash) {
    throw new AccountServiceError("not-configured");
  }
  return url.origin;
}
