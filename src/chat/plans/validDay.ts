/** A real day of the years 2000 to 2099, as YYYY-MM-DD. */
export function validDay(text: unknown): text is string {
  const parts = typeof text === "string" ? /^(20\d\d)-(\d\d)-(\d\d)$/.exec(text) : null;
  if (!parts) return false;
  const day = new Date(Date.UTC(Number(parts[1]), Number(parts[2]) - 1, Number(parts[3])));
  return day.toISOString().slice(0, 10) === text;
}
