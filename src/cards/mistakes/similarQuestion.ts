/*
 * Checks a question written by the companion and turns it, with the user's choice, into a
 * `MistakeItem` that can be saved like other mistakes. A fault in the question, choices or answer
 * refuses the whole.
 */
import { CARD_LIMITS } from "@/cards/content/cardContent";
import { SELF_TEST_LIMITS } from "@/cards/selftests/selfTestFormat";
import { asArray, asFields, asInteger } from "@/core/parse";
import type { MistakeItem } from "./mistakeCard";
import { cleanValue } from "./photoMistake";

/** A question that the companion writes round the same trap as a mistake. */
export interface SimilarQuestionData {
  question: string;
  choices: readonly string[];
  answer: number;
  /** The tempting wrong choice. */
  trap: number | null;
  why: string;
}

export function parseSimilarQuestion(value: unknown): SimilarQuestionData | null {
  const fields = asFields(value) ?? {};
  const question = cleanValue(fields.question, CARD_LIMITS.front);
  const choices = (asArray(fields.choices) ?? []).map((choice) =>
    cleanValue(choice, SELF_TEST_LIMITS.option),
  );
  const answer = asInteger(fields.answer, 0, choices.length - 1);
  if (!question || answer === null || choices.length < 2 || choices.length > SELF_TEST_LIMITS.options)
    return null;
  // Compares the cleaned choices, so two that become equal by cleaning or cutting count as
  // duplicates.
  if (choices.includes("") || new Set(choices).size < choices.length) return null;
  // A trap that points at the right answer is dropped, but the question stays.
  const trap = fields.trap === answer ? null : asInteger(fields.trap, 0, choices.length - 1);
  return { question, choices, answer, trap, why: cleanValue(fields.why, SELF_TEST_LIMITS.explain) };
}

export function similarMistakeItem(
  requestId: string,
  similar: SimilarQuestionData,
  chosen: number,
): MistakeItem {
  const { question, choices, answer, why } = similar;
  // `SOURCE_KEY` allows 64 characters after `n:`, and `s-` takes two, which leaves 62 for the
  // request id.
  return { key: `n:s-${requestId}`, question, options: choices, correct: answer, chosen, explain: why };
}
