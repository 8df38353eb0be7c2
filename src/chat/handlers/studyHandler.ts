/*
 * Changes a deck's exam day and study plan by one command, or opens the deck's study page when the
 * command names no change. Arguments are laid over the present preferences and checked as a whole
 * before anything is written. The exam day and the preferences are saved separately, the day
 * first. The inverse sends back only the kinds of values that the command touches.
 */
import { deckChapters } from "@/cards/content/chapters";
import { isNewPerDay, isStudyMinutes, type StudyPreferences } from "@/cards/scheduling/studyState";
import { applyDeckExamDate } from "@/cards/store/subjectChanges";
import { type CommandArgs, type CommandHandler, UNAVAILABLE } from "@/chat/commands/commandHandler";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { asOneOf } from "@/core/parse";
import { filledChapters, findDeck, idList, studyPreferencesOf, subjectDecksOf } from "./cardTargets";
import { check, done, FAILED, revisionOf } from "./handlerRules";
import { showPage } from "./showPage";

/**
 * Stands for a plan without a choice of chapters, which is stored as null.
 */
const ALL_CHAPTERS = "all";
/**
 * Limits the chapter list that an inverse may carry as text.
 */
const MAX_ARGUMENT_LENGTH = 500;

const changesDate = ({ date, clear }: CommandArgs) => date != null || clear?.includes("date") === true;
/**
 * In the order listed these are the minutes, the chapter order, the kind of review, the chapters
 * and the new cards per day. A 0 counts as given, since it takes a limit away.
 */
const changesPreferences = ({ budgetMinutes, value, key, text, target }: CommandArgs) =>
  [budgetMinutes, value, key, text, target].some((given) => given != null);

/** A deck's exam day and daily plan; without any of them, the page where the user sets them. */
export function createStudyHandler({ cards }: BridgeStores): CommandHandler {
  return {
    // The chapter ids are part of it because a plan names chapters: one added or removed makes the
    // revision differ.
    revision({ id }) {
      const now = cards.get();
      const deck = findDeck(now, id);
      if (!deck) return revisionOf(now.status);
      const chapterIds = deckChapters(deck).map((chapter) => chapter.id);
      return revisionOf(now.status, deck.title, deck.examDate, chapterIds, studyPreferencesOf(now, deck.id));
    },
    targetTitle: (id) => findDeck(cards.get(), id)?.title,
    inverse(args) {
      const deck = findDeck(cards.get(), args.id);
      if (!deck || !(changesDate(args) || changesPreferences(args))) return null;
      const { minutes, order, review, chapters, newPerDay } = studyPreferencesOf(cards.get(), deck.id);
      const text = chapters?.join(",") ?? ALL_CHAPTERS;
      // Without the whole list the old choice couldn't be restored, so there is no undo at all.
      // This matters only when the command changes the chapters.
      if (args.text != null && text.length > MAX_ARGUMENT_LENGTH) return null;
      // A deck that had no exam day gets it cleared again, as a null date would count as no
      // change.
      const date: CommandArgs = deck.examDate ? { date: deck.examDate } : { clear: ["date"] };
      return {
        kind: "cards.study",
        args: {
          id: deck.id,
          ...(changesDate(args) && date),
          ...(args.budgetMinutes != null && { budgetMinutes: minutes ?? 0 }),
          ...(args.value != null && { value: order }),
          ...(args.key != null && { key: review }),
          ...(args.text != null && { text }),
          ...(args.target != null && { target: newPerDay ?? 0 }),
        },
      };
    },
    async run(args) {
      const now = cards.get();
      check(now.status === "ready", "not_ready");
      const deck = findDeck(now, args.id);
      check(deck);
      // Must come before the checks on changes: without any, the page is shown and nothing is
      // written.
      if (!changesDate(args) && !changesPreferences(args)) {
        const isOpen = showPage({ pathname: "/cards-deck", params: { id: deck.id, study: "1" } });
        return isOpen ? done("opened") : UNAVAILABLE;
      }
      // A day that is both set and cleared contradicts itself.
      check(!(args.date && args.clear?.includes("date")));
      const next = changesPreferences(args) ? changed(studyPreferencesOf(now, deck.id), args) : null;
      const filled = filledChapters(now, deck);
      // No choice of chapters passes; an empty choice, or one with a chapter that isn't among the
      // filled ones, is refused. This stands before the first write, so a refused plan doesn't
      // leave a new exam day behind.
      check(!next?.chapters || (next.chapters.length > 0 && next.chapters.every((id) => filled.has(id))));

      if (changesDate(args)) await applyDeckExamDate(subjectDecksOf(now), deck.id, args.date ?? null);
      // A change of the day alone is done at this point; otherwise the answer depends on whether
      // the preferences were kept.
      return !next || (await now.setStudyPreferences(deck.id, next)) ? done("applied") : FAILED;
    },
  };
}

/** A zero takes a limit away. */
function changed({ newPerDay: pace, ...before }: StudyPreferences, args: CommandArgs): StudyPreferences {
  // With 30 minutes before, a given 0 ends as null, while a missing value keeps the 30.
  const minutes = (args.budgetMinutes ?? before.minutes) || null;
  const newPerDay = args.target ?? pace;
  const order = asOneOf(args.value ?? before.order, ["sequence", "chapters"] as const);
  const review = asOneOf(args.key ?? before.review, ["mixed", "sequence"] as const);
  // The kept values are checked along with the new ones, and limits that are absent or 0 skip
  // their range check.
  check(order && review && (!minutes || isStudyMinutes(minutes)) && (!newPerDay || isNewPerDay(newPerDay)));
  const chapters =
    args.text == null ? before.chapters : args.text === ALL_CHAPTERS ? null : idList(args.text);
  // Without a limit on new cards the field is left out altogether, not stored as 0.
  return { minutes, chapters, order, review, ...(newPerDay ? { newPerDay } : {}) };
}
