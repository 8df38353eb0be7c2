export { AccountScreen as default } from "@/account/entry";
