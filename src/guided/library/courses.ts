/*
 * Turns catalog collections into courses and works out from the progress map how far each one is
 * and where to go on. buildCourses guarantees at least one lesson per course, and courseProgress
 * depends on that. courseAction and findResume both build on courseProgress, so a course's button
 * and the resume card agree on the lesson.
 */
import type { GuidedContentCollection, GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import type { ProgressMap } from "@/guided/progress/learningProgress";
import { orderedCourseLessons } from "./courseLessons";

/** A collection with its lessons in teaching order; there is at least one. */
export interface Course extends GuidedContentCollection {
  lessons: GuidedContentItem[];
}

export interface CourseProgress {
  completed: number;
  /** A lesson has been opened. */
  started: boolean;
  resume: GuidedContentItem;
  lastOpenedAt: number;
}

export function buildCourses(
  collections: readonly GuidedContentCollection[],
  items: readonly GuidedContentItem[],
): Course[] {
  return collections
    .map((collection) => ({ ...collection, lessons: orderedCourseLessons(items, collection, collection.id) }))
    .filter(({ lessons }) => lessons.length > 0);
}

export function totalMinutes(lessons: readonly GuidedContentItem[]): number {
  // Rounds up once, after adding: two lessons of 90 seconds make 3 minutes, not 4. No lessons make
  // 0.
  return Math.ceil(lessons.reduce((sum, lesson) => sum + lesson.durationSeconds, 0) / 60);
}

export function lessonGroupSummary(lessons: readonly GuidedContentItem[], progress: ProgressMap) {
  const completed = lessons.filter(({ id }) => progress.get(id)?.completed).length;
  return { minutes: totalMinutes(lessons), completed };
}

export function courseProgress({ lessons }: Course, progress: ProgressMap): CourseProgress {
  // A lesson without a record counts as open.
  const isOpen = ({ id }: GuidedContentItem) => !progress.get(id)?.completed;
  const openedAt = ({ id }: GuidedContentItem) => progress.get(id)?.lastOpenedAt ?? 0;
  // Has no starting value, so an empty list would throw. The strict comparison keeps the earlier
  // lesson on a tie, and the first one if none was opened.
  const latest = lessons.reduce((best, lesson) => (openedAt(lesson) > openedAt(best) ? lesson : best));
  return {
    completed: lessons.length - lessons.filter(isOpen).length,
    started: openedAt(latest) > 0,
    resume: isOpen(latest) ? latest : (lessons.find(isOpen) ?? lessons[0]!),
    lastOpenedAt: openedAt(latest),
  };
}

export function courseAction(course: Course, progress: ProgressMap) {
  const { completed, started, resume } = courseProgress(course, progress);
  // Completion is tested first, so a course whose lessons are all finished is a "review" even if
  // none has an opening time.
  const kind = completed === course.lessons.length ? "review" : started ? "resume" : "start";
  return { kind, lesson: resume } as const;
}

/** The unfinished course that was opened last, and the lesson to go on with. */
export function findResume(courses: readonly Course[], progress: ProgressMap) {
  let found: { course: Course; lesson: GuidedContentItem } | null = null;
  let foundAt = 0;
  for (const course of courses) {
    const { completed, resume, lastOpenedAt } = courseProgress(course, progress);
    // Starting from 0, this skips courses that were never opened. On equal times the course that
    // comes first in the list stays.
    if (lastOpenedAt <= foundAt || completed === course.lessons.length) continue;
    found = { course, lesson: resume };
    foundAt = lastOpenedAt;
  }
  return found;
}

export function topicAndLevel({ course }: Course): string {
  return [course?.topic, course?.level].filter(Boolean).join(" · ");
}

/** One outcome a line, without the list mark that its author typed. */
export function outcomeLines(outcomes: string): string[] {
  // A number loses its place only with a dot or bracket and a space after it: "1) x" becomes "x",
  // while "1.5 x" stays whole.
  return outcomes
    .split("\n")
    .map((line) =>
      line
        .trim()
        .replace(/^(?:[•✓✔●▪*-]\s*|\d+[.)]\s+)/, "")
        .trim(),
    )
    .filter(Boolean);
}
