const listeners: (() => boolean)[] = [];

function handleKey(event: KeyboardEvent) {
  if (event.key !== "Escape" || event.defaultPrevented) return;
  if ([...listeners].reverse().some((listener) => listener())) event.preventDefault();
}

/** Escape stands for the phone's back action. */
export function onBackAction(listener: () => boolean): () => void {
  if (listeners.length === 0) document.addEventListener("keydown", handleKey);
  listeners.push(listener);
  return () => {
    const index = listeners.lastIndexOf(listener);
    if (index >= 0) listeners.splice(index, 1);
    if (listeners.length === 0) document.removeEventListener("keydown", handleKey);
  };
}
