/*
 * Boils a transcript down to a small JSON string, walking back from its newest row and pairing a
 * reply with the nearest user row before it.
 */
import type { Transcript } from "@/chat/engine/transcript";

const MAX_PAIRS = 3;
const MAX_CHARACTERS = 690;

interface Exchange {
  question: string;
  answer: string;
}

/** The last questions and answers, short enough to travel with the next call. */
export function exchangeMemory(history: Transcript): string {
  let pairs: Exchange[] = [];
  let end = history.length;
  const lastBefore = (role: string, limit: number) =>
    history.findLastIndex((row, index) => index < limit && row.role === role);
  const brief = (index: number, most: number) =>
    history[index]!.text.replace(/\s+/g, " ").trim().slice(0, most);
  while (pairs.length < MAX_PAIRS) {
    const answerAt = lastBefore("assistant", end);
    end = lastBefore("user", answerAt);
    if (end < 0) break;
    const pair = { question: brief(end, 120), answer: brief(answerAt, 180) };
    // `end` has already moved back, so skipping a blank pair still brings the loop nearer its end.
    if (!pair.question || !pair.answer) continue;
    // One full pair takes 327 characters as JSON (120 + 180 + 27), so two come to 657 and fit,
    // while a third would make 985.
    if (written([pair, ...pairs]).length > MAX_CHARACTERS) break;
    pairs = [pair, ...pairs];
  }
  return pairs.length > 0 ? written(pairs) : "";
}

function written(pairs: Exchange[]): string {
  return JSON.stringify(pairs.length === 1 ? pairs[0] : pairs);
}
