import type { useNavigationContainerRef } from "expo-router";

type Navigation = NonNullable<ReturnType<typeof useNavigationContainerRef>["current"]>;
type State = NonNullable<Parameters<Navigation["resetRoot"]>[0]>;

/**
 * The browser's Back over a reload leads to a page that the router does not know. It makes a new
 * state from the address, and would build the whole app anew: a meditation would stop.
 */
export function keepRoot(navigation: Navigation | null): (() => void) | undefined {
  if (!navigation) return;
  const { resetRoot } = navigation;
  navigation.resetRoot = (state) => resetRoot(state && withOpenRoot(state, navigation.getRootState()));
  return () => {
    navigation.resetRoot = resetRoot;
  };
}

/** What lies lowest, the root and the group of tabs in it, stays what it is by its key. */
function withOpenRoot(next: State, open: State | undefined): State {
  const [first, ...above] = next.routes;
  const same = open?.routes.find(({ name }) => name === first?.name);
  // A state that the router remembers has its keys.
  if (!first || !same || first.key) return next;
  const state = first.state ? withOpenRoot(first.state, same.state) : same.state;
  const otherTabs = open?.type === "tab" ? open.routes.filter((route) => route !== same) : [];
  return { ...next, routes: [{ ...first, key: same.key, state }, ...above, ...otherTabs] } as State;
}
