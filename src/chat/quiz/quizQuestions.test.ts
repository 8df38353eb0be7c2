/*
 * Feeds raw action arguments to quizQuestions and checks which become questions and how their
 * choices read, then what the history and a reply keep of them.
 */
import { quizMemory, quizQuestions } from "./quizQuestions";
import { withoutQuizQuestion } from "./withoutQuizQuestion";

/**
 * The answer counts from 1, so the default "2" means position 1. The spaces around the text check
 * that it is trimmed.
 */
function ask(notes: string, value = "2", text = " ما صيغة H₂O؟ ") {
  return quizQuestions({ actions: [{ kind: "quiz.ask", args: { text, notes, value, criteria: null } }] });
}

// Markers go from the whole list or not at all. Stripping "a - 2" and "b - 2" would leave 2 twice,
// so both lines stay as written.
test.each([
  ["أ) ماء\n B. ملح\n\n3- سكر\n• زيت", ["ماء", "ملح", "سكر", "زيت"]],
  ["3.14\n-3\n5:30\n5 - 3", ["3.14", "-3", "5:30", "5 - 3"]],
  ["1. 25\n- -3\nج)5", ["25", "-3", "5"]],
  ["أ - 25\nب - برلين\nج- س", ["25", "برلين", "س"]],
  ["أ- دَرَسَ\nب- بَيْتٌ\n-قَلَمٌ", ["دَرَسَ", "بَيْتٌ", "قَلَمٌ"]],
  ["أ - ب\nأ + ب\nب - أ", ["أ - ب", "أ + ب", "ب - أ"]],
  ["أ - ب\nب - أ", ["أ - ب", "ب - أ"]],
  ["أ - ب\nج - ب", ["أ - ب", "ج - ب"]],
  ["a - 2\nb - 2", ["a - 2", "b - 2"]],
  ["1.5\n2.5", ["1.5", "2.5"]],
  ["-x\n-y", ["-x", "-y"]],
  ["+\n-", ["+", "-"]],
])("list markers go, numbers and algebra stay: %j", (notes, choices) => {
  expect(ask(notes)).toEqual([{ question: "ما صيغة H₂O؟", choices, correct: 1, reason: "" }]);
});

// Too few choices, too many, and two alike once their markers are gone; then answers that point to
// no choice, as "0" gives -1 and "1.5" gives 0.5.
test.each([
  ["واحد", "1"],
  ["1\n2\n3\n4\n5", "1"],
  ["أ) نعم\nب) نعم", "1"],
  ["نعم\nلا", "0"],
  ["نعم\nلا", "3"],
  ["نعم\nلا", "1.5"],
])("%j with the answer %s is no question", (notes, value) => {
  expect(ask(notes, value)).toEqual([]);
});

test("the history keeps each question with its answer", () => {
  expect(quizMemory([...ask("ملح\nماء"), ...ask("نعم\nلا", "1", "سائل؟")])).toBe(
    "1. ما صيغة H₂O؟ — ماء\n2. سائل؟ — نعم",
  );
});

test.each([
  ["لنختبرك: **مَا صيغـة  $H_2O$?**\n", "لنختبرك:"],
  ["ما صيغة H2O", ""],
  ["ما صيغة H₂O؟ فكّر جيدًا. ", "ما صيغة H₂O؟ فكّر جيدًا. "],
  ["قل لي ما صيغة H₂O؟", "قل لي ما صيغة H₂O؟"],
])("the reply %j loses only a closing repeat of the question", (reply, expected) => {
  expect(withoutQuizQuestion(reply, ask("ملح\nماء"))).toBe(expected);
});
