import { asArray, asFields, asOneOf, asString } from "@/core/parse";
import { changeFields } from "@/core/state/signal";
import { keepTyped } from "@/core/storage/keepTyped";
import { createRecord } from "@/core/storage/record";
import type { CardsGeneration } from "./cardsGeneration";

const WAYS = ["text", "youtube"] as const;
const FIELDS = ["text", "link", "transcript", "note"] as const;

interface Lesson extends Record<(typeof FIELDS)[number], string> {
  /** The one that the sheet was open for. */
  way: (typeof WAYS)[number] | null;
  /** The page's deck, and the chapter that the cards were to go to. */
  deckId: string | null;
  chapterId: string | null;
}

const NO_LESSON: Lesson = {
  way: null,
  deckId: null,
  chapterId: null,
  text: "",
  link: "",
  transcript: "",
  note: "",
};

/** Of more pages than these nobody remembers what was left there. */
const MOST_LESSONS = 5;

const isBlank = (lesson: Lesson) => FIELDS.every((field) => lesson[field].trim() === "");

/** One for each page, the newest first. */
const lessons = createRecord<readonly Lesson[]>({
  key: "@ostrel/cards/lesson-draft-v1",
  empty: () => [],
  parse(stored) {
    const fields = asFields(stored);
    // There used to be one for all pages.
    return fields && (asArray(fields.lessons) ?? [fields]).map(parseLesson);
  },
  serialize: (kept) => ({ lessons: kept }),
  isEmpty: (kept) => kept.length === 0,
});

function parseLesson(stored: unknown): Lesson {
  const fields = asFields(stored);
  const typed = FIELDS.map((field) => [field, asString(fields?.[field]) ?? ""]);
  return {
    ...NO_LESSON,
    ...Object.fromEntries(typed),
    way: asOneOf(fields?.way, WAYS),
    deckId: asString(fields?.deckId),
    chapterId: asString(fields?.chapterId),
  };
}

/**
 * Keeps the lesson that the user has typed or pasted on this page over a restart, and opens its sheet again if it
 * was open: a sign-in leads away in the middle. What was sent is left to the request's own record.
 */
export function keepLesson({ state, open }: Pick<CardsGeneration, "state" | "open">, deckId: string | null) {
  const isOwn = (lesson: Lesson) => lesson.deckId === deckId;
  return keepTyped<Lesson>({
    record: {
      read: async () => (await lessons.read()).find(isOwn) ?? NO_LESSON,
      async write(lesson) {
        const own = isBlank(lesson) ? [] : [lesson];
        await lessons.update((kept) =>
          [...own, ...kept.filter((other) => !isOwn(other))].slice(0, MOST_LESSONS),
        );
      },
    },
    subscribe: state.subscribe,
    isBlank,
    get() {
      const { way, target, pending, text, link, transcript, note } = state.get();
      const typed = { text, link, transcript, note };
      const lesson = { ...typed, way: asOneOf(way, WAYS), deckId, chapterId: target.chapterId };
      return pending || isBlank(lesson) ? NO_LESSON : lesson;
    },
    restore({ way, deckId: _page, chapterId, ...typed }) {
      changeFields(state, typed);
      if (way) open(way, { deckId, chapterId, mistake: false });
    },
  });
}
