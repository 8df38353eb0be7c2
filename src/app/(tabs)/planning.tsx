/*
 * Shows the planning screen in its tab, with the scene backdrop.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/planning/screen/PlanningScreen"), "PlanningScreen", {
  backdrop: "scene",
  tellsWhenReady: true,
});
