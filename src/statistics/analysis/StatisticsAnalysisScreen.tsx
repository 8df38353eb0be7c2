/*
 * Lays out the analysis of one period: comparison, rhythm, details and, on request, the lifetime
 * figures. It loads nothing itself; the snapshot and the overview come from the parent, which also
 * decides when to close it. Two local flags control the lifetime section and the help dialog, and
 * both start closed again on each mount.
 */
import { useIsFocused } from "expo-router";
import { type ReactNode, useState } from "react";
import { View } from "react-native";
import { IconButton } from "react-native-paper";
import { useBackAction } from "@/core/dialogs/useBackAction";
import { ScreenHeader } from "@/core/kit/ScreenHeader";
import { GlassSurface } from "@/core/look/GlassSurface";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { AchievementSnapshot } from "@/intentions/records/achievementInsights";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { CardColumn } from "@/statistics/kit/CardColumn";
import { PeriodFigures } from "@/statistics/kit/PeriodFigures";
import { StatisticsCard } from "@/statistics/kit/StatisticsCard";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { ComparisonBars } from "./ComparisonBars";
import { LifetimeInsights } from "./LifetimeInsights";
import { ReadingHelp } from "./ReadingHelp";
import { RhythmCard } from "./RhythmCard";

interface Props {
  /**
   * Belongs to the chosen period, and supplies the range in the subtitle as well as the comparison
   * that the help explains.
   */
  data: StatisticsSnapshot;
  /**
   * Covers the whole lifetime, so it does not follow the range in the header.
   */
  overview: AchievementSnapshot;
  onClose: () => void;
  /**
   * Set when these figures are kept after a failed refresh; it stands above the cards.
   */
  refreshNotice?: ReactNode;
}

export function StatisticsAnalysisScreen({ data, overview, onClose, refreshNotice }: Props) {
  // `LifetimeInsights` is mounted only while this is true. That matters beyond layout, since
  // mounting it marks insights as seen: opening the analysis alone does not.
  const [isLifetimeOpen, setLifetimeOpen] = useState(false);
  const [isHelpOpen, setHelpOpen] = useState(false);
  // The back action follows the focus of the route and does the same as the back button in the
  // header.
  useBackAction(useIsFocused(), onClose);
  return (
    <View style={statisticsStyles.flex}>
      <ScreenHeader
        backLabel={texts.backToStatistics}
        onBack={onClose}
        style={[statisticsStyles.page, statisticsStyles.header]}
        subtitle={statisticsRangeLabel(data.range)}
        title={texts.analysisTitle}
        trailing={
          <IconButton
            accessibilityLabel={texts.readingNumbers}
            icon="information-outline"
            onPress={() => setHelpOpen(true)}
            style={statisticsStyles.iconButton}
          />
        }
      />
      <CardColumn>
        {refreshNotice}
        {data.comparison ? <ComparisonBars comparison={data.comparison} /> : null}
        <RhythmCard data={data} />
        <StatisticsCard title={texts.periodDetails}>
          <PeriodFigures snapshot={data} />
        </StatisticsCard>
        <GlassSurface style={statisticsStyles.linkCard} variant="content">
          <StatisticsLink
            expanded={isLifetimeOpen}
            icon="history"
            onPress={() => setLifetimeOpen(!isLifetimeOpen)}
            title={texts.lifetimeAnalysis}
          />
          {isLifetimeOpen ? <LifetimeInsights overview={overview} /> : null}
        </GlassSurface>
      </CardColumn>
      <StatisticsModal onClose={() => setHelpOpen(false)} title={texts.readingNumbers} visible={isHelpOpen}>
        <ReadingHelp comparison={data.comparison} />
      </StatisticsModal>
    </View>
  );
}
