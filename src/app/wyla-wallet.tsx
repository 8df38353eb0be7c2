/*
 * Shows the wallet screen at its route, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/companion/usage/WylaWalletScreen"), "WylaWalletScreen");
