/*
 * Shows the meditations tab, taken from the GuidedTabs module on demand.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/shell/GuidedTabs"), "MeditationsTab", {
  backdrop: "scene",
  tellsWhenReady: true,
});
