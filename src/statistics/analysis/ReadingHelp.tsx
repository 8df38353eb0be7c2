/*
 * Explains in words how the figures of the analysis are counted. The rhythm and goal explanations
 * are always open, while the details of the calculation fold out on request. The comparison text
 * is handed to that foldable part as children, so it opens and closes together with the details.
 */
import { type PropsWithChildren, useState } from "react";
import { View } from "react-native";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsSnapshot } from "@/intentions/records/statistics";
import { MutedText } from "@/statistics/kit/MutedText";
import { Rule } from "@/statistics/kit/Rule";
import { statisticsComparisonRangeLabel } from "@/statistics/kit/statisticsLabels";
import { StatisticsLink } from "@/statistics/kit/StatisticsLink";

/** How the analysis counts. */
export function ReadingHelp({ comparison }: Pick<StatisticsSnapshot, "comparison">) {
  // A period without a comparison drops the last explanation. With one, a `through` of null on the
  // current range selects the wording for a completed period, any other value that for one still
  // running. The ranges are joined to their labels in a template because `Words` takes a single
  // string.
  return (
    <>
      <Explanation title={texts.rhythmCalculation}>
        <Words>{texts.rhythmCalculationHint}</Words>
      </Explanation>
      <Explanation title={texts.goalCalculation}>
        <Words>{texts.consistencyHint}</Words>
      </Explanation>
      <Rule />
      <StatisticsCalculationExplanation>
        {comparison ? (
          <Explanation title={texts.comparisonDetails}>
            <Words>{`${texts.compareCurrent}: ${statisticsComparisonRangeLabel(comparison.currentRange)}`}</Words>
            <Words>{`${texts.comparePrevious}: ${statisticsComparisonRangeLabel(comparison.previousRange)}`}</Words>
            <Words>
              {comparison.currentRange.through === null
                ? texts.comparisonCompletedHint
                : texts.comparisonOngoingHint}
            </Words>
          </Explanation>
        ) : null}
      </StatisticsCalculationExplanation>
    </>
  );
}

/**
 * The summary stays visible in both states. The children come after the inner view, so they are
 * spaced like the other explanations around them.
 */
function StatisticsCalculationExplanation({ children }: PropsWithChildren) {
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <View>
        <Words>{texts.calculationSummary}</Words>
        <StatisticsLink
          expanded={isOpen}
          onPress={() => setOpen(!isOpen)}
          title={isOpen ? texts.hideCalculationDetails : texts.calculationDetails}
        />
        {isOpen ? <Words>{texts.calculationBody}</Words> : null}
      </View>
      {isOpen ? children : null}
    </>
  );
}

/**
 * The title has the header role, so a screen reader can jump from one explanation to the next.
 */
function Explanation({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <View style={{ gap: space.xxs }}>
      <AppText accessibilityRole="header" variant="titleMedium">
        {title}
      </AppText>
      {children}
    </View>
  );
}

function Words({ children }: { children: string }) {
  return (
    <MutedText style={{ lineHeight: 23 }} variant="bodyMedium">
      {children}
    </MutedText>
  );
}
