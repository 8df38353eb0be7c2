/*
 * Shows the room link screen at the focus rooms route.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/rooms/sheets/RoomLinkScreen"), "RoomLinkScreen");
