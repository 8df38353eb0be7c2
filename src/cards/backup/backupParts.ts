/*
 * Carries subjects, study plan, self tests and mistakes between their own stores and the cards'
 * backup. On the way out the sources are read and shaped into parts; on the way in the parts are
 * checked against the backup's decks and cards, and one that can't be used is left out. Restoring
 * merges the parts into what the device holds, with subjects handled by a function of their own,
 * apart from the other three.
 */
import type { Card, CardSchedule, Deck } from "@/cards/content/types";
import {
  EMPTY_MISTAKES,
  type MistakesRecord,
  parseMistakesValue,
  updateMistakes,
} from "@/cards/mistakes/mistakesRecord";
import type { StudyState } from "@/cards/scheduling/studyState";
import {
  EMPTY_SELF_TESTS,
  parseSelfTestsValue,
  type SelfTestsRecord,
} from "@/cards/selftests/selfTestsRecord";
import { changeSelfTests, currentSelfTests } from "@/cards/selftests/selfTestsStore";
import { parseSubjects, type SubjectsRecord, updateSubjects } from "@/cards/subjects/subjectsRecord";
import { asFields } from "@/core/parse";
import { createMistakesPart, mergeMistakesRecord } from "./mistakesPart";
import { createSelfTestsPart, mergeSelfTestsRecord, type SelfTestsPart } from "./selfTestsPart";
import {
  createStudyPlanPart,
  mergeStudyState,
  parseStudyPlanPart,
  type StudyPlanPart,
} from "./studyPlanPart";
import { createSubjectsPart, limitSubjects, restoreSubjectsPart } from "./subjectsPart";

export const CARDS_BACKUP_VERSION = 1;

/** The study cards within the app's backup. Pictures travel beside it, under the ids that cards name. */
export interface CardsBackup {
  version: typeof CARDS_BACKUP_VERSION;
  decks: readonly Deck[];
  cards: readonly Card[];
  schedules: readonly CardSchedule[];
  subjects?: SubjectsRecord;
  studyPlan?: StudyPlanPart;
  selfTests?: SelfTestsPart;
  mistakes?: MistakesRecord;
}

/** Hears what was refused: "cards.12", or the name of a part that was left out. */
export type BackupReport = (path: string) => void;

/** What belongs to the cards but is kept elsewhere. */
export interface BackupSources {
  subjects?: SubjectsRecord | null;
  study?: StudyState | null;
  selfTests?: SelfTestsRecord | null;
  mistakes?: MistakesRecord | null;
}

type Parts = Pick<CardsBackup, "subjects" | "studyPlan" | "selfTests" | "mistakes">;

/** Fails when one cannot be read: a backup without it would replace one that has it. */
export async function readCardsBackupSources(readStudy: () => StudyState): Promise<BackupSources> {
  // The reads are awaited one after another and a rejection goes straight to the caller. The study
  // state is read last, once the others are there.
  return {
    // A change that changes nothing reads after all pending writes.
    subjects: await updateSubjects((record) => record),
    selfTests: await currentSelfTests(),
    mistakes: await updateMistakes((record) => record),
    study: readStudy(),
  };
}

export function createCardsBackupParts(
  sources: BackupSources,
  decks: readonly Deck[],
  cards: readonly Card[],
): Parts {
  const subjects = sources.subjects && createSubjectsPart(sources.subjects, decks);
  const studyPlan = sources.study && createStudyPlanPart(sources.study, decks);
  const selfTests = sources.selfTests && createSelfTestsPart(sources.selfTests);
  const mistakes = sources.mistakes && createMistakesPart(sources.mistakes, cards);
  // A source that was null, or that gave no part, leaves no key at all, so spreading the result
  // into a backup adds nothing for it.
  return {
    ...(subjects && { subjects }),
    ...(studyPlan && { studyPlan }),
    ...(selfTests && { selfTests }),
    ...(mistakes && { mistakes }),
  };
}

export function parseCardsBackupParts(
  backup: Record<string, unknown>,
  decks: readonly Deck[],
  cards: readonly Card[],
  report: BackupReport,
): Parts {
  const parts: Parts = {};
  const subjects = takePart("subjects");
  // The parser takes text, so the checked fields go back to JSON first. Links to decks that the
  // backup does not carry are then dropped.
  if (subjects) parts.subjects = limitSubjects(parseSubjects(JSON.stringify(subjects)), decks);
  const studyPlan = takePart("studyPlan");
  if (studyPlan) {
    // A throw becomes a report here, so a faulty plan costs the plan and not the decks and cards
    // read before it.
    try {
      parts.studyPlan = parseStudyPlanPart(studyPlan, decks);
    } catch {
      report("studyPlan");
    }
  }
  // When the parser gives nothing for an absent or refused part, the empty record stands in. The
  // function that shapes a part for writing then decides whether there is a part at all.
  const selfTests = createSelfTestsPart(parseSelfTestsValue(takePart("selfTests")) ?? EMPTY_SELF_TESTS);
  if (selfTests) parts.selfTests = selfTests;
  const mistakes = createMistakesPart(parseMistakesValue(takePart("mistakes")) ?? EMPTY_MISTAKES, cards);
  if (mistakes) parts.mistakes = mistakes;
  return parts;

  // A missing part is passed over in silence. One that is there but is not an object of version 1
  // is reported by its name: { version: 2 } under studyPlan reports "studyPlan".
  function takePart(name: keyof Parts): Record<string, unknown> | null {
    if (backup[name] === undefined) return null;
    const part = asFields(backup[name]);
    if (part?.version === 1) return part;
    report(name);
    return null;
  }
}

/**
 * The device's decks come last, so where both sides have an id the device's deck takes the place
 * of the backup's.
 */
function decksById(decks: readonly Deck[], deviceDecks: readonly Deck[]): Map<string, Deck> {
  return new Map([...decks, ...deviceDecks].map((deck) => [deck.id, deck]));
}

export async function restoreCardsSubjects(
  { decks, subjects }: CardsBackup,
  deviceDecks: readonly Deck[],
  now: number,
): Promise<void> {
  if (subjects) await restoreSubjectsPart(subjects, decksById(decks, deviceDecks), deviceDecks, now);
}

/** Adds the other parts to what the device holds, one after another; the first failure ends it. */
export async function restoreCardsBackupParts(
  { decks, cards, studyPlan, selfTests, mistakes }: CardsBackup,
  deviceDecks: readonly Deck[],
  now: number,
  updateStudy: (change: (study: StudyState) => StudyState) => Promise<void>,
): Promise<void> {
  const byId = decksById(decks, deviceDecks);
  // The merge is handed over as a function, so it works on the record that the store passes in and
  // not on a copy read earlier.
  if (studyPlan) await updateStudy((study) => mergeStudyState(study, studyPlan, byId));
  if (selfTests) await changeSelfTests((record) => mergeSelfTestsRecord(record, selfTests, now));
  if (mistakes) {
    const cardIds = new Set(cards.map((card) => card.id));
    await updateMistakes((record) => mergeMistakesRecord(record, mistakes, cardIds));
  }
}
