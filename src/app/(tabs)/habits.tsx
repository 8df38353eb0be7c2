/*
 * Shows the habits screen in its tab, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/habits/HabitsScreen"), "HabitsScreen", { tellsWhenReady: true });
