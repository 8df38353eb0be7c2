/*
 * Shows the recall exercise under readiness, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/recall/RecallScreen"), "RecallScreen");
