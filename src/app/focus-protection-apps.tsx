export { FocusProtectionAppsScreen as default } from "@/protection/entry";
