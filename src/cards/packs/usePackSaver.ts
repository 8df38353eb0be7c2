/*
 * Gives views the functions that save or start a pack, and keeps a shown pack deck in step with
 * the server. The sync fetches the pack, compares it with the deck shown by then, and saves
 * through a queue only when needed. Its effect runs anew when the pack id changes, and its cleanup
 * makes the earlier run stop reporting.
 */
import { useEffect, useEffectEvent, useState } from "react";
import { useCardsStore } from "@/cards/CardsProvider";
import type { Deck } from "@/cards/content/types";
import { createQueue } from "@/core/async/queue";
import { createSignal, useSignal } from "@/core/state/signal";
import { fetchPack } from "./packClient";
import { createPackSaver } from "./packSaver";
import { needsPackSync } from "./packSync";

/**
 * The state initializer makes one saver per mounted component. A new one on each render would
 * change `save`, a dependency of the sync effect, and restart the sync.
 */
function useSaver() {
  const { cards } = useCardsStore();
  return useState(() => createPackSaver(cards.get))[0];
}

export function usePackSaver() {
  return useSaver().save;
}

export function usePackStart() {
  return useSaver().start;
}

/** Brings a shown pack deck up to date, once for each showing. True while an incomplete one is being filled. */
export function usePackDeckSync(
  deck: Deck | null,
  onUpdated?: (added: number, retired: number, completed: boolean) => void,
): boolean {
  const save = usePackSaver();
  const [inTurn] = useState(() => createQueue());
  const [syncing] = useState(() => createSignal(false));
  // Effect events read the latest deck and callback without being dependencies. Otherwise the deck
  // changed by a save would start another sync.
  const shownDeck = useEffectEvent(() => deck);
  const report = useEffectEvent<NonNullable<typeof onUpdated>>((...news) => onUpdated?.(...news));
  const packId = deck?.pack?.id;

  useEffect(() => {
    const wasIncomplete = shownDeck()?.pack?.complete === false;
    syncing.set(wasIncomplete);
    if (!packId) return;
    let isActive = true;

    async function sync(id: string) {
      const { pack } = await fetchPack(id);
      // Read again after the request, since the deck may have changed or gone in the meantime.
      const shown = shownDeck();
      if (!isActive || !shown || !needsPackSync(shown, pack)) return;
      const saved = await inTurn(() => save(pack, { isCurrent: () => isActive }));
      const completed = wasIncomplete && saved.deck.pack?.complete === true;
      if (isActive && (saved.added > 0 || saved.retired > 0 || completed)) {
        report(saved.added, saved.retired, completed);
      }
    }

    // After a failure the deck stays as it is until it is shown again.
    void sync(packId)
      .catch(() => undefined)
      .then(() => isActive && syncing.set(false));
    // Once inactive, an old run can no longer clear the syncing state that the next deck's run has
    // set.
    return () => {
      isActive = false;
    };
  }, [packId, inTurn, save, syncing]);

  return useSignal(syncing);
}
