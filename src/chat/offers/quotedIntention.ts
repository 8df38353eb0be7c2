/** An intention on one line, short enough to be quoted in a sentence. */
export function quotedIntention(text: string, limit = 60): string {
  const line = text.replace(/\s+/g, " ").trim();
  if (line.length <= limit) return line;
  // Half an emoji would be drawn as a box.
  const start = line.slice(0, limit - 1).replace(/[\uD800-\uDBFF]$/, "");
  return `${start.trimEnd()}…`;
}
