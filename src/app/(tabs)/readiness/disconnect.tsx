/*
 * Shows the disconnect exercise under readiness, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/readiness/stillness/DisconnectScreen"), "DisconnectScreen");
