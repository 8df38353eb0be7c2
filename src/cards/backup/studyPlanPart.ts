/*
 * Takes the lasting part of the study state into a backup, reads it back and merges it into the
 * device's state. Creating and parsing both drop preferences of decks that aren't in the given
 * list and fit the chapters of the others. Merging fits them once more, to the decks it is handed,
 * and adds only what the device lacks.
 */
import { deckChapters } from "@/cards/content/chapters";
import type { Deck } from "@/cards/content/types";
import { LOOSE_CHAPTER, type StudyPreferences, type StudyState } from "@/cards/scheduling/studyState";
import { parseStudyState } from "@/cards/scheduling/studyStateRecord";

/** Without the targets and shares of a day, which are worked out again. */
export type StudyPlanPart = Pick<StudyState, "version" | "preferences" | "timing">;

export function createStudyPlanPart(study: StudyState, decks: readonly Deck[]): StudyPlanPart | null {
  const { timing } = study;
  const preferences = preferencesOf(study, decks);
  // Timing counts by itself: without any preferences, one entry in either list is enough to make a
  // part.
  const isEmpty = Object.keys(preferences).length + timing.new.length + timing.review.length === 0;
  return isEmpty ? null : { version: 1, preferences, timing };
}

/** Fails when the part can't be read as a study plan. */
export function parseStudyPlanPart(part: Record<string, unknown>, decks: readonly Deck[]): StudyPlanPart {
  const study = parseStudyState({ version: 1, preferences: part.preferences, timing: part.timing });
  return { version: 1, preferences: preferencesOf(study, decks), timing: study.timing };
}

function preferencesOf(study: StudyState, decks: readonly Deck[]): Record<string, StudyPreferences> {
  const byId = new Map(decks.map((deck) => [deck.id, deck]));
  return Object.fromEntries(
    Object.entries(study.preferences).flatMap(([id, preferences]) => {
      const deck = byId.get(id);
      return deck ? [[id, fitPreferences(preferences, deck)]] : [];
    }),
  );
}

/** Only chapters that the deck has; all of them when none is left. */
function fitPreferences(preferences: StudyPreferences, deck: Deck): StudyPreferences {
  if (!preferences.chapters) return preferences;
  // LOOSE_CHAPTER is let through whether or not deckChapters lists it.
  const known = new Set([LOOSE_CHAPTER, ...deckChapters(deck).map((chapter) => chapter.id)]);
  const chapters = preferences.chapters.filter((id) => known.has(id));
  // Of the choice a and b, a deck that has only b keeps b; a deck that has neither gets null,
  // since an empty list would leave nothing to study.
  return { ...preferences, chapters: chapters.length > 0 ? chapters : null };
}

/** The device's own choices and measurements stay. */
export function mergeStudyState(
  local: StudyState,
  backup: StudyPlanPart,
  decks: ReadonlyMap<string, Deck>,
): StudyState {
  const added = Object.entries(backup.preferences).flatMap(([id, preferences]) => {
    const deck = decks.get(id);
    return deck && !Object.hasOwn(local.preferences, id)
      ? [[id, fitPreferences(preferences, deck)] as const]
      : [];
  });
  // New and review are settled separately, and each list comes whole from one side; the two are
  // never joined.
  const timing = {
    new: local.timing.new.length > 0 ? local.timing.new : backup.timing.new,
    review: local.timing.review.length > 0 ? local.timing.review : backup.timing.review,
  };
  // Comparing lengths is enough: a backup list is used only where the local one is empty, so equal
  // lengths mean that nothing came in.
  const isTimingSame =
    timing.new.length === local.timing.new.length && timing.review.length === local.timing.review.length;
  if (added.length === 0 && isTimingSame) return local;
  // A deck that gains preferences loses its target, which was set without them. Other decks keep
  // theirs.
  const planned = new Set(added.map(([id]) => id));
  return {
    ...local,
    timing,
    preferences: { ...local.preferences, ...Object.fromEntries(added) },
    targets: Object.fromEntries(Object.entries(local.targets).filter(([id]) => !planned.has(id))),
  };
}
