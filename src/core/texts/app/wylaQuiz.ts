/*
 * Words a short quiz from the first question to the review of mistakes and saving them as cards.
 * Progress and score functions take plain numbers, and the explain functions compose messages in
 * the user's own voice to send to the companion. For a list of mistakes, `mistakesIntro` supplies
 * the opening and `mistakeItem` the sentence for one question.
 */
import { countOf } from "@/core/texts/counts";

/**
 * Picks praise, comfort or a plain count. With 4 questions, 4 right gives praise, 0 right gives
 * the comforting line without numbers, and 3 right gives "3 من 4".
 */
function score(right: number, questions: number): string {
  // Full marks are tested before zero, so 0 of 0 would be praised. Call it only for a quiz that
  // has questions.
  if (right === questions) return `أحسنت! أصبت في الأسئلة كلها، ${questions} من ${questions}.`;
  return right === 0
    ? "لم تُصب هذه المرة، ولا بأس: هذا بالضبط ما نراجعه الآن."
    : `أصبت في ${right} من ${questions}. لنراجع ما فاتك.`;
}

export const wylaQuiz = {
  intro: "لنرَ ما بقي في ذاكرتك.",
  progress: (position: number, count: number) => `السؤال ${position} من ${count}`,
  retryProgress: (position: number, count: number) => `إعادة السؤال ${position} من ${count}`,
  picked: (choice: string) => `${choice}، اخترتها وليست الصحيحة`,
  right: "إجابة صحيحة.",
  wrong: (rightChoice: string) => `الصحيح هو: ${rightChoice}`,
  next: "السؤال التالي",
  score,
  retryScore: (right: number, questions: number) => `صححت ${right} من ${questions}.`,

  review: "ما فاتك",
  yourAnswer: (choice: string) => `جوابك: ${choice}`,
  rightAnswer: (choice: string) => `الصحيح: ${choice}`,
  retryWrong: "أعد ما فاتني",
  explainMistakes: "اشرح لي أخطائي",
  another: "سؤال آخر",
  explain: "اشرح لي الجواب",

  /** The user's words to the companion. */
  anotherMessage: "أعطني سؤالًا آخر في الموضوع نفسه.",
  explainRight: (question: string, rightChoice: string) =>
    `أصبت حين اخترت «${rightChoice}». اشرح لي السبب في سؤال: ${question}`,
  explainWrong: (question: string, choice: string, rightChoice: string) =>
    `اخترت «${choice}»، والصحيح «${rightChoice}». اشرح لي الفرق في سؤال: ${question}`,
  mistakesIntro: "اشرح لي لماذا أخطأت في هذه الأسئلة:",
  // An empty `choice` stands for a question left unanswered. The sentence then gives just the
  // right answer, instead of quoting an empty pair of marks.
  mistakeItem: (question: string, choice: string, rightChoice: string) =>
    choice
      ? `${question} اخترت «${choice}»، والصحيح «${rightChoice}».`
      : `${question} الصحيح «${rightChoice}».`,

  saveCards: "احفظها بطاقات",
  saveIn: (place: string) => `في «${place}»`,
  saveInLabel: (place: string) => `تُحفظ في «${place}». المس لتختار غيرها.`,
  savedMistakes: (cards: number, place: string) =>
    `أضفتُ ${countOf(cards, "card", "accusative")} إلى «${place}».`,
  savedBefore: "هذه البطاقات عندك من قبل.",
  saveFailed: "تعذّر حفظ البطاقات. حاول مجددًا.",
};
