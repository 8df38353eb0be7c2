/*
 * Carries out chat commands on exam subjects: creating one, setting or clearing its date, renaming
 * it, and moving the user's own decks. Each call reads the cards store anew, so it works on the
 * state of that moment. `revision` gathers what a command depends on, `inverse` describes the
 * opposite command from the present state and so must be asked before the change, and `run` makes
 * the change and then points the cards tab at the place `change` answers.
 */
import {
  applySubjectDate,
  createCustomSubject,
  placeOwnDecks,
  renameCustomSubject,
} from "@/cards/store/subjectChanges";
import { FREE_SCOPE } from "@/cards/subjects/subjectIds";
import { chooseExamScope } from "@/cards/subjects/tabState";
import type { CommandArgs, CommandHandler } from "@/chat/commands/commandHandler";
import type { BridgeStores } from "@/chat/entry/bridgeStores";
import { appStrings } from "@/core/texts/appStrings";
import { toLocalDayKey } from "@/core/time/days";
import { findDeck, idList, isOwnDeck, subjectDecksOf, subjectsViewOf } from "./cardTargets";
import { check, done, hasText, revisionOf } from "./handlerRules";

/**
 * Day keys such as "2026-03-01" sort as text in calendar order, so a plain comparison is enough.
 * Today has not passed, and a missing date never counts as passed.
 */
const hasPassed = (day: string | null | undefined) => day != null && day < toLocalDayKey(Date.now());

export function createSubjectHandler({ cards }: BridgeStores): CommandHandler {
  const findSubject = (id: unknown) =>
    subjectsViewOf(cards.get())?.subjects.find((subject) => subject.id === id);

  /** Answers the place that the cards tab then shows. */
  async function change({ key, scope, text, date, clear, id }: CommandArgs): Promise<string> {
    const context = subjectDecksOf(cards.get());
    const subject = findSubject(scope);
    const deckIds = idList(id);
    // Holds for all keys and comes before any write: a single deck that is not the user's own
    // stops the whole command. An empty list passes, which is why `move` asks for decks
    // separately.
    check(deckIds.every((deckId) => isOwnDeck(findDeck(cards.get(), deckId))) && !hasPassed(date));
    switch (key) {
      case "create": {
        check(hasText(text) && !scope);
        const created = await createCustomSubject(text, date);
        // Read anew: the decks take the date of a subject that the view must know.
        if (deckIds.length > 0) await placeOwnDecks(subjectDecksOf(cards.get()), deckIds, created.id);
        return created.id;
      }
      case "date":
        check(subject && (subject.kind === "custom" || subject.deckIds.length > 0));
        // Exactly one of the two must be given: a new date, or "date" in `clear`. With both, true
        // is compared with true and the check fails; with neither, false with false.
        check(Boolean(date) !== Boolean(clear?.includes("date")));
        await applySubjectDate(context, subject.id, date ?? null);
        return subject.id;
      case "rename":
        check(subject?.kind === "custom" && hasText(text));
        await renameCustomSubject(subject.id, text);
        return subject.id;
      default:
        // Unknown keys land here too and fail the check. A move needs at least one deck and a
        // target that is a known subject or the free scope.
        check(key === "move" && deckIds.length > 0 && scope && (subject || scope === FREE_SCOPE));
        await placeOwnDecks(context, deckIds, scope);
        return scope;
    }
  }

  return {
    revision({ scope, id }) {
      const view = subjectsViewOf(cards.get());
      const subject = findSubject(scope);
      const places = idList(id).map((deckId) => view?.placeOf.get(deckId));
      return revisionOf(view !== null, subject && [subject.kind, subject.title, subject.examDate], places);
    },
    targetTitle(id) {
      // Decks that are not found drop out of the list, and an empty result becomes null instead of
      // an empty title.
      const titles = idList(id).flatMap((deckId) => findDeck(cards.get(), deckId)?.title ?? []);
      return titles.join(appStrings.smartWyla.control.listSeparator) || null;
    },
    inverse({ key, scope }) {
      const subject = findSubject(scope);
      if (key === "rename" && subject?.kind === "custom") {
        return { kind: "cards.subject", args: { key, scope, text: subject.title } };
      }
      // Creating and moving have no inverse. A date that has passed has none either, because
      // `change` would refuse to set it again.
      if (key !== "date" || !subject || hasPassed(subject.examDate)) return null;
      const date = subject.examDate;
      return { kind: "cards.subject", args: date ? { key, scope, date } : { key, scope, clear: ["date"] } };
    },
    async run(args) {
      chooseExamScope(await change(args));
      return done("applied");
    },
  };
}
