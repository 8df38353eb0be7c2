import { use, useEffect, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import { SmartWylaContext } from "@/companion/store/SmartWylaProvider";
import { useLatest } from "@/study/kit/useLatest";
import { type CardsFlow, type CardsFlowCalls, createCardsFlow } from "./cardsFlow";

/** One store for as long as the caller is mounted. It redraws only those who subscribe to its state. */
export function useWylaCardsFlow(calls: CardsFlowCalls): CardsFlow {
  const { cards } = useCardsStore();
  const wyla = use(SmartWylaContext);
  const latest = useLatest(calls);
  const [flow] = useState(() =>
    createCardsFlow({
      getCards: cards.get,
      getWyla: wyla.get,
      askTerms: () => latest().askTerms(),
      lastLine: () => latest().lastLine(),
      onPickerChange: (isOpen) => latest().onPickerChange(isOpen),
      onSpent: () => latest().onSpent?.(),
      onRemember: (text) => latest().onRemember?.(text),
    }),
  );
  useEffect(() => flow.followLeft(), [flow]);
  return flow;
}
