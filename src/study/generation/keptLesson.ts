import { asFields, asOneOf, asString } from "@/core/parse";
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

const isBlank = (lesson: Lesson) => FIELDS.every((field) => lesson[field].trim() === "");

const record = createRecord<Lesson>({
  key: "@ostrel/cards/lesson-draft-v1",
  empty: () => NO_LESSON,
  parse(stored) {
    const fields = asFields(stored);
    const typed = FIELDS.map((field) => [field, asString(fields?.[field]) ?? ""]);
    return {
      ...NO_LESSON,
      ...Object.fromEntries(typed),
      way: asOneOf(fields?.way, WAYS),
      deckId: asString(fields?.deckId),
      chapterId: asString(fields?.chapterId),
    };
  },
  isEmpty: isBlank,
});

/**
 * Keeps the lesson that the user has typed or pasted on this page over a restart, and opens its sheet again if it
 * was open: a sign-in leads away in the middle. What was sent is left to the request's own record.
 */
export function keepLesson({ state, open }: Pick<CardsGeneration, "state" | "open">, deckId: string | null) {
  return keepTyped<Lesson>({
    record,
    subscribe: state.subscribe,
    isBlank,
    get() {
      const { way, target, pending, text, link, transcript, note } = state.get();
      const typed = { text, link, transcript, note };
      const lesson = { ...typed, way: asOneOf(way, WAYS), deckId, chapterId: target.chapterId };
      return pending || isBlank(lesson) ? NO_LESSON : lesson;
    },
    restore({ way, deckId: leftOn, chapterId, ...typed }) {
      if (leftOn !== deckId) return;
      changeFields(state, typed);
      if (way) open(way, { deckId, chapterId, mistake: false });
    },
  });
}
