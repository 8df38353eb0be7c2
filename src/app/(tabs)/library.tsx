/*
 * Shows the library tab, one of two from GuidedTabs.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/shell/GuidedTabs"), "LibraryTab", {
  backdrop: "scene",
  tellsWhenReady: true,
});
