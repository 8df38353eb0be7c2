import { localDayKey } from "@/cards/content/cardDays";
import type { StudyActivity } from "@/cards/content/types";
import { preparePlannedDay } from "@/cards/scheduling/plannedDay";
import type { StudyState, StudyView } from "@/cards/scheduling/studyState";
import { readStudyState, writeStudyState } from "@/cards/scheduling/studyStateRecord";
import { deriveSubjects } from "@/cards/subjects/deriveSubjects";
import { type StudyExclusions, studyExclusions } from "@/cards/subjects/subjects";
import { currentSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { currentTabState } from "@/cards/subjects/tabState";
import type { StoreCore } from "./storeCore";

const NO_EXCLUSIONS: StudyExclusions = { archived: new Set(), pausedNew: new Set() };

export type DayPlan = ReturnType<typeof createDayPlan>;

/** Today: what was studied, and what the plan says. */
export function createDayPlan(core: StoreCore) {
  const { state, patch } = core;
  let exclusions: StudyExclusions | null = null;
  let followed: readonly unknown[] = [];
  let plannedFrom: readonly unknown[] = [];
  let isStudyRead = false;
  let isStudyUnsaved = false;

  /** Without the plan the cards are still there to study, so a failure is left to the next load. */
  const readStudy = () => requireStudy().catch(() => undefined);

  /** For backups, to which an unread plan must not look like an empty one. */
  async function requireStudy(): Promise<void> {
    if (isStudyRead) return;
    const study = await readStudyState();
    isStudyRead = true;
    patch({ study, planStudy: study });
  }

  /** Leaves archived subjects out, and holds back new cards where an exam is over. */
  function followSubjects(time = core.now()): void {
    const { decks } = state.get();
    const record = currentSubjectsRecord();
    const known = currentTabState()?.units;
    const from = [localDayKey(time), decks, record, known];
    if (sameItems(from, followed)) return;
    followed = from;
    exclusions =
      record &&
      studyExclusions(deriveSubjects({ decks, catalog: null, record, known, now: time }), record, time);
    const { archived, pausedNew } = exclusions ?? NO_EXCLUSIONS;
    patch({
      planDecks: archived.size > 0 ? decks.filter((deck) => !archived.has(deck.id)) : decks,
      planPausedNew: pausedNew,
    });
  }
  state.subscribe(() => followSubjects());

  /** What was studied on the day of that time: nothing yet when the noted day is over. */
  function activityAt(time: number): StudyActivity {
    const { activityDay, introducedCardIds, reviewedCardIds } = state.get();
    return activityDay === localDayKey(time)
      ? { introducedCardIds, reviewedCardIds }
      : { introducedCardIds: [], reviewedCardIds: [] };
  }

  /** The held plan counts from here on, whether or not it can be stored. */
  async function updateStudy(change: (study: StudyState) => StudyState): Promise<void> {
    const { study } = state.get();
    const next = change(study);
    if (next === study && !isStudyUnsaved) return;
    patch({ study: next, planStudy: next });
    if (!isStudyRead) throw new Error("study_plan_unread");
    isStudyUnsaved = false;
    await writeStudyState(next).catch((error: unknown) => {
      isStudyUnsaved = true;
      throw error;
    });
  }

  function plannedInputs(time: number): unknown[] {
    const { decks, cards, study } = state.get();
    const { preferences, targets, freeDay, deferredNew } = study;
    return [localDayKey(time), decks, cards, exclusions, preferences, targets, freeDay, deferredNew];
  }

  return {
    readStudy,
    requireStudy,
    followSubjects,
    activityAt,
    updateStudy,
    exclusions: () => exclusions,

    showActivity(time: number, activity: StudyActivity): void {
      const introducedToday = activity.introducedCardIds.length;
      patch({ activityDay: localDayKey(time), ...activity, introducedToday });
    },

    studyView(time: number): StudyView {
      const { decks, cards, schedules, study } = state.get();
      return { decks, cards, schedules, study, activityDay: localDayKey(time), ...activityAt(time) };
    },

    /** Fixes the day's amounts before an answer changes the cards that they come from. */
    planDay(time: number): void {
      followSubjects(time);
      if (sameItems(plannedInputs(time), plannedFrom)) return;
      updateStudy((study) => preparePlannedDay(this.studyView(time), study, time, exclusions)).catch(
        () => undefined,
      );
      plannedFrom = plannedInputs(time);
    },
    /** After an answer was taken back: its deck may have new cards again, and no share of the day. */
    planAgain(): void {
      plannedFrom = [];
    },
  };
}

function sameItems(a: readonly unknown[], b: readonly unknown[]): boolean {
  return a.length === b.length && a.every((item, index) => Object.is(item, b[index]));
}
