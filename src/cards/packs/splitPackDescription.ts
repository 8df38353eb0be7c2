import { firstStrongIsolate } from "@/core/texts/direction";

const LATIN_RUN = /[A-Za-z][A-Za-z0-9./:_\-+ ]*[A-Za-z0-9/]|[A-Za-z]/g;

/** The credits begin with the first later sentence that holds a Latin letter: a source, a licence. */
export function splitPackDescription(text: string): { summary: string; credits: string } {
  const sentences = text
    .replace(/([.؛!?؟])\s+/g, "$1\n")
    .split(/[\r\n]/)
    .map((sentence) => sentence.trim())
    .filter(Boolean);
  const start = sentences.findIndex((sentence, place) => place > 0 && /[A-Za-z]/.test(sentence));
  if (start < 0) return { summary: text.trim(), credits: "" };
  return {
    summary: sentences.slice(0, start).join(" "),
    credits: sentences.slice(start).join(" ").replace(LATIN_RUN, firstStrongIsolate),
  };
}
