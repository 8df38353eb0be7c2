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
const idOf = (key: string) => key.slice(PREFIX.length, key.lastIndexOf("/"));
const queue = createQueue();

async function storedKeys(): Promise<string[]> {
  return (await keyValueStore.allKeys()).filter((key) => key.startsWith(PREFIX));
}

/** An older revision's text until the new one is stored. Null also for one that is damaged or cannot be read. */
export function loadLessonDetails(lesson: Lesson): Promise<LessonDetails | null> {
  return queue(async () => {
    const keys = (await storedKeys()).filter((key) => idOf(key) === lesson.id);
    const key = keys.includes(keyOf(lesson)) ? keyOf(lesson) : keys[0];
    const text = key === undefined ? null : await keyValueStore.getItem(key);
    const details = text === null ? null : parseLessonDetails(JSON.parse(text));
    return details?.id === lesson.id ? details : null;
  }).catch(() => null);
}

export async function storeLessonDetails(lesson: Lesson, details: LessonDetails): Promise<void> {
  if (details.id !== lesson.id) throw new Error("Lesson identity mismatch");
  await queue(() => keyValueStore.setItem(keyOf(lesson), JSON.stringify({ ...details, version: 1 })));
}

export function removeLessonDetails({ id }: Lesson): Promise<void> {
  return queue(async () => keyValueStore.multiRemove((await storedKeys()).filter((key) => idOf(key) === id)));
}

/** Answers the test for a stored text. It goes by the keys: the tab bar waits, and the texts are long. */
export async function listStoredLessonDetails(): Promise<(lesson: Lesson) => boolean> {
  const ids = new Set((await queue(storedKeys)).map(idOf));
  return ({ id }) => ids.has(id);
}

/** Removes what a newer text has replaced, and what the catalog no longer offers. */
export async function reconcileLessonDetails(catalog: GuidedContentCatalog): Promise<void> {
  const lessons = isPublished(catalog, "lesson") ? catalog.items.filter(({ kind }) => kind === "lesson") : [];
  // A list that is hidden or empty for a while says nothing of what was in it.
  if (lessons.length === 0) return;
  const newest = new Map(lessons.map((lesson) => [lesson.id, keyOf(lesson)]));
  await queue(async () => {
    const keys = await storedKeys();
    const stale = keys.filter((key) => {
      const offered = newest.get(idOf(key));
      return key !== offered && (!offered || keys.includes(offered));
    });
    if (stale.length > 0) await keyValueStore.multiRemove(stale);
  });
}
