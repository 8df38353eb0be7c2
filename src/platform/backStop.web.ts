interface Owner {
  isWanted(): boolean;
  onBack(): void;
}

/** The router knows its entries by `id`. */
type EntryState = { id?: string; isBackStop?: boolean } | null;

/**
 * A page cannot refuse the browser's Back. So a copy of the current entry is laid on top of the
 * history, and Back only steps off the copy. Taking it away again would race with the router's next
 * move; it stays instead, and the router's moves are corrected for it.
 */
export function createBackStop({ isWanted, onBack }: Owner) {
  const push = history.pushState.bind(history);
  const replace = history.replaceState.bind(history);
  const go = history.go.bind(history);
  let stop = readStop();
  let isReturning = false;
  /**
   * The router waits only 100 ms for its own move, and then writes the entry that it believes to be on.
   * It would take the late arrival for the user's move to an unknown page, and build all screens anew.
   */
  let move: { early?: Parameters<History["replaceState"]> } | null = null;
  /**
   * An address that changes while a copy lies on top reaches the copy alone. Coming back to the older
   * one, the router would build all screens anew, with parameters that were used up long ago.
   */
  const laterAddresses = new Map<string | undefined, string>();

  function readStop() {
    const state = history.state as EntryState;
    return state?.isBackStop ? { id: state.id, url: location.href } : null;
  }

  function place() {
    if (stop || isReturning || !isWanted()) return;
    push({ ...history.state, isBackStop: true }, "");
    stop = readStop();
  }

  history.pushState = (state, unused, url) => {
    if (stop) laterAddresses.set(stop.id, stop.url);
    (stop ? replace : push)(state, unused, url);
    stop = null;
    move = null;
    isReturning = false;
    place();
  };
  history.replaceState = (state, unused, url) => {
    if (move) move.early = [state, unused, url];
    replace(stop ? { ...state, isBackStop: true } : state, unused, url);
    stop = readStop();
  };
  history.go = (steps = 0) => {
    move = steps < 0 ? {} : null;
    go(stop && steps < 0 ? steps - 1 : steps);
  };

  function follow(event: PopStateEvent) {
    const left = stop;
    const wasReturning = isReturning;
    const early = move?.early;
    move = null;
    const id = (event.state as EntryState)?.id;
    if (laterAddresses.has(id)) replace(event.state, "", laterAddresses.get(id));
    laterAddresses.delete(id);
    if (early) replace(...early);
    stop = readStop();
    isReturning = false;
    if (early) {
      event.stopImmediatePropagation();
      place();
    } else if (stop && wasReturning) {
      event.stopImmediatePropagation();
      onBack();
    } else if (left && !stop && left.id === id) {
      event.stopImmediatePropagation();
      // The router may have changed the address meanwhile.
      replace(event.state, "", left.url);
      // Forward, not a new entry: browsers skip those that were added without a touch.
      isReturning = isWanted();
      go(isReturning ? 1 : -1);
    } else {
      place();
    }
  }
  // The window calls its listeners in the order they were added, and the router's must come later.
  window.addEventListener("popstate", follow);

  return { place };
}
