import { BACKEND_ORIGIN, webHost } from "@/core/settings";

/** Null where no page would answer: the backend has none for rooms, so its place is taken by the web host. */
export function roomLink(shareBase: string | null, code: string): string | null {
  const base = shareBase === BACKEND_ORIGIN ? webHost && `https://${webHost}` : shareBase;
  return base ? `${base}/${code}` : null;
}
