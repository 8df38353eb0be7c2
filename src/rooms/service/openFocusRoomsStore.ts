/*
 * Puts the store together from this device's client, storage, clock and landing. The reminders and
 * the attendance are made once, on import, while each call of `openFocusRoomsStore` makes a new
 * store over them.
 */
import { deviceClock } from "@/rooms/client/clock";
import { roomsClient } from "@/rooms/client/roomsClient";
import { createAttendance } from "./attendance";
import { createFocusRoomsStore, type FocusRoomsStore } from "./focusRoomsStore";
import { inviteLanding } from "./inviteLanding";
import { createRoomReminders } from "./roomReminders";
import { roomStorage } from "./roomStorage";

/**
 * Shared by the attendance and the store, so that their changes wait in the same queue.
 */
const reminders = createRoomReminders(roomStorage.device, deviceClock);
export const attendance = createAttendance(roomsClient.focusRoomsApi, reminders);

/** The store on this device's storage, clock and client. */
export function openFocusRoomsStore(): FocusRoomsStore {
  return createFocusRoomsStore({
    client: roomsClient,
    storage: roomStorage,
    landing: inviteLanding,
    reminders,
    attendance,
    clock: deviceClock,
  });
}
