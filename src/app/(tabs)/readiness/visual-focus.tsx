/*
 * Shows the visual focus exercise under readiness, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/visual/VisualFocusScreen"), "VisualFocusScreen");
