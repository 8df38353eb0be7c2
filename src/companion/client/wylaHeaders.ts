import { clamp } from "@/core/clamp";
import { clientIdentityHeaders } from "@/core/requests/apiSource";

export function wylaHeaders(): Record<string, string> {
  return {
    ...clientIdentityHeaders(),
    "X-Wyla-Tz-Offset": String(tzOffsetMinutes()),
    "X-Wyla-Billing": "2",
    "X-Wyla-Taste": "use",
  };
}

/** East of UTC: the service ends the day's allowance at the user's midnight. */
export function tzOffsetMinutes(date = new Date()): number {
  const offset = Math.round(-date.getTimezoneOffset());
  return Number.isFinite(offset) ? clamp(offset, -720, 840) : 180;
}
