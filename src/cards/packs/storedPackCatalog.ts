/*
 * Keeps the server's catalog answer as it came, inside a record with a version, and parses it anew
 * at each load. The body text links loading and saving: the caller hands back the last one, and an
 * equal answer is not written again.
 */
import { asFields, parseJson } from "@/core/parse";
import { keyValueStore } from "@/platform/keyValue";
import { type PackCatalog, parsePackCatalog } from "./packCatalog";

export const PACK_CATALOG_KEY = "@ostrel/cards/pack-catalog/v1";

export interface StoredPackCatalog {
  catalog: PackCatalog;
  /** The server's answer as JSON text, to tell whether a later one differs. */
  body: string;
}

export function parseStoredPackCatalog(text: string | null): StoredPackCatalog | null {
  const { version, payload } = asFields(parseJson(text ?? "")) ?? {};
  // A record of another version reads as nothing stored.
  const catalog = version === 1 ? parsePackCatalog(payload) : null;
  return catalog && { catalog, body: JSON.stringify(payload) };
}

export function loadStoredPackCatalog(): Promise<StoredPackCatalog | null> {
  return keyValueStore.getItem(PACK_CATALOG_KEY).then(parseStoredPackCatalog, () => null);
}

/** Answers the body that is stored afterwards. */
export async function saveStoredPackCatalog(
  payload: unknown,
  lastBody: string | null,
  savedAt = Date.now(),
): Promise<string | null> {
  const body = JSON.stringify(payload);
  // Skipping the write also leaves the earlier savedAt in place.
  if (body === lastBody) return body;
  // After a failed write the old body is answered, so the same payload is tried again next time.
  return keyValueStore.setItem(PACK_CATALOG_KEY, JSON.stringify({ version: 1, savedAt, payload })).then(
    () => body,
    () => lastBody,
  );
}

export function clearStoredPackCatalog(): Promise<void> {
  return keyValueStore.removeItem(PACK_CATALOG_KEY).catch(() => undefined);
}
