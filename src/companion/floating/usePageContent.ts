import { type RefObject, useEffectEvent, useLayoutEffect, useState } from "react";
import type { View } from "react-native";
import type { Box } from "@/companion/portrait/peekLayout";
import { createSignal, useSignal } from "@/core/state/signal";
import { findPageContent } from "@/platform/view/pageContent";
import { watchPage } from "@/platform/view/watchPage";

const NOTHING: readonly Box[] = [];

interface Watch {
  /** Any view on the page; without one nothing is known of it. */
  page: RefObject<View | null> | undefined;
  /** The figure's own layer, which does not count. */
  layer: RefObject<View | null>;
  area: Box;
  /** Off, it keeps what was seen last. */
  isWatching: boolean;
}

/** What there is to read or press in a part of the page. */
export function usePageContent({ page, layer, area, isWatching }: Watch): readonly Box[] {
  const [seen] = useState(() => createSignal<{ page: typeof page; content: readonly Box[] } | null>(null));
  const look = useEffectEvent(() => {
    const content = page ? findPageContent(page.current, area, layer.current) : NOTHING;
    const known = seen.get();
    if (known?.page !== page || JSON.stringify(known?.content) !== JSON.stringify(content))
      seen.set({ page, content });
  });
  useLayoutEffect(() => {
    if (!isWatching) return;
    look();
    return watchPage(look);
  }, [area.height, area.width, area.x, isWatching, page]);
  const known = useSignal(seen);
  return known && known.page === page ? known.content : NOTHING;
}
