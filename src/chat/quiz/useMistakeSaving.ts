import { useRef, useState } from "react";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import type { QuizMistake } from "./quizProgress";

/** Where cards can go. */
export interface QuizPlace {
  id: string;
  title: string;
}

export interface SavingProps<Place extends QuizPlace> {
  /** Resolves to the number of cards that were added. */
  onSaveCards?: (mistakes: QuizMistake[], place: Place) => Promise<number>;
  places?: readonly Place[];
  preferred?: Place | null;
}

export type MistakeSaving = ReturnType<typeof useMistakeSaving>;

/** It lives with the card, since the review comes and goes with the rounds. */
export function useMistakeSaving<Place extends QuizPlace>({
  onSaveCards,
  places = [],
  preferred,
}: SavingProps<Place>) {
  const [status, setStatus] = useState<"idle" | "saving" | "failed">("idle");
  const [saved, setSaved] = useState<{ added: number; title: string } | null>(null);
  const [chosenId, choose] = useState<string | null>(null);
  const isRunning = useRef(false);
  const place = places.find(({ id }) => id === chosenId) ?? preferred ?? places[0];

  /** True when they are saved. */
  async function save(mistakes: QuizMistake[]): Promise<boolean> {
    if (!onSaveCards || !place || isRunning.current) return false;
    isRunning.current = true;
    selectionFeedback();
    setStatus("saving");
    const added = await onSaveCards(mistakes, place).catch(() => null);
    isRunning.current = false;
    setStatus(added === null ? "failed" : "idle");
    if (added !== null) setSaved({ added, title: place.title });
    return added !== null;
  }

  return { canSave: Boolean(onSaveCards), status, saved, places, place, choose, save };
}
