/** A piece of a front; `hidden` is what the learner has to recall. */
export interface ClozePart {
  text: string;
  hidden: boolean;
}

const MARK = /\{\{([^{}]+)\}\}/g;

/** Splits a front at its {{marks}}; a mark of blanks vanishes. */
export function clozeParts(text: string): ClozePart[] {
  const parts: ClozePart[] = [];
  let end = 0;
  for (const mark of text.matchAll(MARK)) {
    parts.push({ text: text.slice(end, mark.index), hidden: false });
    parts.push({ text: mark[1]!.trim(), hidden: true });
    end = mark.index + mark[0].length;
  }
  parts.push({ text: text.slice(end), hidden: false });
  return parts.filter((part) => part.text !== "");
}

/** Makes a mark of the selection; an empty one gets its cursor between the braces. */
export function wrapCloze(text: string, a: number, b: number): { text: string; cursor: number } {
  const start = Math.max(0, Math.min(a, b, text.length));
  const end = Math.max(start, Math.min(Math.max(a, b), text.length));
  const selected = text.slice(start, end).trim();
  const mark = `{{${selected}}}`;
  return {
    text: text.slice(0, start) + mark + text.slice(end),
    cursor: start + (selected ? mark.length : 2),
  };
}
