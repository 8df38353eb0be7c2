/*
 * Binds the invitation landing to this device's storage, clock, rooms API and install referrer, as
 * one instance for its importers.
 */
import { getInstallReferrer } from "@/platform/installReferrer";
import { deviceClock } from "@/rooms/client/clock";
import { focusRoomsApi } from "@/rooms/client/roomsClient";
import { createInviteLanding } from "./createInviteLanding";
import { roomStorage } from "./roomStorage";

export const inviteLanding = createInviteLanding({
  storage: roomStorage,
  api: focusRoomsApi,
  clock: deviceClock,
  getInstallReferrer,
});
