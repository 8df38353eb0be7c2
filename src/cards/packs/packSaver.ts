import type { Cards } from "@/cards/store/cards";
import { examUnitSiblings } from "@/cards/store/examUnitDates";
import { type PackDemoCard, packDemoCard } from "./examUnits";
import type { PackSummary } from "./packCatalog";
import { fetchPackContent } from "./packClient";
import { sessionPackCatalog } from "./packSession";
import { packFailureReason, PackRequestError } from "./sendPackRequest";

/** So many cards has the first review of a pack. */
export const FIRST_CARDS = 5;

export type PackSaveResult = Awaited<ReturnType<Cards["savePack"]>>;

type NamedPack = Pick<PackSummary, "id" | "title">;

export interface PackSaveOptions {
  /** While it answers true the save is still wanted. */
  isCurrent?: () => boolean;
}

/** `cards` gives the store as it is at the moment of asking. */
export function createPackSaver(cards: () => Cards) {
  /** Fails with "obsolete_pack_sync" once it is no longer wanted, else with a `PackRequestError`. */
  async function save(pack: NamedPack, { isCurrent }: PackSaveOptions = {}): Promise<PackSaveResult> {
    function requireCurrent() {
      if (isCurrent?.() === false) throw new Error("obsolete_pack_sync");
    }
    requireCurrent();
    const content = await fetchPackContent(pack.id);
    requireCurrent();
    try {
      const result = await cards().savePack(content, pack.title, isCurrent);
      if (result.isNew) await takeExamDate(result);
      return result;
    } catch {
      throw new PackRequestError("server");
    }
  }

  async function takeExamDate({ deck }: PackSaveResult) {
    const { decks, updateDeck } = cards();
    const examDate = examUnitSiblings(decks, deck, sessionPackCatalog()).find(
      (one) => one.examDate,
    )?.examDate;
    if (examDate) await updateDeck(deck.id, { examDate }).catch(() => undefined);
  }

  /** Makes the pack a deck that the user can find, and answers its id. */
  async function start(pack: NamedPack): Promise<string> {
    const { deck } = await save(pack);
    if (!cards().settings.tabEnabled) await cards().setTabEnabled(true);
    return deck.id;
  }

  return { save, start };
}

export function packStartFailure(error: unknown): "connection" | "other" {
  const reason = packFailureReason(error);
  return reason === "connection" || reason === "busy" ? "connection" : "other";
}

export function firstCardsHref(deckId: string) {
  return { pathname: "/cards-review", params: { deck: deckId, first: "1" } } as const;
}

export function loadPackDemoCard(pack: NamedPack): Promise<PackDemoCard | null> {
  return fetchPackContent(pack.id).then(
    (content) => packDemoCard(content, pack.title),
    () => null,
  );
}
