/*
 * Arranges the cards of a loaded period and turns taps on them into requests for the session log.
 * A user without history gets FirstFocusCard in place of the chart and the tags, while the links
 * stay in both cases. Each request starts from the whole period and is then narrowed to a tag or a
 * column. The heights of the two cards are reported upwards for the placeholder.
 */
import { View } from "react-native";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsCategory, StatisticsSnapshot } from "@/intentions/records/statistics";
import type { StatisticsBucket } from "@/statistics/period/statisticsBuckets";
import type { StatisticsChartView, StatisticsPreferences } from "@/statistics/period/statisticsPreferences";
import type { ChartChoices } from "@/statistics/period/useStatistics";
import type { SessionLogRequest } from "@/statistics/sessions/StatisticsSessionsScreen";
import { ChartCard } from "./ChartCard";
import { FirstFocusCard } from "./FirstFocusCard";
import { LinksCard } from "./LinksCard";
import { TagsCard } from "./TagsCard";

/** Where the summary leads. */
export interface SummaryLinks {
  onSessions: (request: SessionLogRequest) => void;
  onAnalysis: () => void;
  /**
   * Gets the snapshot on screen, so that the image shows the same figures.
   */
  onImage: (snapshot: StatisticsSnapshot) => void;
}

interface Props extends SummaryLinks {
  snapshot: StatisticsSnapshot;
  preferences: StatisticsPreferences;
  /** Nothing was ever recorded, so every figure would be 0. */
  isFirstVisit: boolean;
  onChart: (choices: ChartChoices) => void;
  onChartView: (view: StatisticsChartView) => void;
  /**
   * Card 0 holds the chart and card 1 the tags. On a first visit neither is drawn, so no height is
   * reported.
   */
  onCardHeight: (card: 0 | 1, height: number) => void;
}

/** The chosen period: its chart, its tags, and the ways deeper. */
export function StatisticsDashboard({
  snapshot,
  preferences,
  isFirstVisit,
  onChart,
  onChartView,
  onCardHeight,
  onSessions,
  onAnalysis,
  onImage,
}: Props) {
  // The base of every request: the full range, an empty filter and the label for all tags. The
  // others spread it and replace only what differs.
  const everything = { range: snapshot.range, period: preferences.period, filter: {}, label: texts.allTags };
  // Keeps the period and narrows it to one tag, whose name becomes the label. Reviewing untagged
  // sessions uses the same request with one more flag.
  const ofTag = ({ id, name }: StatisticsCategory) => ({
    ...everything,
    filter: { categoryId: id },
    label: name,
  });
  // A column of one day keeps the chosen period and filters by that day. A longer one, say
  // 2026-03-01 to 2026-03-07, becomes a custom period of its own, as the filter used here names a
  // single day.
  const ofBucket = ({ from, to }: StatisticsBucket): SessionLogRequest =>
    from === to
      ? { ...everything, filter: { day: from } }
      : { ...everything, range: { from, to }, period: { preset: "custom", from, to } };

  return (
    <>
      {isFirstVisit ? (
        <FirstFocusCard />
      ) : (
        <>
          <View onLayout={({ nativeEvent }) => onCardHeight(0, nativeEvent.layout.height)}>
            <ChartCard
              onChart={onChart}
              onChartView={onChartView}
              onSessions={(bucket) => onSessions(ofBucket(bucket))}
              preferences={preferences}
              snapshot={snapshot}
            />
          </View>
          <View onLayout={({ nativeEvent }) => onCardHeight(1, nativeEvent.layout.height)}>
            <TagsCard
              expanded={preferences.expanded}
              onExpanded={(expanded) => onChart({ expanded })}
              onReview={(untagged) => onSessions({ ...ofTag(untagged), reviewUnclassified: true })}
              onTag={(tag) => onSessions(ofTag(tag))}
              snapshot={snapshot}
            />
          </View>
        </>
      )}
      <LinksCard
        onAnalysis={onAnalysis}
        onImage={() => onImage(snapshot)}
        onSessions={() => onSessions(everything)}
      />
    </>
  );
}
