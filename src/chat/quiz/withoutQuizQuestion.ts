/*
 * Drops the closing question of a reply when it matches the quiz's first question, comparing both
 * without spaces, dressing marks and trailing punctuation.
 */
import type { QuizQuestion } from "./quizQuestions";

const DRESSING = /[\u064B-\u0652\u2066-\u2069\u200E\u200F\u0640\s«»"'*_`${}^]/g;
const END_MARKS = "؟?.:،,!";
const SENTENCE_ENDS = "\n:.!؟?";

/** A reply that ends by asking the quiz's first question loses it: the card under it asks the same. */
export function withoutQuizQuestion(text: string, questions: readonly QuizQuestion[]): string {
  const question = comparable(questions[0]?.question ?? "");
  if (!question) return text;
  const reply = text.trimEnd();
  for (let start = reply.length - 1; start >= 0; start--) {
    // Only starts right after a sentence end are tried, so a question that is merely part of a
    // longer sentence stays.
    if (start > 0 && !SENTENCE_ENDS.includes(reply.charAt(start - 1))) continue;
    const tail = comparable(reply.slice(start));
    if (tail === question) return reply.slice(0, start).trimEnd();
    if (tail.length > question.length) break;
  }
  return text;
}

function comparable(text: string): string {
  // Subscript digits become plain ones, "₂" (0x2082) giving "2", so H₂O equals H2O.
  const bare = text
    .replace(/[\u2080-\u2089]/g, (digit) => String(digit.charCodeAt(0) - 0x2080))
    .replace(DRESSING, "");
  let end = bare.length;
  while (end > 0 && END_MARKS.includes(bare.charAt(end - 1))) end--;
  return bare.slice(0, end);
}
