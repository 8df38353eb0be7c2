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
    (stop ? replace : push)(state, unused, url);
    stop = null;
    isReturning = false;
    place();
  };
  history.replaceState = (state, unused, url) => {
    replace(stop ? { ...state, isBackStop: true } : state, unused, url);
    stop = readStop();
  };
  history.go = (steps = 0) => go(stop && steps < 0 ? steps - 1 : steps);

  function follow(event: PopStateEvent) {
    const left = stop;
    const wasReturning = isReturning;
    stop = readStop();
    isReturning = false;
    if (stop && wasReturning) {
      event.stopImmediatePropagation();
      onBack();
    } else if (left && !stop && left.id === (event.state as EntryState)?.id) {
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
