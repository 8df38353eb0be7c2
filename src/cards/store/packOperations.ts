/*
 * Saves a pack's content as a deck, in one turn of the store's queue. The turn loads the store,
 * plans the changes against the deck that already holds the pack, writes them and reads the store
 * again. A new deck that would join a subject whose other decks are done for today first has its
 * new cards put off. The caller can withdraw a save through isCurrent until the changes are
 * planned.
 */
import { CARD_LIMITS, cleanText } from "@/cards/content/cardContent";
import type { Deck } from "@/cards/content/types";
import { applyPackSync } from "@/cards/database/packWrites";
import type { PackContent } from "@/cards/packs/packContent";
import { planPackSync } from "@/cards/packs/packSync";
import { deferNewCards } from "@/cards/scheduling/studyState";
import { scopeDayDone } from "@/cards/scheduling/todayQueue";
import { deriveSubjects } from "@/cards/subjects/deriveSubjects";
import { currentSubjectsRecord } from "@/cards/subjects/subjectsRecord";
import { currentTabState } from "@/cards/subjects/tabState";
import type { StoreParts } from "./storeParts";

interface SavedPack {
  deck: Deck;
  added: number;
  retired: number;
  isNew: boolean;
}

export type PackOperations = ReturnType<typeof createPackOperations>;

export function createPackOperations({ core, loading, plan }: StoreParts) {
  /** Whoever has finished a subject's day is not given more to do by a pack that joins it. */
  function joinsFinishedDay(deck: Deck, time: number): boolean {
    const record = currentSubjectsRecord();
    const exclusions = plan.exclusions();
    // Without a subjects record or exclusions nothing can be told about the day, so the pack is
    // added as usual.
    if (!record || !exclusions) return false;
    const { planDecks, planPausedNew, decks } = core.state.get();
    // The deck is not in the store yet; it is put beside the others just to learn which subject
    // would take it in.
    const view = deriveSubjects({
      decks: [...decks, deck],
      catalog: null,
      record,
      known: currentTabState()?.units,
      now: time,
    });
    const subject = view.subjects.find(({ deckIds }) => deckIds.includes(deck.id));
    const others = new Set(subject?.deckIds.filter((id) => id !== deck.id));
    // Also the way out when no subject takes the deck: a deck on its own joins no finished day.
    if (others.size === 0) return false;
    const studyView = { ...plan.studyView(time), decks: planDecks, pausedNewDeckIds: planPausedNew };
    return scopeDayDone(studyView, time, others);
  }

  return {
    /** Adds a pack or brings its deck up to date; fails with "obsolete_pack_sync" when overtaken. */
    savePack: (content: PackContent, title: string, isCurrent = () => true): Promise<SavedPack> => {
      function requireCurrent(): void {
        if (!isCurrent()) throw new Error("obsolete_pack_sync");
      }
      return core.inTurn(async () => {
        requireCurrent();
        await loading.ensureLoaded();
        // Loading can take a while, and a newer save may have overtaken this one meanwhile.
        requireCurrent();
        const time = core.now();
        // Looked up inside the turn, so a second save of the same pack sees the deck that the
        // first one made.
        const known = core.state.get().decks.find((deck) => deck.pack?.id === content.id) ?? null;
        const changes = planPackSync({
          deck: known,
          title: cleanText(title, CARD_LIMITS.title),
          sortOrder: core.nextSortOrder(),
          cards: core.allCards(),
          content,
          now: time,
        });
        const { deck, added, retired } = changes;
        if (!known && joinsFinishedDay(deck, time)) {
          // Neither awaited nor allowed to fail the save: the pack is stored even when the delay
          // is not.
          plan.updateStudy((study) => deferNewCards(study, deck.id, time)).catch(() => undefined);
        }
        await applyPackSync(changes);
        await loading.read();
        return { deck, added, retired, isNew: !known };
      });
    },
  };
}
