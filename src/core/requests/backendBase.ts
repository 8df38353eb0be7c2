import { asServerAddress } from "@/core/parse";
import { BACKEND_ORIGIN } from "@/core/settings";

/** The backend's address; null when none is set, or one to which no token may be sent. */
export function backendBase(): string | null {
  return asServerAddress(BACKEND_ORIGIN) ? BACKEND_ORIGIN : null;
}
