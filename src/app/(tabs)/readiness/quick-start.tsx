/*
 * Shows the quick readiness screen at its route, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/quick/QuickReadinessScreen"), "QuickReadinessScreen");
