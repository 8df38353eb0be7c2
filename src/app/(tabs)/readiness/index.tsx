/*
 * Shows the list of exercises as the start of readiness.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/hub/ExercisesScreen"), "ExercisesScreen", {
  backdrop: "scene",
});
