/** Trimmed text of a server's record; null when blank or longer than `limit` before trimming. */
export function shortText(value: unknown, limit: number): string | null {
  return typeof value === "string" && value.length <= limit ? value.trim() || null : null;
}
