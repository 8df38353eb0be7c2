import type { Transcript, TranscriptItem } from "@/chat/engine/transcript";
import type { WylaLink } from "@/chat/workflow/chatCards";
import { linkRows } from "./linkRows";

/** The id of the user's message until the conversation holds it. */
export const PENDING = "pending";
/** Begins the id of a row that is kept only for the companion to know of. */
export const MEMORY_PREFIX = "cards-memory:";

/** A quiz's row holds its right answers. */
const HIDDEN_PREFIXES = ["quiz:", "quiz-result:", MEMORY_PREFIX];
/** All that the history keeps of a message. */
const KEPT_CHARACTERS = 2000;

export interface PendingMessage {
  text: string;
  /** The conversation's rows before it. */
  known: ReadonlySet<string>;
  images: readonly string[];
}

/** The rows that the user reads. */
export function visibleRows(transcript: Transcript, links: readonly WylaLink[] = []): TranscriptItem[] {
  return transcript.filter(({ id, text }) => {
    if (HIDDEN_PREFIXES.some((prefix) => id.startsWith(prefix))) return false;
    if (!id.startsWith("receipt:")) return true;
    const answerId = id.replace("receipt:", "answer:");
    const answer = transcript.find((row) => row.id === answerId);
    if (!answer) return true;
    const link = links.find(({ at, kind }) => at === answerId && kind === "result");
    return !isSameText(answer.text, text) && !(link && isToldByCards(text, link));
  });
}

export function pendingMessage(
  transcript: Transcript,
  text: string,
  images: readonly string[],
): PendingMessage {
  const known = new Set(transcript.map(({ id }) => id));
  // A message whose answer was lost stands there already, and its repetition gets the same row.
  const last = visibleRows(transcript).at(-1);
  if (last?.role === "user" && isSameText(last.text, text)) known.delete(last.id);
  return { text, known, images };
}

export function rowOf({ text, known }: PendingMessage, rows: Transcript): TranscriptItem | undefined {
  return rows.find((row) => row.role === "user" && !known.has(row.id) && isSameText(row.text, text));
}

/** The user's last line before that one; with null, the last of all. */
export function questionBefore(lines: Transcript, lineId: string | null): TranscriptItem | undefined {
  const end = lineId === null ? lines.length : lines.findIndex(({ id }) => id === lineId);
  return lines.slice(0, Math.max(0, end)).findLast(({ role }) => role === "user");
}

/** An accepted proposal turns into its receipt, whose row may still have something to add. */
function isToldByCards(text: string, link: WylaLink): boolean {
  const told = linkRows(link).flatMap(({ kicker, title, meta }) => [kicker, title, meta]);
  return !/[\p{L}\p{N}]/u.test(told.reduce((rest, words) => rest.replace(words, ""), text));
}

function isSameText(one: string, other: string): boolean {
  return one.slice(0, KEPT_CHARACTERS) === other.slice(0, KEPT_CHARACTERS);
}
