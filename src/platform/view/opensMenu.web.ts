import type { KeyboardEvent, MouseEvent } from "react";

/** A mouse and a keyboard hold nothing: they have the context menu and Enter. */
export function opensMenu(open: () => void): object {
  return {
    onContextMenu(event: MouseEvent) {
      // Whoever has marked a passage wants the browser's "copy". A single word is marked by the press itself.
      if (/\S\s+\S/.test(getSelection()?.toString() ?? "")) return;
      event.preventDefault();
      open();
    },
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== "Enter" || event.repeat) return;
      event.preventDefault();
      open();
    },
  };
}
