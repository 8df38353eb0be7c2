/*
 * Shows the app lists of focus protection, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(
  () => import("@/protection/lists/FocusProtectionAppsScreen"),
  "FocusProtectionAppsScreen",
);
