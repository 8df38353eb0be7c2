import { asServerAddress } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";

/** Trimmed, then cut; empty for anything that is no text. */
export function contentText(value: unknown, limit = 160): string {
  return typeof value === "string" ? cutText(value.trim(), limit) : "";
}

/** "constructor" and "__proto__" pass too, so ids are keys of maps, never of plain objects. */
export function contentId(value: unknown): string | null {
  return typeof value === "string" && /^[\w-]{1,80}$/.test(value) ? value : null;
}

export function contentRevision(value: unknown): string | null {
  return typeof value === "string" && /^[\w.-]{1,80}$/.test(value) ? value : null;
}

/** A server's address without a user name, which could make it look like another site's. */
export function contentUrl(value: unknown): string | null {
  const address = asServerAddress(value, 4096);
  if (address === null) return null;
  const { username, password } = new URL(address);
  return username || password ? null : address;
}

/** Without the nulls; of those that share an id, the first. */
export function firstOfEachId<T extends { id: string }>(records: readonly (T | null)[]): T[] {
  const byId = new Map<string, T>();
  for (const record of records) if (record && !byId.has(record.id)) byId.set(record.id, record);
  return [...byId.values()];
}
