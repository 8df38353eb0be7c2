/*
 * Shows the screen for managing a room, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/rooms/manage/RoomManageScreen"), "RoomManageScreen");
