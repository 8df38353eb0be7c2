/*
 * Picks a series' colour for the current theme, with the muted surface colour for the series that
 * has no category.
 */
import type { MD3Theme } from "react-native-paper";
import { statisticsTagColor } from "@/statistics/kit/statisticsColors";
import type { StatisticsTagSeries } from "./statisticsTagChart";

export function seriesColor({ category }: StatisticsTagSeries, { colors, dark }: MD3Theme): string {
  return statisticsTagColor(category?.color ?? colors.onSurfaceVariant, dark);
}
