import { cutText } from "@/core/texts/cutText";

const oneLine = (text: string) => text.replace(/\s+/g, " ").trim();

/** The end of a long text, from the start of a word where one is near. */
export function liveCaption(text: string, max = 140): string {
  const line = oneLine(text);
  if (line.length <= max) return line;
  const end = line.slice(-max);
  const space = end.indexOf(" ");
  return `…${(space >= 0 && space < 24 ? end.slice(space + 1) : end).trimStart()}`;
}

/** The last sentence; a short one keeps the one before it. */
export function spokenSentence(text: string, max = 90): string {
  const line = oneLine(text);
  const sentences = (line.match(/[^.!?؟。]+[.!?؟。]*/g) ?? [line]).map((sentence) => sentence.trim());
  return liveCaption(sentences.slice(sentences.at(-1)!.length < 24 ? -2 : -1).join(" "), max);
}

/** The first two sentences. */
export function briefAnswer(text: string): string {
  const line = oneLine(text);
  const sentences = (line.match(/[^.!?؟。]+[.!?؟。]?/g) ?? [line]).map((sentence) => sentence.trim());
  const brief = sentences.slice(0, 2).join(" ").trim();
  return brief.length > 160 ? `${cutText(brief, 157).trimEnd()}…` : brief;
}
