import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/rooms/entry"), "RoomLinkScreen");
