import type { WylaPlan } from "@/chat/plans/wylaPlan";

export interface QuizQuestion {
  question: string;
  /** Two to four, all different. */
  choices: string[];
  correct: number;
  /** May be empty. */
  reason: string;
}

/** Before a digit, a digit or a dash is the answer's own: "3.14", "5:30", "-3", "5 - 3". */
const LIST_MARKER = /^(?:[أابجدهـa-d]\s*[).:\-–]|\d(?!\s+[:\-–]\s+\d)\s*[).:\-–](?!\d)|-(?!\d)|•)/i;

/** The questions of a plan that can be asked and marked. */
export function quizQuestions({ actions }: Pick<WylaPlan, "actions">): QuizQuestion[] {
  return actions.flatMap(({ kind, args }) => {
    if (kind !== "quiz.ask") return [];
    const question = args.text?.trim() ?? "";
    const choices = (args.notes ?? "")
      .split("\n")
      .map((line) => line.trim().replace(LIST_MARKER, "").trim())
      .filter(Boolean);
    const correct = Number(args.value) - 1;
    const canChoose = choices.length >= 2 && choices.length <= 4 && new Set(choices).size === choices.length;
    if (!question || !canChoose || choices[correct] === undefined) return [];
    return { question, choices, correct, reason: args.criteria?.trim() ?? "" };
  });
}

/** What the conversation's history keeps of a quiz. */
export function quizMemory(questions: readonly QuizQuestion[]): string {
  return questions
    .map(({ question, choices, correct }, at) => `${at + 1}. ${question} — ${choices[correct]}`)
    .join("\n");
}

const NAMES_THE_ANSWER = /^\s*(?:ال)?(?:إجابة|جواب)\s+(?:ال)?صحيحة?\s*[:：،\-–]\s*/;

/** Without an opening "the right answer:", which the line above it has just said. */
export function bareReason(reason: string): string {
  return reason.replace(NAMES_THE_ANSWER, "") || reason;
}
