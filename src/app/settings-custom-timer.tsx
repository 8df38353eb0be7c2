export { CustomTimerSettingsScreen as default } from "@/settings/entry";
