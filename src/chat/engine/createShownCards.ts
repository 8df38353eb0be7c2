/*
 * Keeps four lists of cards in memory, shows them through the chat's state and passes their
 * changes on to the stores behind them. The mechanics they share are in showList: a change is
 * shown before it is written, and a read that a change has overtaken is done again. After start()
 * the command journal is followed as well, so that links show which of their results were undone.
 */
import { type CommandData, subscribeCommandData } from "@/chat/commands/journal";
import type { ResultCard } from "@/chat/offers/groupResultCards";
import type { WylaPlan } from "@/chat/plans/wylaPlan";
import type { WylaLink } from "@/chat/workflow/chatCards";
import {
  choiceStore,
  linkStore,
  type ListStore,
  quizProgressStore,
  quizStore,
  withItem,
} from "@/chat/workflow/listStores";
import { planLink } from "@/chat/workflow/planLink";
import type { ChatCore } from "./chatCore";

export type ShownCards = ReturnType<typeof createShownCards>;

/** The cards under the lines of the conversation, as the chat shows them. */
export function createShownCards({ state, set }: ChatCore) {
  const choices = showList(choiceStore, (items) => set({ choices: items }));
  const links = showList(linkStore, (items) => set({ links: items }));
  const quizzes = showList(quizStore, (items) => set({ quizzes: items }));
  const progress = showList(quizProgressStore, (items) =>
    set({ quizProgress: new Map(items.map((item) => [item.at, item])) }),
  );

  /** An undo may also come by words, or from the dialog of his memory. */
  function followUndos({ entries }: CommandData) {
    const reverted = new Set(entries.filter((entry) => entry.reverted).map(({ id }) => id));
    // With entries a and b, a card is undone only once both are reverted. The length is asked
    // first because every() is true of an empty list.
    const isNewlyUndone = ({ undone, entries: ids = [] }: ResultCard) =>
      !undone && ids.length > 0 && ids.every((id) => reverted.has(id));
    const marked = (link: WylaLink) =>
      link.cards?.some(isNewlyUndone)
        ? {
            ...link,
            cards: link.cards.map((card) => (isNewlyUndone(card) ? { ...card, undone: true } : card)),
          }
        : link;
    // An untouched link comes back as the same object, so comparing identities tells whether
    // anything has to be written at all.
    if (state.get().links.some((link) => marked(link) !== link)) links.change((all) => all.map(marked));
  }

  return {
    choices,
    links,
    quizzes,
    progress,

    setAnswer(lines: readonly string[], answered: number | "typed" | undefined): void {
      if (lines.length === 0) return;
      choices.change((cards) =>
        cards.map((card) => (lines.includes(card.at) ? { ...card, answered } : card)),
      );
    },

    removeLink: (at: string) => links.change((all) => all.filter((link) => link.at !== at)),

    /** A card that can't be made is no reason to call the plan failed. */
    async addLink(plan: WylaPlan, at: string, change?: Partial<WylaLink>): Promise<void> {
      const link = await planLink(plan, at).catch(() => null);
      if (link) links.change((all) => withItem(all, { ...link, ...change }));
    },

    start(): () => void {
      for (const list of [choices, links, quizzes, progress]) void list.reload();
      return subscribeCommandData(followUndos);
    },
  };
}

/** A change shows at once, and holds for this run even if it can't be stored. */
function showList<Item>(store: ListStore<Item>, show: (items: readonly Item[]) => void) {
  let items: readonly Item[] = [];
  let changes = 0;

  async function reload(): Promise<void> {
    const before = changes;
    const stored = await store.read().catch(() => null);
    // What was read may lack a change made during the wait: if the count went from 2 to 3, showing
    // it could undo that change on the screen.
    if (changes !== before) return reload();
    if (stored) show((items = stored));
  }

  function change(edit: (current: readonly Item[]) => readonly Item[]): void {
    changes += 1;
    // The end of the list survives: with a limit of 3, five items leave the last three. The store
    // gets the edit itself, not this shortened result.
    show((items = edit(items).slice(-store.kept)));
    store.update(edit).catch(() => undefined);
  }
  return { reload, change };
}
