export { FriendsScreen as default } from "@/settings/entry";
