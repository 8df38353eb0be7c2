import { changeFields, type Signal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { type CardsEvent, readCardsEvents, writeCardsEvents } from "./cardsEvents";
import { CARDS_PREVIEW_LIMIT, type CardsFlowState, type SavedCardsState } from "./cardsFlowState";
import type { CardsShelf } from "./cardsShelf";

const ID_PREFIX = "cards:";

/** The finished batches in the thread: kept over a restart, saved as cards, or taken back. */
export function createCardsBatches(
  state: Signal<CardsFlowState>,
  shelf: CardsShelf,
  undoDrafts: (requestId: string) => Promise<void>,
) {
  let lastNumber = 0;
  let isCleared = false;

  /** Who adds a batch waits for this, so that its id lies above the stored ones. */
  const restored = readCardsEvents().then(
    (events) => {
      if (isCleared) return;
      lastNumber = Math.max(0, ...events.map(({ id }) => Number(id.slice(ID_PREFIX.length)) || 0));
      changeFields(state, { events });
    },
    () => undefined,
  );

  function setEvents(events: readonly CardsEvent[]): void {
    changeFields(state, { events });
    writeCardsEvents(events).catch(() => undefined);
  }

  function mark(requestId: string, change: Partial<CardsEvent>): void {
    setEvents(
      state.get().events.map((event) => (event.requestId === requestId ? { ...event, ...change } : event)),
    );
  }

  function setSaved(id: string, saved: SavedCardsState): void {
    changeFields(state, { saved: { ...state.get().saved, [id]: saved } });
  }

  /** Only drafts can be taken back: cards that were approved stay, and nothing may say that they are gone. */
  async function withdraw(requestId: string): Promise<boolean> {
    if (state.get().events.some((event) => event.requestId === requestId && event.undone)) return true;
    const ids = shelf.draftsOf(requestId).map(({ id }) => id);
    if (ids.length === 0) return false;
    try {
      // The log of the companion's changes reaches back two days; drafts wait longer.
      await undoDrafts(requestId).catch(() => shelf.discard(ids));
    } catch {
      return false;
    }
    mark(requestId, { undone: true });
    return true;
  }

  return {
    restored,
    withdraw,

    add(batch: Omit<CardsEvent, "id">): void {
      lastNumber += 1;
      setEvents([...state.get().events, { ...batch, id: ID_PREFIX + lastNumber }]);
    },

    async undo({ id, requestId }: CardsEvent): Promise<void> {
      const { events, saved } = state.get();
      const isOver = events.find((event) => event.id === id)?.undone || saved[id]?.status === "saving";
      if (isOver || (await withdraw(requestId))) return;
      mark(requestId, { note: appStrings.smartWyla.control.stale });
    },

    /** What has become of the batch; "gone" when its drafts were approved or removed elsewhere. */
    async save({ id, requestId }: CardsEvent): Promise<SavedCardsState | { status: "gone" }> {
      const known = state.get().saved[id];
      if (known && known.status !== "failed") return known;
      const drafts = shelf.draftsOf(requestId);
      if (drafts.length === 0) return { status: "gone" };
      setSaved(id, { status: "saving" });
      const cards = drafts
        .slice(0, CARDS_PREVIEW_LIMIT)
        .map(({ front, back, kind }) => ({ front, back, kind }));
      const outcome = await shelf.approve(drafts.map((draft) => draft.id)).then(
        (approved) => ({ status: "saved", ...approved, cards }) as const,
        () => ({ status: "failed" }) as const,
      );
      setSaved(id, outcome);
      if (outcome.status === "saved") mark(requestId, { saved: true });
      return outcome;
    },

    clear(): void {
      isCleared = true;
      changeFields(state, { saved: {} });
      setEvents([]);
    },
  };
}
