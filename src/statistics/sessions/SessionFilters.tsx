/*
 * Lets the user narrow the log by period and by tags. The selection belongs to the parent; this
 * component only holds which dialog is open and hands back partial changes through onChange. A
 * chosen period first has to be turned into days, which can take a call to the store, so the
 * period dialog stays up until the range is known, while chosen tags are passed on at once.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { createLatest } from "@/core/async/latest";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { space } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { useIntentions } from "@/intentions/IntentionsProvider";
import { resolveStatisticsRange, type StatisticsPeriod } from "@/intentions/records/statisticsPeriod";
import { FilterPill } from "@/statistics/kit/FilterPill";
import { MutedText } from "@/statistics/kit/MutedText";
import { statisticsRangeLabel } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";
import { StatisticsPeriodDialog } from "@/statistics/period/StatisticsPeriodDialog";
import type { StatisticsSessionSelection } from "./sessionSelection";
import { StatisticsTagsDialog } from "./StatisticsTagsDialog";

interface Props {
  selection: StatisticsSessionSelection;
  offersTags: boolean;
  /**
   * Gets only the fields that change, so the receiver must merge them into the selection it holds.
   */
  onChange: (change: Partial<StatisticsSessionSelection>) => void;
}

export function SessionFilters({ selection: { period, range, tags }, offersTags, onChange }: Props) {
  const getStatistics = useIntentions((intentions) => intentions.getStatistics);
  const weekStartDay = useWeekStartDay();
  // Null means closed. The other three keep the same dialog mounted, so it can go from open to
  // busy to failed without being reopened.
  const [periodDialog, setPeriodDialog] = useState<"open" | "busy" | "failed" | null>(null);
  const [isChoosingTags, setChoosingTags] = useState(false);
  // createLatest is passed as the initializer, so one instance lasts as long as the component and
  // each apply is measured against the ones after it.
  const [beginApply] = useState(createLatest);

  /** Only the store knows the first day of "all". */
  async function rangeOf(next: StatisticsPeriod) {
    if (next.preset === "all") return (await getStatistics(next)).range;
    return resolveStatisticsRange(next, Date.now(), null, weekStartDay);
  }

  async function applyPeriod(next: StatisticsPeriod) {
    const isLatest = beginApply();
    setPeriodDialog("busy");
    // A failed read becomes null, so success and failure both pass the check for the latest apply.
    const days = await rangeOf(next).catch(() => null);
    // Comes before both outcomes: an apply that was overtaken or closed must neither report an
    // error nor change the selection.
    if (!isLatest()) return;
    if (!days) return setPeriodDialog("failed");
    // Period and range go out in one change, so the label on the pill and the days below it can't
    // disagree.
    onChange({ period: next, range: days });
    setPeriodDialog(null);
    selectionFeedback();
  }

  return (
    <View style={styles.filters}>
      <View style={[statisticsStyles.row, styles.pills]}>
        <View>
          <FilterPill
            icon="calendar-range"
            label={texts.periods[period.preset]}
            onPress={() => setPeriodDialog("open")}
          />
        </View>
        {offersTags ? (
          <FilterPill
            active={tags.length > 0}
            icon="tag-multiple-outline"
            label={tags.length > 1 ? texts.selectedTags(tags.length) : (tags[0]?.name ?? texts.allTags)}
            onPress={() => setChoosingTags(true)}
          />
        ) : null}
        {offersTags && tags.length > 0 ? (
          <IconButton
            accessibilityLabel={texts.clearTags}
            icon="close-circle-outline"
            onPress={() => onChange({ tags: [] })}
            size={20}
            style={statisticsStyles.iconButton}
          />
        ) : null}
      </View>
      <MutedText style={statisticsStyles.centred}>{statisticsRangeLabel(range)}</MutedText>

      {periodDialog ? (
        <StatisticsPeriodDialog
          busy={periodDialog === "busy"}
          error={periodDialog === "failed" ? texts.loadError : undefined}
          onApply={(next) => void applyPeriod(next)}
          onClose={() => {
            // Starting a new turn outdates an apply that is still waiting; without it, a late
            // answer would change the selection after the dialog was closed.
            beginApply();
            setPeriodDialog(null);
          }}
          period={period}
          range={range}
        />
      ) : null}
      {isChoosingTags ? (
        <StatisticsTagsDialog
          onApply={(chosen) => {
            onChange({ tags: chosen });
            setChoosingTags(false);
          }}
          onClose={() => setChoosingTags(false)}
          selected={tags}
        />
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  filters: { paddingBottom: space.xs },
  pills: { columnGap: 6, justifyContent: "center", rowGap: 0 },
});
