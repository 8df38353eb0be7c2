import { useState } from "react";

interface Lingering<Item> {
  item: Item;
  isLeaving: boolean;
  /** Its way out has been played. */
  onGone(): void;
}

/** The items, plain data each, and those that have left the list but are still on their way out. */
export function useLingering<Item extends { key: string }>(items: readonly Item[]): Lingering<Item>[] {
  const content = JSON.stringify(items);
  const [known, setKnown] = useState({ content, items });
  let all = known.items;
  if (known.content !== content) {
    // In the order in which they came, so that no view is moved in its parent.
    all = [
      ...known.items.map((old) => items.find(({ key }) => key === old.key) ?? old),
      ...items.filter(({ key }) => !known.items.some((old) => old.key === key)),
    ];
    setKnown({ content, items: all });
  }
  return all.map((item) => ({
    item,
    isLeaving: !items.some(({ key }) => key === item.key),
    onGone: () => setKnown((now) => ({ ...now, items: now.items.filter(({ key }) => key !== item.key) })),
  }));
}
