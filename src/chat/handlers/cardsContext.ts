/*
 * Builds the description of the cards that the companion receives with a user's text. cardsContext
 * picks the best matching decks and cards, and the describe functions reduce them to a few fields
 * with shortened texts. Parts whose state is not ready are left out instead of sent empty, and the
 * command kinds it lists follow the same conditions.
 */
import { cardsInDeck } from "@/cards/content/cardCollection";
import { cardChapterId, deckChapters } from "@/cards/content/chapters";
import type { Card, Deck } from "@/cards/content/types";
import { packStudyScope } from "@/cards/packs/packStudyScope";
import type { Cards } from "@/cards/store/cards";
import { placeOfDeck, type Subject, type SubjectsView } from "@/cards/subjects/subjects";
import { getRecitation } from "@/companion/cards/recitationSession";
import { rememberedFor } from "@/core/state/rememberedFor";
import {
  filledChapters,
  findCard,
  findDeck,
  isOwnDeck,
  shortened,
  studyPreferencesOf,
  subjectsViewOf,
} from "./cardTargets";
import { plainWords, topMatches, topPlainMatches } from "./matching";

/**
 * Caps decks, cards and subjects separately, so up to 12 of each; the chapter cap below applies
 * within one deck.
 */
const MOST_ITEMS = 12;
const MOST_CHAPTERS = 24;

/**
 * Positions match those of the cards, so a match in the texts points to its card. The lower-casing
 * is done once for an unchanged array.
 */
const searchedTexts = rememberedFor((cards: readonly Card[]) =>
  cards.map(({ front, back }) => `${front} ${back}`.toLowerCase()),
);
/**
 * Includes the chapter titles, so a deck is also found by words that stand only in one of its
 * chapters.
 */
const searchedTitle = (deck: Deck) => [deck, ...deckChapters(deck)].map(({ title }) => title).join(" ");

/** What the companion is told of the cards: those that match the user's words best. */
export function cardsContext(now: Cards, text = "") {
  const { settings, reminderReady, reminder } = now;
  const isReady = now.status === "ready";
  // Null until the store is ready, which leaves out the subjects, the decks' places and the
  // "cards.subject" command together.
  const view = subjectsViewOf(now);
  const recitation = getRecitation();
  // The first five commands are listed whatever the state; the others need the reminder, the
  // store, the view or a recitation. A false or null condition spreads to nothing, so its key is
  // absent.
  return {
    capabilities: [
      ...["cards.enable", "cards.prepare", "cards.draft", "cards.refine", "cards.explain"],
      ...(reminderReady ? ["cards.reminder"] : []),
      ...(isReady ? ["cards.review", "cards.study"] : []),
      ...(view ? ["cards.subject"] : []),
      ...(recitation ? ["cards.grade"] : []),
    ],
    tabEnabled: settings.tabEnabled,
    ...(reminderReady && {
      reminder: { enabled: reminder.enabled, timeMinutes: reminder.timeMinutes, state: now.reminderState },
    }),
    offerAvailable: !settings.tabEnabled && settings.wylaOffer === "available",
    ...(isReady && {
      decks: topPlainMatches(now.decks, text, searchedTitle, MOST_ITEMS).best.map((deck) =>
        describeDeck(now, deck, view),
      ),
      cards: topMatches(now.cards, plainWords(text), () => searchedTexts(now.cards), MOST_ITEMS).best.map(
        (card) => describeCard(now, card),
      ),
      drafts: now.drafts.length,
    }),
    ...(view?.subjects.length ? { subjects: view.subjects.slice(0, MOST_ITEMS).map(describeSubject) } : {}),
    ...(recitation && {
      recitation: {
        cards: recitation.cards.map(({ id, kind, front, back }) => ({
          id,
          kind,
          front: shortened(front),
          back: shortened(back),
          ...describePictures(findCard(now, id)),
        })),
      },
    }),
  };
}

function describeDeck(now: Cards, deck: Deck, view: SubjectsView | null) {
  const study = studyPreferencesOf(now, deck.id);
  const scope = packStudyScope(deck, now.cards, now.schedules, study);
  const chapters = deckChapters(deck).slice(0, MOST_CHAPTERS);
  // False for a deck without chapters, which then gets no chapters key. Otherwise available tells
  // whether a chapter holds cards, and an empty chapter is still listed with false.
  const filled = chapters.length > 0 && filledChapters(now, deck);
  return {
    id: deck.id,
    text: deck.title,
    examDate: deck.examDate,
    count: cardsInDeck(now.cards, deck.id).length,
    ...(view && { place: placeOfDeck(view, deck.id) }),
    ...(view && isOwnDeck(deck) && { own: true }),
    study,
    ...(scope && {
      scope: {
        kind: scope.kind,
        missingChapters: scope.missingChapters,
        availableCount: scope.availableCount,
        firstPassComplete: scope.firstPassComplete,
      },
    }),
    ...(filled && {
      chapters: chapters.map(({ id, title }) => ({ id, text: title, available: filled.has(id) })),
    }),
  };
}

function describeCard(now: Cards, card: Card) {
  // The chapter is resolved against the card's deck; without one the key is left out.
  const chapterId = cardChapterId(card, findDeck(now, card.deckId));
  return {
    id: card.id,
    deckId: card.deckId,
    ...(chapterId && { chapterId }),
    kind: card.kind,
    text: shortened(card.front),
    back: shortened(card.back),
    ...describePictures(card),
    version: card.version,
  };
}

/** He can't see a picture, and must not take its side for empty. */
function describePictures(card: Card | undefined) {
  // An image without a description keeps its flag, and its text becomes undefined. A recited card
  // that the store no longer holds arrives as undefined and gives no picture keys.
  return {
    ...(card?.frontImage && { frontImage: true, frontImageText: card.frontImage.alt || undefined }),
    ...(card?.backImage && { backImage: true, backImageText: card.backImage.alt || undefined }),
  };
}

function describeSubject({ id, title, examDate, kind }: Subject) {
  return { id, text: title, ...(examDate && { date: examDate }), ...(kind === "custom" && { custom: true }) };
}
