import { useEffect, useLayoutEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { deviceClock } from "@/rooms/client/clock";
import { presenceApi } from "@/rooms/client/roomsClient";
import { inviteLanding } from "@/rooms/service/inviteLanding";
import { roomStorage } from "@/rooms/service/roomStorage";
import { createLakePresence } from "./createLakePresence";
import { lakeKeyOf, type LakePresence, type LakePresenceInputs } from "./lakePresence";

const parts = {
  api: presenceApi,
  stored: roomStorage.presence,
  clock: deviceClock,
  reportFirstSession: inviteLanding.reportFirstSession,
};

/** Mount it once: it holds the user's session on the lake. */
export function useLakePresence(inputs: LakePresenceInputs): LakePresence {
  const [store] = useState(() => createLakePresence(parts, inputs));
  useLayoutEffect(() => store.setInputs(inputs), [store, inputs]);
  useEffect(() => store.start(), [store]);
  const presence = useSignal(store.presence);
  // The store hears of a new place one drawing late; the old place's view must not show in that one.
  return presence.lakeKey === lakeKeyOf(inputs) ? presence : { ...presence, view: null };
}
