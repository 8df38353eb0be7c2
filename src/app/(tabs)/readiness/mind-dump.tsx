/*
 * Shows the mind dump exercise under readiness, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/mindDump/MindDumpScreen"), "MindDumpScreen");
