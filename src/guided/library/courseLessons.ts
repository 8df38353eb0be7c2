import { groupBy } from "@/core/groupBy";
import type { GuidedContentCollection, GuidedContentItem } from "@/guided/catalog/guidedCatalog";

export interface CourseLessonGroup {
  /** Both are empty for the lessons outside the units. */
  id: string;
  title: string;
  lessons: GuidedContentItem[];
}

const idOrder = new Intl.Collator("en", { numeric: true });

/** Lessons outside the units come first. A null id gives those without a course. */
export function orderedCourseLessons(
  items: readonly GuidedContentItem[],
  collection: GuidedContentCollection | undefined,
  collectionId: string | null,
): GuidedContentItem[] {
  const places = new Map(collection?.course?.units.map(({ id }, index) => [id, index]));
  const unitPlace = ({ lesson }: GuidedContentItem) => places.get(lesson?.unitId ?? "") ?? -1;
  return items
    .filter((item) => item.kind === "lesson" && item.collectionId === collectionId)
    .sort((a, b) => unitPlace(a) - unitPlace(b) || a.sortOrder - b.sortOrder || idOrder.compare(a.id, b.id));
}

export function courseLessonGroups(
  lessons: readonly GuidedContentItem[],
  collection: GuidedContentCollection | undefined,
): CourseLessonGroup[] {
  const units = collection?.course?.units ?? [];
  const byUnit = groupBy(lessons, ({ lesson }) => units.find(({ id }) => id === lesson?.unitId)?.id ?? "");
  return [{ id: "", title: "" }, ...units]
    .map((unit) => ({ ...unit, lessons: byUnit.get(unit.id) ?? [] }))
    .filter((group) => group.lessons.length > 0);
}

/** A title that begins with its own number is not numbered twice. */
export function numberedLessonTitle(title: string, number: number): string {
  const trimmed = title.trim();
  const ownNumbers: string[] = trimmed.slice(0, 16).match(/[0-9]+/g) ?? [];
  return ownNumbers.includes(String(number)) ? trimmed : `${number}. ${trimmed}`;
}
