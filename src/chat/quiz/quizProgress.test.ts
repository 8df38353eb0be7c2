/*
 * Checks the pure steps of a quiz without drawing anything: which steps are refused, what a retry
 * asks, which cards come out and which stored rounds are accepted.
 */
import {
  answerQuiz,
  mistakeCards,
  nextQuizQuestion,
  progressFits,
  type QuizRound,
  retryMistakes,
  startQuiz,
} from "./quizProgress";

const QUESTIONS = [
  { question: "الأول؟", choices: ["نعم", "لا"], correct: 0, reason: "" },
  { question: "الثاني؟", choices: ["نعم", "لا"], correct: 1, reason: "لأنه كذلك" },
];

test("a step out of turn changes nothing", () => {
  const fresh = startQuiz("a", 2);
  // Asks for the very same object, not an equal copy: a refused step returns what it was given.
  expect(nextQuizQuestion(fresh)).toBe(fresh);
  const half = answerQuiz(fresh, 1);
  expect(answerQuiz(half, 0)).toBe(half);
  // The first answer is wrong, but the round still has an open question, so no retry begins yet.
  expect(retryMistakes(half, QUESTIONS)).toBe(half);
  const finished = answerQuiz(nextQuizQuestion(half), 1);
  expect(nextQuizQuestion(finished)).toBe(finished);
});

test("each mistake makes a card, with a reason where there is one", () => {
  expect(mistakeCards(QUESTIONS, { items: [0, 1], answers: [1, 0], index: 1 })).toEqual([
    { front: "الأول؟", back: "نعم" },
    { front: "الثاني؟", back: "لا\nلأنه كذلك" },
  ]);
});

test("retries ask only what was missed, and no more rounds are kept than the store accepts", () => {
  let progress = nextQuizQuestion(answerQuiz(startQuiz("a", 2), 0));
  // Choice 0 is wrong for the second question each time. Six retries after the first round make
  // seven rounds, and the limit drops the oldest, the one with both items.
  for (let retry = 0; retry < 6; retry++) progress = retryMistakes(answerQuiz(progress, 0), QUESTIONS);
  expect(progress.rounds.map((round) => round.items)).toEqual([[1], [1], [1], [1], [1], [1]]);
});

// The first round fits although it is half played and in another order. The others fail by an
// unknown question, an unknown choice, an answer too many, an index past the end and a lack of
// items.
test.each<[QuizRound, boolean]>([
  [{ items: [1, 0], answers: [1, null], index: 1 }, true],
  [{ items: [2], answers: [null], index: 0 }, false],
  [{ items: [0], answers: [2], index: 0 }, false],
  [{ items: [0], answers: [0, 0], index: 0 }, false],
  [{ items: [0], answers: [0], index: 1 }, false],
  [{ items: [], answers: [], index: 0 }, false],
])("the stored round %j fits: %s", (round, fits) => {
  expect(progressFits({ at: "a", rounds: [round] }, QUESTIONS)).toBe(fits);
});
