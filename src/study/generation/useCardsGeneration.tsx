import { router, useIsFocused } from "expo-router";
import { useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { useWylaGate } from "@/companion/usage/useWylaGate";
import { useSignal } from "@/core/state/signal";
import type { Notice } from "@/study/kit/NoticeBar";
import { useLatest } from "@/study/kit/useLatest";
import { usePresented } from "@/study/kit/usePresented";
import { createCardsGeneration } from "./cardsGeneration";
import { GenerationSheet } from "./GenerationSheet";
import { keepLesson } from "./keptLesson";
import { SavedMistakeDialog } from "./SavedMistakeDialog";

interface Options {
  /** The page's deck, or null for a page of all decks: a lesson that was begun there is kept over a restart. */
  keepsFor?: string | null;
  /** While true, a request that was left is picked up each time the page comes to the front. */
  recover: boolean;
  onNotice: (notice: Notice) => void;
}

/** Cards from the user's material, written by the companion. The page places `element` among its dialogs. */
export function useCardsGeneration({ keepsFor, recover, onNotice }: Options) {
  const { cards } = useCardsStore();
  const gate = useWylaGate();
  const isFocused = useIsFocused();
  const isPresented = usePresented();
  const latest = useLatest({ gate, onNotice });
  const [generation] = useState(() =>
    createCardsGeneration({
      getCards: cards.get,
      getGate: () => latest().gate,
      isPresented,
      onNotice: (notice) => latest().onNotice(notice),
      openDrafts: () => router.push("/cards-drafts"),
    }),
  );
  const available = isCompanionAvailable();
  const isOpen = useSignal(generation.state, ({ way }) => way !== null);
  const savedMistake = useSignal(generation.state, (state) => state.savedMistake);
  useEffect(() => {
    if (recover && available && isFocused) void generation.recover();
  }, [recover, available, isFocused, generation]);

  useEffect(
    () => (keepsFor === undefined || !available ? undefined : keepLesson(generation, keepsFor)),
    [keepsFor, available, generation],
  );

  const element = (
    <>
      <GenerationSheet
        visible={isOpen && isFocused && !gate.covering}
        generation={generation}
        isChecking={gate.checking !== null}
      />
      <SavedMistakeDialog
        mistake={isFocused ? savedMistake : null}
        onDismiss={() => generation.change({ savedMistake: null })}
      />
      {gate.dialog}
    </>
  );
  return { available, open: generation.open, element };
}
