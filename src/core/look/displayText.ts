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

/** Only before a letter: a row of numbers must still be able to wrap. */
function keepCounts(text: string): string {
  return text.replace(/(\d) (?=\p{L})/gu, "$1\u00A0");
}

/** In an Arabic line the signs of "C++" and "C#" would go to the name's other side. */
export function keepSigns(text: string): string {
  return text.replace(/[A-Za-z][+#]+(?![+#\w\u200E\u2069])/g, "$&\u200E");
}

/**
 * Text as it is drawn: tabs have their width, and no line ends between a number and what it counts.
 * Nested elements are left alone: they see to their own. A list that stays the same comes back as it is.
 */
export function displayText(children: string): string;
export function displayText(children: ReactNode): ReactNode;
export function displayText(children: ReactNode): ReactNode {
  if (typeof children === "string") return keepSigns(keepCounts(expandTabs(children)));
  if (!Array.isArray(children)) return children;
  const shown = children.map((child: ReactNode) => displayText(child));
  return shown.some((child, index) => child !== children[index]) ? shown : children;
}
