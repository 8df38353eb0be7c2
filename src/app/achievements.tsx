/*
 * Shows the statistics screen under the achievements route, loaded through lazyScreen.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";

export default lazyScreen(() => import("@/statistics/StatisticsScreen"), "StatisticsScreen", {
  tellsWhenReady: true,
});
