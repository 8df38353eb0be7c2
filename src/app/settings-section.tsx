export { SettingsSectionScreen as default } from "@/settings/entry";
