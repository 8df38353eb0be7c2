/*
 * Fetches the pack behind a deck and saves it, then reports success or failure as a notice. A
 * failed download and a failed save give the same notice.
 */
import { useCardsStore } from "@/cards/CardsProvider";
import type { Deck } from "@/cards/content/types";
import { fetchPack } from "@/cards/packs/packClient";
import { usePackSaver } from "@/cards/packs/usePackSaver";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { failure, type Notice, success } from "@/study/kit/NoticeBar";
import { useAction } from "@/study/kit/useAction";
import { useMounted } from "@/study/kit/useMounted";

/** Downloads a pack deck's whole content again. Its owner is keyed by the deck. */
export function usePackStudyAction(deck: Deck, onNotice: (notice: Notice) => void) {
  const store = useCardsStore();
  const save = usePackSaver();
  const { busy, run } = useAction();
  const isShown = useMounted();
  // Reads the store at the time of the call, so leaving the page or deleting the deck during the
  // download silences the notice. The saver gets the same check.
  const isCurrent = () => isShown() && store.cards.get().decks.some(({ id }) => id === deck.id);
  const tell = (notice: Notice) => isCurrent() && onNotice(notice);

  function open() {
    const packId = deck.pack?.id;
    // A deck without a pack has nothing to fetch.
    if (!packId) return;
    run(() =>
      fetchPack(packId)
        .then(({ pack }) => save(pack, { isCurrent }))
        .then(
          () => tell(success(cardsStrings.study.contentReady)),
          () => tell(failure(cardsStrings.study.downloadFailed)),
        ),
    );
  }
  return { open, busy };
}
