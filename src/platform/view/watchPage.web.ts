/**
 * Calls `look` at most once a second, and just for two ticks after the start or the latest change,
 * scroll, finished animation or load.
 */
const LOOKS_EVERY_MS = 1000;
const LOOKS_AFTER_CHANGE = 2;
/** What moves a page without changing its elements. */
const MOVES = ["scroll", "transitionend", "animationend", "load"];

export function watchPage(look: () => void): () => void {
  let looksLeft = LOOKS_AFTER_CHANGE;
  const note = () => void (looksLeft = LOOKS_AFTER_CHANGE);
  const changes = new MutationObserver(note);
  changes.observe(document.body, {
    attributeFilter: ["class", "style"],
    characterData: true,
    childList: true,
    subtree: true,
  });
  // Scroll and load events of inner elements do not bubble; without capture the window would miss
  // them.
  const options = { capture: true, passive: true };
  for (const type of MOVES) window.addEventListener(type, note, options);
  const timer = setInterval(() => {
    if (looksLeft === 0) return;
    looksLeft -= 1;
    look();
  }, LOOKS_EVERY_MS);
  return () => {
    clearInterval(timer);
    changes.disconnect();
    for (const type of MOVES) window.removeEventListener(type, note, options);
  };
}
