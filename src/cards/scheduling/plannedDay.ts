import { localDayKey } from "@/cards/content/cardDays";
import type { StudyExclusions } from "@/cards/subjects/subjects";
import { prepareStudyDay } from "./dailyTarget";
import { freeDayPlan } from "./freeDayPlan";
import type { StudyState, StudyView } from "./studyState";

/**
 * Fixes today's amounts. Without the exclusions, which need the subjects, the stored shares of
 * new cards stay as they are. The same record comes back when nothing changed.
 */
export function preparePlannedDay(
  view: StudyView,
  study: StudyState,
  now: number,
  exclusions: StudyExclusions | null = null,
): StudyState {
  const prepared = prepareStudyDay({ ...view, study }, now);
  const freeDay = exclusions
    ? (freeDayPlan(
        {
          ...view,
          decks: view.decks.filter((deck) => !exclusions.archived.has(deck.id)),
          study: prepared,
          pausedNewDeckIds: exclusions.pausedNew,
        },
        now,
      ) ?? undefined)
    : study.freeDay;
  const deferredNew = study.deferredNew?.day === localDayKey(now) ? study.deferredNew : undefined;
  if (prepared === study && freeDay === study.freeDay && deferredNew === study.deferredNew) return study;

  const { freeDay: _freeDay, deferredNew: _deferredNew, ...rest } = prepared;
  return { ...rest, ...(freeDay && { freeDay }), ...(deferredNew && { deferredNew }) };
}
