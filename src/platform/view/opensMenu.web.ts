import type { KeyboardEvent, MouseEvent } from "react";

/** A mouse and a keyboard hold nothing: they have the context menu and Enter. */
export function opensMenu(open: () => void): object {
  return {
    onContextMenu(event: MouseEvent) {
      if (isOnLink(event)) return;
      // Whoever has marked a passage wants the browser's "copy". A single word is marked by the press itself.
      if (/\S\s+\S/.test(getSelection()?.toString() ?? "")) return;
      event.preventDefault();
      open();
    },
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== "Enter" || event.repeat || isOnLink(event)) return;
      event.preventDefault();
      open();
    },
  };
}

/** A link in the text has a menu of its own, and Enter follows it. */
function isOnLink({ target }: { target: EventTarget }): boolean {
  return target instanceof Element && target.closest("a") !== null;
}
