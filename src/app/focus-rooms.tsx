export { RoomLinkScreen as default } from "@/rooms/entry";
