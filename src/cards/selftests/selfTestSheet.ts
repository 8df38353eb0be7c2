/*
 * Brings full tests and quick tests into one sheet shape, so that code reading a sheet need not
 * know which kind it holds. The lookups below take such a sheet, while the note on a wrong pick
 * needs the question alone.
 */
import {
  type SelfTestContent,
  type SelfTestQuestion,
  testQuestionKey,
  wylaQuestionKey,
} from "./selfTestFormat";
import type { QuickTestQuestion } from "./selfTestsRecord";

export interface SheetQuestion extends SelfTestQuestion {
  /** Names the question among the saved mistakes. */
  key: string;
}

/** The questions that a run is played on, whoever wrote them. */
export interface SelfTestSheet {
  revision: string;
  passages: ReadonlyMap<string, string>;
  questions: readonly SheetQuestion[];
}

export function sheetFromContent({ id, revision, passages, questions }: SelfTestContent): SelfTestSheet {
  // A test without questions gives an empty sheet. The key joins in the test's id, as a question's
  // own id is used inside its test.
  const keyed = (questions ?? []).map((question) => ({ ...question, key: testQuestionKey(id, question.id) }));
  return { revision, passages, questions: keyed };
}

export function sheetFromQuick(revision: string, questions: readonly QuickTestQuestion[]): SelfTestSheet {
  // The id comes from the place, so the first question is q-1, and reordering the list would move
  // saved answers to other questions. The key comes from `k` and does not depend on the place.
  return {
    revision,
    passages: new Map(),
    questions: questions.map(({ k, t, o, a, e }, place) => ({
      id: `q-${place + 1}`,
      key: wylaQuestionKey(k),
      text: t,
      options: o,
      correct: a,
      explain: e,
      lock: false,
    })),
  };
}

export function findQuestion(sheet: SelfTestSheet, id: string | undefined): SheetQuestion | undefined {
  return sheet.questions.find((question) => question.id === id);
}

export function passageOf(sheet: SelfTestSheet, question: SheetQuestion): string | null {
  return sheet.passages.get(question.passage ?? "") ?? null;
}

/** Why the picked option is wrong, where the test says so. */
export function pickedNote(question: SheetQuestion, picked: number | null): string | null {
  // `||` turns an empty note into null as well.
  return picked === null || picked === question.correct ? null : question.optionNotes?.[picked] || null;
}
