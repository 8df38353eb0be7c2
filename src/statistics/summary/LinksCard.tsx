import { GlassSurface } from "@/core/look/GlassSurface";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { canShareStatisticsImage } from "@/statistics/export/shareStatistics";
import { Rule } from "@/statistics/kit/Rule";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

/** Each is missing while the period's figures load. */
interface Props {
  onSessions?: () => void;
  onAnalysis?: () => void;
  onImage?: () => void;
}

/** The ways deeper into a period. It stands while the period loads, so that the cards below it stay in place. */
export function LinksCard({ onSessions, onAnalysis, onImage }: Props) {
  return (
    <GlassSurface style={statisticsStyles.linkCard} variant="content">
      <StatisticsLink icon="format-list-bulleted" onPress={onSessions} title={texts.sessionLog} />
      <Rule />
      <StatisticsLink icon="chart-box-outline" onPress={onAnalysis} title={texts.analysisTitle} />
      {canShareStatisticsImage ? (
        <>
          <Rule />
          <StatisticsLink icon="image-outline" onPress={onImage} title={texts.shareImage} />
        </>
      ) : null}
    </GlassSurface>
  );
}
