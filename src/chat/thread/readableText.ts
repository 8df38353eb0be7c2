import { readableTranscript } from "@/chat/engine/transcript";

/** No text holds it: Unicode keeps it for a program's own use. */
const BRACKET = "\ufdd0";
const OPENING = /```|`|\$\$|\$|\\\[|\\\(/g;
const CLOSING: Record<string, string> = { "\\[": "\\]", "\\(": "\\)" };

/** A line as it is read: without the voice's stage directions, which in code and formulas are indexes. */
export function readableText(text: string): string {
  if (!text.includes("[")) return readableTranscript(text);
  return readableTranscript(hideIndexes(text)).replaceAll(BRACKET, "[");
}

function hideIndexes(text: string): string {
  let result = "";
  let done = 0;
  for (const { 0: opening, index } of text.matchAll(OPENING)) {
    if (index < done) continue;
    const end = endOfSpan(text, opening, index + opening.length);
    if (end === null) continue;
    result += text.slice(done, index) + text.slice(index, end).replaceAll("[", BRACKET);
    done = end;
  }
  return result + text.slice(done);
}

function endOfSpan(text: string, opening: string, from: number): number | null {
  const closing = CLOSING[opening] ?? opening;
  const at = text.indexOf(closing, from);
  // A block that is still being written is code already.
  if (at < 0) return opening === "```" ? text.length : null;
  const isInline = opening.length === 1;
  return isInline && text.slice(from, at).includes("\n") ? null : at + closing.length;
}
