/*
 * Wires the parts of the rooms client together and hands out a flat set of functions. The sender
 * comes first, because the identity sends through it and both APIs need the identity. All requests
 * share one sender and one server clock, and the two listener sets let outsiders hear of an
 * unavailable service or a new identity.
 */
import { createListeners } from "@/core/state/listeners";
import type { RoomStorage } from "@/rooms/service/roomStorage";
import type { Clock } from "./clock";
import { createFocusRoomsApi } from "./focusRoomsApi";
import { createIdentity } from "./identity";
import { createPresenceApi } from "./presenceApi";
import { createRoomMutations } from "./roomMutations";
import { createSender } from "./sender";
import { createServerClock } from "./serverClock";

export type RoomsClient = ReturnType<typeof createRoomsClient>;

/** One device's road to the rooms service. With an empty origin nothing is ever sent. */
export function createRoomsClient(origin: () => string, storage: RoomStorage, clock: Clock) {
  const unavailable = createListeners();
  const created = createListeners();
  const serverClock = createServerClock(clock);
  // Origin is passed on as a function, not as text, so it can be read again later instead of being
  // fixed at creation.
  const send = createSender(origin, serverClock, unavailable.notify);
  const identity = createIdentity(send, storage, created.notify);
  const mutations = createRoomMutations(storage.keyValue, clock);

  return {
    focusRoomsApi: createFocusRoomsApi({ origin, send, identity, mutations }),
    presenceApi: createPresenceApi(send, identity),
    isRoomsConfigured: () => origin() !== "",
    deleteRoomIdentity: identity.delete,
    endRoomDeletion: identity.endDeletion,
    retryRoomDeletion: identity.retryDeletion,
    keepRoomIdentity: identity.keep,
    subscribeRoomUnavailable: unavailable.add,
    subscribeIdentityCreated: created.add,
    serverNow: serverClock.now,
  };
}
