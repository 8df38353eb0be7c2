/*
 * Offers the whole rooms interface at once and fetches the store's code behind it when that is
 * first needed. Until then `rooms` holds the starting state; afterwards the store's changes are
 * copied into it, while the operations remain these same wrappers. `open` is the way to the store,
 * and `mount` settles whether an opened store is kept or serves just the call that waited for it.
 */
import { createShared } from "@/core/async/shared";
import { captureError } from "@/core/errors/captureError";
import { changeFields, createSignal } from "@/core/state/signal";
import { type FocusRooms, type FocusRoomsOperations, STARTING_ROOMS } from "./focusRooms";
import type { FocusRoomsStore } from "./focusRoomsStore";

function reportMissingCode(error: unknown): null {
  captureError(error, { operation: "focus-rooms.code.load", safeMessage: "Could not load the rooms' code" });
  return null;
}

/**
 * Stands for the store, whose code is kept out of the app's start. An operation that comes early,
 * as that of a room's link does, fetches the code and waits for it.
 */
export function createLazyRooms() {
  let store: FocusRoomsStore | null = null;
  let stops: (() => void)[] = [];
  let isMounted = true;

  const open = createShared(async () => {
    if (store) return store.operations;
    const { openFocusRoomsStore } = await import("./openFocusRoomsStore");
    const opened = openFocusRoomsStore();
    // The import can end after an unmount. Nothing is then kept, subscribed or started, but the
    // waiting caller still gets its operations.
    if (isMounted) {
      store = opened;
      stops = [
        opened.state.subscribe(() => changeFields<FocusRooms>(rooms, opened.state.get())),
        opened.start(),
      ];
    }
    return opened.operations;
  });

  // With a store at hand the work runs synchronously, so its effect shows at once. Otherwise it
  // waits, and if the code cannot be loaded, the error is captured and the work is dropped.
  function run(work: (operations: FocusRoomsOperations) => void) {
    if (store) work(store.operations);
    else open().then(work, reportMissingCode);
  }

  const rooms = createSignal<FocusRooms>({
    ...STARTING_ROOMS,
    // Gives null when the code cannot be loaded, whereas the two below reject, so that their
    // callers learn of it.
    refreshConfig: () => open().then((real) => real.refreshConfig(), reportMissingCode),
    confirmAppearance: (entry, profile) => open().then((real) => real.confirmAppearance(entry, profile)),
    deleteRoomData: () => open().then((real) => real.deleteRoomData()),
    setLakeMode: (mode) => run((real) => real.setLakeMode(mode)),
    enterRoom: (room) => run((real) => real.enterRoom(room)),
    enterInvitedRoom: (room, isTyped) => run((real) => real.enterInvitedRoom(room, isTyped)),
    nameRoom: (room) => run((real) => real.nameRoom(room)),
    forgetRoom: (code) => run((real) => real.forgetRoom(code)),
    cancelAppearance: () => run((real) => real.cancelAppearance()),
    rememberProfile: (profile) => run((real) => real.rememberProfile(profile)),
    hideMember: (code, pid) => run((real) => real.hideMember(code, pid)),
    setPendingInvite: (code) => run((real) => real.setPendingInvite(code)),
    inviteOpened: (code) => run((real) => real.inviteOpened(code)),
    inviteRejected: (code) => run((real) => real.inviteRejected(code)),
    discardInviteLanding: (code) => run((real) => real.discardInviteLanding(code)),
    requestRoomSheet: () => run((real) => real.requestRoomSheet()),
    reportTimerCycleActive: (active) => run((real) => real.reportTimerCycleActive(active)),
  });

  return {
    rooms,
    load: () => void open().catch(reportMissingCode),
    mount() {
      isMounted = true;
      return () => {
        isMounted = false;
        store = null;
        // `splice(0)` empties the list while handing it over, so a repeated cleanup stops nothing
        // twice.
        stops.splice(0).forEach((stop) => stop());
      };
    },
  };
}
