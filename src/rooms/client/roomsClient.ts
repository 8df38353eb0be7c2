/*
 * Sets up the rooms client with the backend's origin, storage and device clock, once the drift
 * listener is in place to hear of its answers.
 */
import { BACKEND_ORIGIN } from "@/core/settings";
import { setContractDriftListener } from "@/rooms/contract/contractDrift";
import { roomStorage } from "@/rooms/service/roomStorage";
import { deviceClock } from "./clock";
import { createDriftReporter } from "./createDriftReporter";
import { createRoomsClient } from "./createRoomsClient";

setContractDriftListener(createDriftReporter());

export const roomsClient = createRoomsClient(() => BACKEND_ORIGIN, roomStorage, deviceClock);

export const { focusRoomsApi, presenceApi, serverNow } = roomsClient;
