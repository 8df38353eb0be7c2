import type { Deck } from "@/cards/content/types";
import type { ExamUnit } from "@/cards/packs/examUnits";
import type { PackCatalog, PackSection } from "@/cards/packs/packCatalog";
import { dayShare, type StudyDay } from "@/cards/progress/studyDay";
import type { ExamHorizon } from "@/cards/subjects/examHorizon";
import type { OtherExam } from "@/cards/subjects/examTracks";
import type { StudyPlace } from "@/cards/subjects/studyPlaces";
import { ALL_SCOPE, FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { onlyArchived, type Subject } from "@/cards/subjects/subjects";
import { chooseExamScope } from "@/cards/subjects/tabState";
import type { useSubjects } from "@/cards/useSubjects";
import { ANALYTICS_EVENTS } from "@/core/analytics/analyticsEvents";
import { trackEvent } from "@/core/analytics/trackEvent";
import { openPage } from "@/core/kit/pageNavigation";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { pageHref } from "@/study/kit/cardsNavigation";
import type { Notice } from "@/study/kit/NoticeBar";

/** What lies over the cards' home, one at a time. */
export type HomeDialog =
  | { kind: "add" | "addSubject" | "whichExam" | "guide" }
  | { kind: "units"; section: PackSection; units: readonly ExamUnit[] }
  | { kind: "restore"; subjects: readonly Subject[] }
  /** Without a subject: a new one, and the menu of all. */
  | { kind: "name" | "menu"; subject: Subject | null }
  | { kind: "date" | "remove" | "archive" | "delete"; subject: Subject }
  | { kind: "nextExam"; afterLibrary: boolean }
  | { kind: "create" | "write"; place: string }
  | { kind: "move"; into: StudyPlace | null };

/** What the page's parts share. */
export interface Home {
  day: StudyDay;
  subjects: ReturnType<typeof useSubjects>;
  scope: string;
  /** None for all subjects together. */
  subject: Subject | null;
  catalog: PackCatalog | null;
  /** Not without a content server, nor in a region that it refuses. */
  hasLibrary: boolean;
  horizon: ExamHorizon | null;
  open: (dialog: HomeDialog | null) => void;
  tell: (notice: Notice) => void;
}

/** The sample counts for none, nor does the empty deck that a mere look at adding a mistake has made. */
export function hasOwnDecks({ day, subjects: { view } }: Home): boolean {
  return day.snapshot.decks.some(
    ({ id, source }) =>
      source !== "demo" && (id !== view.free?.mistakesDeckId || dayShare(day, [id]).total > 0),
  );
}

/** No subject and no deck of the user's own. */
export function hasOnlySample(home: Home): boolean {
  return home.subjects.view.subjects.length === 0 && !hasOwnDecks(home);
}

/** All that the user studied is put away. */
export function isBetweenExams(home: Home): boolean {
  const { view } = home.subjects;
  return onlyArchived(hasOnlySample(home) ? { ...view, free: null } : view);
}

/** With a library there is a choice; without, the subject is the user's own. */
export function addSubjectDialog({ hasLibrary }: Home): HomeDialog {
  return hasLibrary ? { kind: "addSubject" } : { kind: "name", subject: null };
}

export function openLibrary(section?: string): void {
  openPage(pageHref("/cards-library", { section }));
}

export function openOtherExam({ sectionId }: OtherExam): void {
  trackEvent(ANALYTICS_EVENTS.otherExamTap, { section: sectionId });
  openLibrary(sectionId);
}

export function otherExamName({ title, subjects }: OtherExam): string {
  return subjects ? cardsStrings.scopes.otherSubjects(title) : title;
}

/** The user's own decks that belong to no subject, and could be moved into one. */
export function movableDecks({ day, subjects }: Home): Deck[] {
  return day.snapshot.decks.filter(
    ({ id, source }) => source !== "demo" && subjects.view.free?.ownDeckIds.includes(id),
  );
}

/** By the user's own choice, which is counted. */
export function switchScope(scope: string): void {
  chooseExamScope(scope);
  trackEvent(ANALYTICS_EVENTS.cardScopeSwitch, {
    scope: scope === ALL_SCOPE ? "all" : scope === FREE_SCOPE ? "mine" : "track",
  });
}
