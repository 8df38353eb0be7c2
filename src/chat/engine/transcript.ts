import { cutText } from "@/core/texts/cutText";

export interface TranscriptItem {
  id: string;
  role: "user" | "assistant";
  text: string;
}

export type Transcript = readonly TranscriptItem[];

export const MAX_ROWS = 60;
export const MAX_ROW_CHARACTERS = 12_000;

/** A row with the same id gives way to the new one, which comes last. */
export function appendTranscript(items: Transcript, item: TranscriptItem): Transcript {
  const text = cutText(item.text, MAX_ROW_CHARACTERS);
  if (!text.trim()) return items;
  return [...items.filter(({ id }) => id !== item.id), { ...item, text }].slice(-MAX_ROWS);
}

/** A row with the same id is replaced where it stands. */
export function mergeTranscripts(items: Transcript, newer: Transcript): Transcript {
  return [...new Map([...items, ...newer].map((item) => [item.id, item])).values()].slice(-MAX_ROWS);
}

const TAG = /\[[a-z][a-z0-9_]*\](?!\()[ \t]*/g;
const CLINGING_PUNCTUATION = /[.,،؛؟!?:;)\]»…]/;

/** Without the marks for the voice, such as "[laughs]", and without what a cut left of a letter. */
export function readableTranscript(raw: string): string {
  const text = raw.replaceAll("\uFFFD", "");
  let readable = "";
  let from = 0;
  for (const { 0: tag, index } of text.matchAll(TAG)) {
    // Walked by hand: a pattern for the blanks before a tag is slow on a long run of them.
    let start = index;
    while (start > from && " \t".includes(text[start - 1]!)) start -= 1;
    const end = index + tag.length;
    const hadSpace = start < index || !tag.endsWith("]");
    const isBetweenWords = start > 0 && end < text.length && !CLINGING_PUNCTUATION.test(text[end]!);
    readable += text.slice(from, start) + (hadSpace && isBetweenWords ? " " : "");
    from = end;
  }
  return readable + text.slice(from);
}
