/*
 * Shows the schedules of focus protection, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(
  () => import("@/protection/schedules/FocusProtectionScheduleScreen"),
  "FocusProtectionScheduleScreen",
);
