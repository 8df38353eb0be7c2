const listeners: (() => boolean)[] = [];

export function onBackAction(listener: () => boolean): () => void {
  listeners.push(listener);
  return () => void listeners.splice(listeners.lastIndexOf(listener), 1);
}

/** True when somebody used the action up. */
export function pressBack(): boolean {
  return [...listeners].reverse().some((listener) => listener());
}
