/*
 * Shows the friends screen from settings, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/settings/friends/FriendsScreen"), "FriendsScreen");
