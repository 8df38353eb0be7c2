/**
 * Keeps an answer with the id of its exam; `asHorizon` checks the plain string on use.
 */
export interface ExamHorizon {
  unit: string;
  answer: string;
}
