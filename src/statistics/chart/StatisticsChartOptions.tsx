/*
 * Lets the user choose how the chart groups its time and whether it shows goals. It keeps no
 * state: each press hands a complete pair of choices to onChange, and the new values come back as
 * props. The range decides which groupings are offered and whether the goal switch can be used.
 */
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { SectionLabel } from "@/core/kit/SectionLabel";
import { SettingsRow } from "@/core/kit/SettingsRow";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { StatisticsRange } from "@/intentions/records/statisticsPeriod";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import {
  effectiveChartMode,
  statisticsAvailableChartModes,
  statisticsChartUnit,
} from "@/statistics/period/statisticsBuckets";
import type { StatisticsPreferences } from "@/statistics/period/statisticsPreferences";

type Choices = Pick<StatisticsPreferences, "chartMode" | "showGoals">;

interface Props {
  range: StatisticsRange;
  preferences: Choices;
  onChange: (choices: Choices) => void;
  onClose: () => void;
}

export function StatisticsChartOptions({
  range,
  preferences: { chartMode, showGoals },
  onChange,
  onClose,
}: Props) {
  // The selected row follows the mode in effect for this range, while the goal switch hands back
  // the stored chartMode, so that toggling goals does not overwrite the stored grouping.
  const shownMode = effectiveChartMode(range, chartMode);
  // Goals belong to day columns only. For other units the switch is disabled and explained, but
  // still shows the stored value.
  const isByDay = statisticsChartUnit(range, shownMode) === "day";
  return (
    <StatisticsModal onClose={onClose} title={texts.chartOptions}>
      <SectionLabel>{texts.chartGrouping}</SectionLabel>
      <EditorChoiceGroup>
        {statisticsAvailableChartModes(range).map((mode) => (
          <EditorChoiceRow
            key={mode}
            label={texts.chartModes[mode]}
            onPress={() => {
              selectionFeedback();
              onChange({ chartMode: mode, showGoals });
            }}
            selected={mode === shownMode}
          />
        ))}
      </EditorChoiceGroup>
      <EditorChoiceGroup>
        <SettingsRow
          accessory="switch"
          checked={showGoals}
          description={isByDay ? undefined : texts.goalsDailyOnly}
          disabled={!isByDay}
          onPress={() => onChange({ chartMode, showGoals: !showGoals })}
          title={texts.showGoals}
        />
      </EditorChoiceGroup>
    </StatisticsModal>
  );
}
