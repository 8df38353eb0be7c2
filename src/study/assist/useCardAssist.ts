import { router } from "expo-router";
import { useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { isCompanionAvailable } from "@/companion/client/isCompanionAvailable";
import { useWylaGate } from "@/companion/usage/useWylaGate";
import { useSignal } from "@/core/state/signal";
import { useLatest } from "@/study/kit/useLatest";
import { useMounted } from "@/study/kit/useMounted";
import { usePresented } from "@/study/kit/usePresented";
import { createCardAssist } from "./cardAssist";

export type CardAssist = ReturnType<typeof useCardAssist>;

/** The page of drafts opens only from the page that asked, and with `onDrafts` only once that lets it. */
export function useCardAssist(onDrafts: (open: () => void) => void = (open) => open()) {
  const { cards } = useCardsStore();
  const gate = useWylaGate();
  const getGate = useLatest(gate);
  const getListener = useLatest(onDrafts);
  const isPresented = usePresented();
  const isMounted = useMounted();
  const [assist] = useState(() => {
    const openDrafts = () => isPresented() && getListener()(() => router.push("/cards-drafts"));
    return createCardAssist(cards.get, getGate, openDrafts, isMounted);
  });
  const { dialog, covering, checking } = gate;
  const state = useSignal(assist.state);
  return {
    ...state,
    ...assist.operations,
    busy: state.busy ?? checking,
    available: isCompanionAvailable(),
    dialog,
    covering,
  };
}
