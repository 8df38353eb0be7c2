import { RELATION_SYMBOLS } from "./characters";
import { findIsolates, SHORT_FORMULA } from "./isolateLatin";
import type { Span } from "./markupSpans";

export type LinePart = { spans: Span[] } | { formula: string };

const RELATION = new RegExp(`[${RELATION_SYMBOLS}]`);

/** A long equation would wrap inside an Arabic line and read backwards, so it gets a line of its own. */
export function liftEquations(spans: readonly Span[]): LinePart[] {
  const parts: LinePart[] = [];
  let pending: Span[] = [];
  let hasText = false;
  for (const { text, strong } of spans) {
    let cursor = 0;
    for (const { start, end } of findIsolates(text)) {
      const inner = text.slice(start + 1, end - 1);
      if (inner.length <= SHORT_FORMULA || !RELATION.test(inner)) continue;
      const before = text.slice(cursor, start).trimEnd();
      if (!hasText && !before) continue;
      if (before) pending.push({ text: before, strong });
      parts.push({ spans: pending }, { formula: inner.replaceAll("\u00A0", " ").trim() });
      pending = [];
      hasText = false;
      cursor = text.length - afterEquation(text.slice(end)).length;
    }
    const rest = text.slice(cursor);
    if (rest) pending.push({ text: rest, strong });
    hasText ||= rest.trim() !== "";
  }
  return hasText ? [...parts, { spans: pending }] : parts;
}

/** The punctuation that ended the equation must not begin the next line. */
export function afterEquation(text: string): string {
  return text.replace(/^[\s،؛,;.]+/, "");
}
