import { type ExamUnit, sectionUnits } from "@/cards/packs/examUnits";
import type { PackCatalog } from "@/cards/packs/packCatalog";
import { cardSubjectsStrings } from "@/core/texts/cardSubjectsStrings";
import { FREE_SCOPE } from "./subjectIds";
import { followedSubjectIds, type Subject, type SubjectsView } from "./subjects";

/** Where a deck can be: a subject, or free study. */
export interface StudyPlace {
  id: string;
  title: string;
}

export const FREE_PLACE: StudyPlace = { id: FREE_SCOPE, title: cardSubjectsStrings.free };

export function subjectName(subject: Subject | null | undefined): string {
  return subject?.title || FREE_PLACE.title;
}

/** Its name in a list, where the user's own subject may stand beside an exam of the library with the same title. */
export function listedName({ subjects }: SubjectsView, subject: Subject | null | undefined): string {
  const name = subjectName(subject);
  const isTwin = ({ kind, title }: Subject) => kind === "library" && title.trim() === name;
  return subject?.kind === "custom" && subjects.some(isTwin) ? cardSubjectsStrings.ownSubject(name) : name;
}

export function studyPlaces(view: SubjectsView): StudyPlace[] {
  return [
    ...view.subjects.map((subject) => ({ id: subject.id, title: listedName(view, subject) })),
    FREE_PLACE,
  ];
}

/** The catalog's exams that are neither among the subjects nor archived. */
export function unfollowedUnits(catalog: PackCatalog | null, view: SubjectsView): ExamUnit[] {
  const followed = followedSubjectIds(view);
  const units = catalog?.sections.flatMap((section) => sectionUnits(catalog, section)) ?? [];
  return units.filter(({ id }) => !followed.includes(id));
}

/** The place that something new most likely belongs to. */
export function preferredPlace(view: SubjectsView, scope: string | null): StudyPlace {
  const places = studyPlaces(view);
  return places.find(({ id }) => id === scope) ?? (view.subjects.length === 1 ? places[0]! : FREE_PLACE);
}
