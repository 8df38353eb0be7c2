import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { getFriendsApiUrl } from "./friendsClient";
import { createFriends } from "./friendsStore";

/** The catalog for one screen, asked for anew each time that screen becomes active. */
export function useFriends(active = true) {
  const [friends] = useState(() => createFriends(getFriendsApiUrl()));
  useEffect(() => (active ? friends.visit() : undefined), [active, friends]);
  return { ...useSignal(friends.state), applyUpdate: friends.applyUpdate, retry: friends.retry };
}
