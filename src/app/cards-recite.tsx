/*
 * Shows the recitation screen at its route, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/study/recite/RecitationScreen"), "RecitationScreen");
