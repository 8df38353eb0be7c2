/*
 * Connects wrong answers to the saver that turns them into cards. useMistakeSaver ties that saver
 * to the cards store; useQuizMistakes builds on it for the chat, adding the places an answer can
 * go to and translating the quiz's fields into the saver's. Callers wait for `ready` before they
 * offer saving.
 */
import { useState } from "react";
import { useCards, useCardsStore } from "@/cards/CardsProvider";
import { chatQuizKey } from "@/cards/mistakes/mistakeCard";
import { createMistakeSaver, type MistakeSaver } from "@/cards/mistakes/mistakeSaver";
import { sessionPackCatalog } from "@/cards/packs/packSession";
import { preferredPlace, type StudyPlace, studyPlaces } from "@/cards/subjects/studyPlaces";
import { useCardsTab } from "@/cards/subjects/useTabState";
import { useSubjects } from "@/cards/useSubjects";

export function useMistakeSaver(): MistakeSaver & { ready: boolean } {
  const { cards } = useCardsStore();
  // The saver gets the getter and not a value, so it can read the store at the time of saving. The
  // returned object is new on each render and does not suit a dependency list.
  return { ready: useCards(({ status }) => status === "ready"), ...createMistakeSaver(cards.get) };
}

/** An answer to a quiz in the companion's chat. */
export interface QuizAnswer {
  question: string;
  choices: readonly string[];
  correct: number;
  /**
   * An index into choices like `correct`, or null when there is no chosen answer.
   */
  chosen: number | null;
  reason: string;
}

/** For the chat: where its wrong answers can go, and the saving of them. */
export function useQuizMistakes() {
  const saver = useMistakeSaver();
  const [catalog] = useState(sessionPackCatalog);
  const { ready: arePlacesKnown, view } = useSubjects(catalog);
  const { scope } = useCardsTab();

  async function save(answers: readonly QuizAnswer[], place: StudyPlace): Promise<number> {
    // Question, correct and chosen pass through unchanged; choices become options and reason
    // becomes explain. The key comes from the question alone, so the choices play no part in it.
    const items = answers.map(({ choices, reason, ...rest }) => ({
      ...rest,
      key: chatQuizKey(rest.question),
      options: choices,
      explain: reason,
    }));
    // Counts the cards that were added, which can be fewer than the answers sent.
    return (await saver.save(place.id, place.title, items)).added;
  }

  return {
    ready: saver.ready && arePlacesKnown,
    places: arePlacesKnown ? studyPlaces(view) : [],
    preferred: arePlacesKnown ? preferredPlace(view, scope) : null,
    save,
  };
}
