/**
 * Splits a line into spans that are strong or not by pairing its bold markers. The text between
 * and inside the pairs also loses its leftover markers, so the spans joined together are the line
 * as plain words.
 */
export interface Span {
  text: string;
  strong: boolean;
}

/** More underscores in a row are a blank to be filled in. */
const UNDERSCORES = "(?<!_)__(?!_)";
/**
 * The lazy groups end at the nearest marker of the same sort; only one of the two is filled for a
 * pair.
 */
const BOLD_PAIR = new RegExp(`\\*\\*([^]+?)\\*\\*|${UNDERSCORES}([^]+?)${UNDERSCORES}`, "g");
const BOLD_MARKER = new RegExp(`\\*\\*|${UNDERSCORES}`, "g");
const EMPHASIS = /(^|[\s(])[*_]([^*_\s][^*_]*)[*_](?=[\s).,،؛:!?؟]|$)/g;

/** Bold pairs become strong spans; all other emphasis only loses its markers. */
export function markupSpans(line: string): Span[] {
  const spans: Span[] = [];
  let cursor = 0;
  for (const pair of line.matchAll(BOLD_PAIR)) {
    spans.push(
      { text: withoutMarkers(line.slice(cursor, pair.index)), strong: false },
      { text: withoutMarkers(pair[1] ?? pair[2] ?? ""), strong: true },
    );
    cursor = pair.index + pair[0].length;
  }
  spans.push({ text: withoutMarkers(line.slice(cursor)), strong: false });
  // "**a**" makes empty spans before and after its strong one; they are dropped here.
  return spans.filter((span) => span.text);
}

export function withoutMarkup(line: string): string {
  return textOf(markupSpans(line));
}

export function textOf(spans: readonly Span[]): string {
  return spans.map((span) => span.text).join("");
}

function withoutMarkers(text: string): string {
  if (!/[`*_]/.test(text)) return text;
  // Backticks go first, so that emphasis directly inside them is at an edge the pattern accepts:
  // "`*a*`" becomes "*a*", then "a". Bold markers without a partner go last.
  return text.replaceAll("`", "").replace(EMPHASIS, "$1$2").replace(BOLD_MARKER, "");
}
