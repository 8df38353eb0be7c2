import { deviceClock } from "@/rooms/client/clock";
import { roomsClient } from "@/rooms/client/roomsClient";
import { createFocusRoomsStore, type FocusRoomsStore } from "./focusRoomsStore";
import { inviteLanding } from "./inviteLanding";
import { createRoomReminders } from "./roomReminders";
import { roomStorage } from "./roomStorage";

export const roomReminders = createRoomReminders(roomStorage.device, deviceClock);

/** The store on this device's storage, clock and client. */
export function openFocusRoomsStore(): FocusRoomsStore {
  return createFocusRoomsStore({
    client: roomsClient,
    storage: roomStorage,
    landing: inviteLanding,
    reminders: roomReminders,
    clock: deviceClock,
  });
}
