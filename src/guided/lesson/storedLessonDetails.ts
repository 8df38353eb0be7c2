import { createQueue } from "@/core/async/queue";
import {
  type GuidedContentCatalog,
  type GuidedContentItem,
  isPublished,
} from "@/guided/catalog/guidedCatalog";
import { keyValueStore } from "@/platform/keyValue";
import { type LessonDetails, parseLessonDetails } from "./lessonDetails";

type Lesson = Pick<GuidedContentItem, "id" | "revision">;

const PREFIX = "@vererazu/lesson-details-v1/";
const keyOf = ({ id, revision }: Lesson) => `${PREFIX}${id}/${revision}`;
const queue = createQueue();

/** Null also for a text that is damaged or cannot be read. */
export function loadLessonDetails(lesson: Lesson): Promise<LessonDetails | null> {
  return queue(async () => {
    const text = await keyValueStore.getItem(keyOf(lesson));
    const details = text === null ? null : parseLessonDetails(JSON.parse(text));
    return details?.id === lesson.id ? details : null;
  }).catch(() => null);
}

export async function storeLessonDetails(lesson: Lesson, details: LessonDetails): Promise<void> {
  if (details.id !== lesson.id) throw new Error("Lesson identity mismatch");
  await queue(() => keyValueStore.setItem(keyOf(lesson), JSON.stringify({ ...details, version: 1 })));
}

export function removeLessonDetails(lesson: Lesson): Promise<void> {
  return queue(() => keyValueStore.removeItem(keyOf(lesson)));
}

/** Answers the test for a stored text. It goes by the keys: the tab bar waits, and the texts are long. */
export async function listStoredLessonDetails(): Promise<(lesson: Lesson) => boolean> {
  const keys = new Set(await queue(() => keyValueStore.allKeys()));
  return (lesson) => keys.has(keyOf(lesson));
}

export function reconcileLessonDetails(catalog: GuidedContentCatalog): Promise<void> {
  const lessons = isPublished(catalog, "lesson") ? catalog.items.filter(({ kind }) => kind === "lesson") : [];
  const offered = new Set(lessons.map(keyOf));
  return queue(async () => {
    const stale = (await keyValueStore.allKeys()).filter(
      (key) => key.startsWith(PREFIX) && !offered.has(key),
    );
    if (stale.length > 0) await keyValueStore.multiRemove(stale);
  });
}
