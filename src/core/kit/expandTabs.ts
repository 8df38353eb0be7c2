import type { ReactNode } from "react";

const TAB_WIDTH = 4;

export function expandTabs(text: string): string {
  if (!text.includes("\t")) return text;
  let column = 0;
  let expanded = "";
  for (const character of text) {
    if (character === "\t") {
      const width = TAB_WIDTH - (column % TAB_WIDTH);
      expanded += " ".repeat(width);
      column += width;
    } else {
      expanded += character;
      column = character === "\n" || character === "\r" ? 0 : column + 1;
    }
  }
  return expanded;
}

/** Nested elements are left alone: they expand their own. A list without tabs comes back as it is. */
export function expandTabsInChildren(children: ReactNode): ReactNode {
  if (typeof children === "string") return expandTabs(children);
  if (!Array.isArray(children)) return children;
  const expanded = children.map(expandTabsInChildren);
  return expanded.some((child, index) => child !== children[index]) ? expanded : children;
}
