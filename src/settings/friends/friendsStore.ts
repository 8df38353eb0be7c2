import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import type { FriendsCatalog } from "./friendsCatalog";
import { fetchFriendsCatalog, readFriendsCatalog, saveFriendsCatalog } from "./friendsClient";

interface FriendsState {
  catalog: FriendsCatalog | null;
  /** A newer one that waits for the user, so that the list doesn't move under their finger. */
  pending: FriendsCatalog | null;
  loading: boolean;
  hasError: boolean;
}

const SWITCHED_OFF: FriendsCatalog = { schemaVersion: 1, enabled: false, friends: [] };

/** The catalog as one screen shows it. Without a server it is switched off. */
export function createFriends(apiUrl: string | null) {
  const state = createSignal<FriendsState>({
    catalog: apiUrl ? null : SWITCHED_OFF,
    pending: null,
    loading: apiUrl !== null,
    hasError: false,
  });
  /** What the user has seen during this visit. */
  let known: FriendsCatalog | null = null;
  let request: AbortController | null = null;

  function show(catalog: FriendsCatalog) {
    known = catalog;
    changeFields(state, { catalog, pending: null });
  }

  function wouldMoveTheList(fresh: FriendsCatalog): boolean {
    if (!known || fresh.enabled === false) return false;
    const showsSomething = known.friends.length > 0 || known.enabled === false;
    return showsSomething && JSON.stringify(known) !== JSON.stringify(fresh);
  }

  async function load() {
    if (!apiUrl) return;
    request?.abort();
    const { signal } = (request = new AbortController());
    changeFields(state, { loading: true, hasError: false });
    void readFriendsCatalog(apiUrl).then((cached) => {
      if (cached && !known && !signal.aborted) show(cached);
    });
    const fresh = await fetchFriendsCatalog(apiUrl, signal).catch(() => null);
    if (signal.aborted) return;
    if (fresh) {
      if (wouldMoveTheList(fresh)) changeFields(state, { pending: fresh });
      else show(fresh);
      saveFriendsCatalog(apiUrl, fresh).catch(() => undefined);
    }
    changeFields(state, { loading: false, hasError: !fresh });
  }

  /** Loads, and gives the function that ends the visit. */
  function visit(): () => void {
    void load();
    return () => {
      request?.abort();
      known = null;
    };
  }

  function applyUpdate() {
    const { pending } = state.get();
    if (pending) show(pending);
  }

  return { state: state as ReadonlySignal<FriendsState>, visit, applyUpdate, retry: load };
}
