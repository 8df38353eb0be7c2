import { useEffect, useState } from "react";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";

type ReadPage<Item, Cursor> = (
  cursor: Cursor | null,
) => Promise<{ items: readonly Item[]; cursor: Cursor | null }>;

export interface PagesState<Item, Cursor> {
  items: readonly Item[];
  /** Null when no further page is known. */
  cursor: Cursor | null;
  isLoading: boolean;
  hasFailed: boolean;
}

/**
 * A list that is read page by page. Every `question` has a list of its own, so a late answer to an
 * earlier one lands where nobody looks. The first page is asked for after `delayMs`.
 */
export function usePages<Item, Cursor>(question: string, read: ReadPage<Item, Cursor>, delayMs = 0) {
  const [pages, setPages] = useState(() => createPages(question, read));
  if (pages.question !== question) setPages(createPages(question, read));
  useEffect(() => {
    const timer = setTimeout(pages.load, delayMs);
    return () => clearTimeout(timer);
  }, [pages, delayMs]);
  return { ...useSignal(pages.state), load: pages.load, edit: pages.edit };
}

function createPages<Item, Cursor>(question: string, read: ReadPage<Item, Cursor>) {
  const state = createSignal<PagesState<Item, Cursor>>({
    items: [],
    cursor: null,
    isLoading: true,
    hasFailed: false,
  });
  let isRunning = false;
  return {
    question,
    state,
    /** The next page; after a failure, the same one again. */
    async load() {
      if (isRunning) return;
      isRunning = true;
      changeFields(state, { isLoading: true, hasFailed: false });
      try {
        const { items, cursor } = await read(state.get().cursor);
        changeFields(state, { items: [...state.get().items, ...items], cursor, isLoading: false });
      } catch {
        changeFields(state, { hasFailed: true, isLoading: false });
      }
      isRunning = false;
    },
    edit: (change: (items: readonly Item[]) => readonly Item[]) =>
      changeFields(state, { items: change(state.get().items) }),
  };
}
