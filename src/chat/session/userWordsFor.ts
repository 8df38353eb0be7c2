import type { Transcript } from "@/chat/engine/transcript";
import type { Call } from "./call";

const TRANSCRIPT_WAIT_MS = 3000;

/** Two transcripts of the same speech differ in marks and spaces. */
const lettersOf = (text: string) => text.replace(/[^\p{L}\p{N}]/gu, "").toLowerCase();

/**
 * The user's own rows that the service says a plan came from, the newest and fewest that hold its
 * `sourceText`. Empty unless they hold the evidence word for word: the service's text proves nothing.
 */
export function userWordsFor(rows: Transcript, sourceText: string, evidence: string): string {
  const sought = lettersOf(sourceText) || lettersOf(evidence);
  if (!sought) return "";
  const letters = rows.map(({ text }) => lettersOf(text));
  const holds = (from: number, to: number) => letters.slice(from, to).join("").includes(sought);
  const first = rows.findLastIndex((_, index) => holds(index, rows.length));
  if (first < 0) return "";
  const last = rows.findIndex((_, index) => holds(first, index + 1));
  const words = rows
    .slice(first, last + 1)
    .map(({ text }) => text.trim())
    .join(" ");
  return words.includes(evidence.trim()) ? words : "";
}

/** A plan may overtake the transcript of the words that asked for it. */
export function awaitUserWords(call: Call, sourceText: string, evidence: string): Promise<string> {
  const find = () => userWordsFor(call.userRows.get(), sourceText, evidence);
  return new Promise((resolve) => {
    const timer = setTimeout(finish, TRANSCRIPT_WAIT_MS);
    const stops = [call.userRows.subscribe(look), call.isOver.subscribe(look)];
    function look() {
      if (call.isOver.get() || find()) finish();
    }
    function finish() {
      clearTimeout(timer);
      stops.forEach((stop) => stop());
      resolve(find());
    }
    look();
  });
}
