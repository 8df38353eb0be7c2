/*
 * Lets the user pick a preset period or a custom range of two days. A preset is handed to onApply
 * at once, while "custom" first reveals the two ends and the calendar. Pressing a day sets the end
 * being edited: the start moves the editing on to the end, and the end applies the range. The
 * choice under way lives in local state, and the caller reports progress and failure back through
 * busy and error.
 */
import { useState } from "react";
import { ActivityIndicator } from "react-native-paper";
import { EditorChoiceGroup, EditorChoiceRow } from "@/core/kit/EditorOptionRow";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import type { LocalDayKey } from "@/core/time/days";
import { firstOfMonth } from "@/core/time/monthGrid";
import { useToday } from "@/core/time/useToday";
import {
  STATISTICS_PRESETS,
  type StatisticsPeriod,
  type StatisticsPreset,
  type StatisticsRange,
} from "@/intentions/records/statisticsPeriod";
import { AlertText } from "@/statistics/kit/MutedText";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import { StatisticsModal } from "@/statistics/kit/StatisticsModal";
import { RangeCalendar } from "./RangeCalendar";

/**
 * These names serve as row order, as keys into the chosen days and as keys into the texts.
 */
const ENDS = ["from", "to"] as const;

interface Props {
  period: StatisticsPeriod;
  /**
   * The range that the calendar starts with, whatever preset is chosen.
   */
  range: StatisticsRange;
  /** The caller applies the period and closes the dialog. */
  onApply: (period: StatisticsPeriod) => void;
  onClose: () => void;
  busy?: boolean;
  error?: string;
}

export function StatisticsPeriodDialog({ period, range, onApply, onClose, busy = false, error }: Props) {
  const today = useToday();
  // The props are read for the first render alone. A later change of period or range does not
  // reach this state while the dialog stays mounted.
  const [preset, setPreset] = useState(period.preset);
  const [days, setDays] = useState({ from: range.from, to: range.to });
  const [editedEnd, setEditedEnd] = useState<(typeof ENDS)[number]>("from");
  const [month, setMonth] = useState(() => firstOfMonth(range.from));

  // "custom" has no days of its own to apply yet, so it restarts at the first end and waits for
  // the calendar.
  function choosePreset(next: StatisticsPreset) {
    selectionFeedback();
    setPreset(next);
    if (next === "custom") setEditedEnd("from");
    else onApply({ preset: next });
  }

  // Moves the other end along when the pressed day would turn the range around.
  function chooseDay(day: LocalDayKey) {
    selectionFeedback();
    if (editedEnd === "from") {
      // With 10 to 20 chosen, pressing 25 as the start gives 25 to 25, while pressing 12 gives 12
      // to 20. Nothing is applied until the end is pressed too.
      setDays({ from: day, to: day > days.to ? day : days.to });
      setEditedEnd("to");
    } else {
      // With 10 to 20 chosen, pressing 4 as the end gives 4 to 4. The object is built first
      // because days still holds the old values during this call.
      const chosen = { from: day < days.from ? day : days.from, to: day };
      setDays(chosen);
      onApply({ preset: "custom", ...chosen });
    }
  }

  return (
    <StatisticsModal onClose={onClose} showsEnd={preset === "custom"} title={texts.periodTitle}>
      <EditorChoiceGroup>
        {STATISTICS_PRESETS.map((one) => (
          <EditorChoiceRow
            disabled={busy}
            key={one}
            label={texts.periods[one]}
            onPress={() => choosePreset(one)}
            selected={one === preset}
          />
        ))}
      </EditorChoiceGroup>
      {error ? <AlertText>{error}</AlertText> : null}
      {busy ? <ActivityIndicator accessibilityLabel={texts.loading} /> : null}
      {preset === "custom" ? (
        <>
          <EditorChoiceGroup>
            {ENDS.map((end) => (
              <EditorChoiceRow
                description={statisticsDate(days[end])}
                disabled={busy}
                key={end}
                label={texts[end]}
                onPress={() => {
                  selectionFeedback();
                  setEditedEnd(end);
                  // The calendar jumps to the month of the end being edited, which may be far from
                  // the one shown.
                  setMonth(firstOfMonth(days[end]));
                }}
                selected={end === editedEnd}
              />
            ))}
          </EditorChoiceGroup>
          <RangeCalendar
            disabled={busy}
            month={month}
            onChoose={chooseDay}
            onMonth={setMonth}
            range={days}
            today={today}
          />
          {days.from > days.to || days.to > today ? <AlertText>{texts.invalidDates}</AlertText> : null}
        </>
      ) : null}
    </StatisticsModal>
  );
}
