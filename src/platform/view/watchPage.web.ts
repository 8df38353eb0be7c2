const LOOKS_EVERY_MS = 1000;
/** After the last change, as some of them begin a movement. */
const LOOKS_AFTER = 2;

export function watchPage(look: () => void): () => void {
  let looksLeft = LOOKS_AFTER;
  const note = () => void (looksLeft = LOOKS_AFTER);
  const changes = new MutationObserver(note);
  changes.observe(document.body, {
    attributeFilter: ["class", "style"],
    characterData: true,
    childList: true,
    subtree: true,
  });
  const scrolls = { capture: true, passive: true };
  window.addEventListener("scroll", note, scrolls);
  const timer = setInterval(() => {
    if (looksLeft === 0) return;
    looksLeft -= 1;
    look();
  }, LOOKS_EVERY_MS);
  return () => {
    clearInterval(timer);
    changes.disconnect();
    window.removeEventListener("scroll", note, scrolls);
  };
}
