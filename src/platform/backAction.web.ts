import { createBackStop } from "./backStop.web";

const listeners: (() => boolean)[] = [];
const backStop = createBackStop({ isWanted: () => listeners.length > 0, onBack: goBack });

function goBack(): boolean {
  return [...listeners].reverse().some((listener) => listener());
}

function handleKey(event: KeyboardEvent) {
  // A key that is held down would close one layer after the other.
  if (event.key !== "Escape" || event.repeat || event.defaultPrevented) return;
  if (goBack()) event.preventDefault();
}

/** A text field keeps its keys from rising to the document, so they are caught on their way down. */
function handleKeyInField(event: KeyboardEvent) {
  const isField = event.target instanceof HTMLInputElement || event.target instanceof HTMLTextAreaElement;
  if (isField && !event.isComposing) handleKey(event);
}

/** Escape and the browser's Back stand for the phone's back action. */
export function onBackAction(listener: () => boolean): () => void {
  if (listeners.length === 0) {
    document.addEventListener("keydown", handleKey);
    document.addEventListener("keydown", handleKeyInField, true);
  }
  listeners.push(listener);
  backStop.place();
  return () => {
    const index = listeners.lastIndexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
    if (listeners.length > 0) return;
    document.removeEventListener("keydown", handleKey);
    document.removeEventListener("keydown", handleKeyInField, true);
  };
}
