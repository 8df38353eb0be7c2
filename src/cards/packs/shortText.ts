/** Trimmed text of a server's record; null when blank or longer than `limit` before trimming. */
export function shortText(value: unknown, limit: number): string | null {
  return typeof value === "string" && value.length <= limit ? value.trim() || null : null;
}

/** Drops later entries with a key that an earlier one has. */
export function uniqueBy<T>(items: Iterable<T>, keyOf: (item: T) => string): T[] {
  const found = new Map<string, T>();
  for (const item of items) if (!found.has(keyOf(item))) found.set(keyOf(item), item);
  return [...found.values()];
}
