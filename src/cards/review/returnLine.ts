/*
 * Words a graded card's return in whole local days, or as part of this session.
 */
import { daysUntil, localDayKey } from "@/cards/content/cardDays";
import type { CardSchedule } from "@/cards/content/types";
import { examIntervalCap, type ReviewGrade } from "@/cards/scheduling/fsrs";

/** When a card that was just graded comes back. */
export type ReturnLine = { kind: "session" | "ready" } | { kind: "days"; days: number; beforeExam: boolean };

export function returnLine(
  next: CardSchedule,
  grade: ReviewGrade,
  examDate: string | null,
  now: number,
): ReturnLine {
  // On the exam day the next due date no longer counts, just the grade.
  if (examDate && daysUntil(examDate, now) === 0) return { kind: grade === 3 ? "ready" : "session" };
  const days = daysUntil(localDayKey(next.due), now);
  if (days <= 0) return { kind: "session" };
  const cap = examIntervalCap(examDate, now);
  // With the exam three days off, a card due in two days counts as held before it, one due
  // tomorrow does not.
  return { kind: "days", days, beforeExam: cap !== null && days >= cap };
}
