export { FocusProtectionScheduleScreen as default } from "@/protection/entry";
