export { SettingsHomeScreen as default } from "@/settings/entry";
