import type { WylaPlan } from "@/chat/plans/wylaPlan";

export interface QuizQuestion {
  question: string;
  /** Two to four, all different. */
  choices: string[];
  correct: number;
  /** May be empty. */
  reason: string;
}

/** What stands in "3.14", "5:30", "-3", "5 - 3", "أ - ب" and "-x" is the answer's own. */
const LIST_MARKER =
  /^(?:[أابجدa-d](?!\s*[:\-–]\s*\d*[أابجدa-d](?![\p{L}\p{M}]))\s*[).:\-–]|\d(?!\s+[:\-–]\s+\d)\s*[).:\-–](?!\d)|-(?!\d|\p{L}(?![\p{L}\p{M}]))|•)/iu;
/** What the marker of each place may begin with. */
const MARKS = ["أاa1-•", "بb2-•", "جc3-•", "دd4-•"];

/** The questions of a plan that can be asked and marked. */
export function quizQuestions({ actions }: Pick<WylaPlan, "actions">): QuizQuestion[] {
  return actions.flatMap(({ kind, args }) => {
    if (kind !== "quiz.ask") return [];
    const question = args.text?.trim() ?? "";
    const lines = (args.notes ?? "").split("\n").map((line) => line.trim());
    const choices = withoutMarkers(lines.filter(Boolean));
    const correct = Number(args.value) - 1;
    const canChoose = choices.length >= 2 && choices.length <= 4 && new Set(choices).size === choices.length;
    if (!question || !canChoose || choices[correct] === undefined) return [];
    return { question, choices, correct, reason: args.criteria?.trim() ?? "" };
  });
}

/** One line alone may be algebra: a list has markers only if each line has that of its place. */
function withoutMarkers(lines: string[]): string[] {
  const bare = lines.map((line, at) =>
    MARKS[at]?.includes(line.charAt(0).toLowerCase()) ? line.replace(LIST_MARKER, "").trim() : line,
  );
  const isList = bare.every((text, at) => text && text !== lines[at]);
  // Alike without their letters, "a - 2" and "b - 2" are algebra too.
  const isAlgebra = new Set(bare).size < bare.length && lines.every((line) => /^\S\s*[-–]/.test(line));
  return isList && !isAlgebra ? bare : lines;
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
