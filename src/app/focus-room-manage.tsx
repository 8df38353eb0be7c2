export { RoomManageScreen as default } from "@/rooms/entry";
