/*
 * Shows the account screen, where the Apple callback route leads too.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/account/screen/AccountScreen"), "AccountScreen");
