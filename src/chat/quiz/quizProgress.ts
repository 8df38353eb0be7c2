/*
 * Models a quiz as a list of rounds and moves it forward with pure functions: each step returns a
 * new progress, or the same object if the step is out of turn. A quiz runs from startQuiz through
 * answerQuiz and nextQuizQuestion in alternation until roundFinished holds; retryMistakes then
 * adds a round of the missed items. Rounds hold positions and no texts, so scoring and listing
 * mistakes need the questions too. A stored progress has to pass progressFits before it is played.
 */
import type { QuizQuestion } from "./quizQuestions";

/**
 * Counts the first round too, so the sixth retry is the first to push out the oldest round.
 */
export const QUIZ_ROUNDS_KEPT = 6;

export interface QuizRound {
  /** Positions in the quiz's questions, in the order asked. */
  items: number[];
  /** For each item the chosen choice, or null. */
  answers: (number | null)[];
  /** The item that is shown. */
  index: number;
}

export interface QuizProgress {
  /** The line that the quiz stands under. */
  at: string;
  /** The last is the current one; those after the first retry mistakes. */
  rounds: QuizRound[];
  /**
   * Belongs to the progress and not to a round, so it stays set through a later retry.
   */
  savedCards?: boolean;
}

export interface QuizMistake extends QuizQuestion {
  chosen: number | null;
}

type Questions = readonly QuizQuestion[];

function roundOver(items: number[]): QuizRound {
  return { items, answers: items.map(() => null), index: 0 };
}

function withRound(progress: QuizProgress, round: QuizRound): QuizProgress {
  // Copies the list with its last round replaced. On an empty list this would throw, so both
  // callers first make sure that there is a round.
  return { ...progress, rounds: progress.rounds.with(-1, round) };
}

export function startQuiz(at: string, count: number): QuizProgress {
  // A count of 2 gives the items 0 and 1, two open answers and index 0.
  return { at, rounds: [roundOver(Array.from({ length: count }, (_, item) => item))] };
}

export function currentRound(progress: QuizProgress): QuizRound | undefined {
  return progress.rounds.at(-1);
}

export function roundFinished({ answers, index }: QuizRound): boolean {
  // The last answer is enough to look at, since nextQuizQuestion does not leave an open item
  // behind. An empty round is never finished: index 0 is not -1.
  return index === answers.length - 1 && answers[index] != null;
}

export function answerQuiz(progress: QuizProgress, choice: number): QuizProgress {
  const round = currentRound(progress);
  // Only null takes an answer. A choice once made stands, and undefined, from a missing round or
  // an index out of range, is refused too.
  if (round?.answers[round.index] !== null) return progress;
  return withRound(progress, { ...round, answers: round.answers.with(round.index, choice) });
}

export function nextQuizQuestion(progress: QuizProgress): QuizProgress {
  const round = currentRound(progress);
  // The second check keeps the index from running past the last item.
  if (round?.answers[round.index] == null || roundFinished(round)) return progress;
  return withRound(progress, { ...round, index: round.index + 1 });
}

export function roundScore({ items, answers }: QuizRound, questions: Questions): number {
  return items.filter((item, at) => answers[at] === questions[item]?.correct).length;
}

export function roundMistakes({ items, answers }: QuizRound, questions: Questions): number[] {
  // An open answer is no mistake, although it does not count towards the score either.
  return items.filter((item, at) => answers[at] != null && answers[at] !== questions[item]?.correct);
}

export function retryMistakes(progress: QuizProgress, questions: Questions): QuizProgress {
  const round = currentRound(progress);
  const mistakes = round && roundFinished(round) ? roundMistakes(round, questions) : [];
  // Without this, a round with no mistakes would be followed by one without items.
  if (mistakes.length === 0) return progress;
  return { ...progress, rounds: [...progress.rounds, roundOver(mistakes)].slice(-QUIZ_ROUNDS_KEPT) };
}

/** The round's missed questions, each with what was chosen. */
export function quizMistakes(questions: Questions, round: QuizRound): QuizMistake[] {
  return roundMistakes(round, questions).flatMap((item) => {
    const question = questions[item];
    // The item is a position in the quiz, while answers follow the round: with items 1 and 0, the
    // answer to item 0 is the second. The search relies on a round holding no item twice.
    return question ? { ...question, chosen: round.answers[round.items.indexOf(item)] ?? null } : [];
  });
}

export function choiceText({ choices }: QuizQuestion, choice: number | null): string {
  return choice === null ? "" : (choices[choice] ?? "");
}

export function mistakesMessage(
  questions: Questions,
  round: QuizRound,
  wording: { intro: string; item(question: string, chosen: string, right: string): string },
): string {
  const lines = quizMistakes(questions, round).map((mistake) =>
    wording.item(mistake.question, choiceText(mistake, mistake.chosen), choiceText(mistake, mistake.correct)),
  );
  // Without mistakes the result is empty, not an introduction with nothing after it.
  return lines.length > 0 ? [wording.intro, ...lines].join("\n") : "";
}

/** A card for each mistake, with the reason under the right answer. */
export function mistakeCards(questions: Questions, round: QuizRound): { front: string; back: string }[] {
  return quizMistakes(questions, round).map((mistake) => ({
    front: mistake.question,
    back: [choiceText(mistake, mistake.correct), mistake.reason].filter(Boolean).join("\n"),
  }));
}

/** A stored progress may belong to other questions. */
export function progressFits({ rounds }: QuizProgress, questions: Questions): boolean {
  const fits = ({ items, answers, index }: QuizRound) =>
    answers.length === items.length &&
    items[index] !== undefined &&
    items.every((item, at) => {
      // Null is an open answer and fits; undefined is a gap in the list and does not.
      const answer = answers[at];
      const choices = questions[item]?.choices;
      return choices && (answer === null || (answer !== undefined && choices[answer] !== undefined));
    });
  // The length is checked as well, because every is true for an empty list.
  return rounds.length > 0 && rounds.every(fits);
}
