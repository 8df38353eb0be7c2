/*
 * Draws one month as rows of seven days in which a range is marked and a day can be pressed. It
 * keeps no state: the month, the range and today come in as props, and each press goes out through
 * onMonth or onChoose, so the parent decides which end a day becomes. Days are compared as text,
 * which works because their keys run year, month, day with fixed widths.
 */
import { Pressable, StyleSheet, View } from "react-native";
import { IconButton } from "react-native-paper";
import { CalendarDayNumber, CalendarWeekdays } from "@/core/kit/CalendarParts";
import { AppText } from "@/core/look/AppText";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { statisticsStrings as texts } from "@/core/texts/app/statistics";
import { formatMonthTitle } from "@/core/texts/dayNames";
import type { LocalDayKey } from "@/core/time/days";
import { firstOfMonth, inRowsOfSeven, monthGrid, monthOf } from "@/core/time/monthGrid";
import type { StatisticsRange } from "@/intentions/records/statisticsPeriod";
import { statisticsDate } from "@/statistics/kit/statisticsLabels";
import { statisticsStyles } from "@/statistics/kit/statisticsStyles";

/**
 * Compared as text with the year and month of the shown month. At 1970-01 the back arrow is
 * disabled, so no earlier month can be reached with it.
 */
const FIRST_MONTH = "1970-01";

interface Props {
  /** Its first day. */
  month: LocalDayKey;
  /**
   * Both ends belong to the range. They may lie outside the shown month, in which case the days
   * between them are still marked.
   */
  range: StatisticsRange;
  /** The last day that can be chosen. */
  today: LocalDayKey;
  /**
   * Blocks the days, while the two month arrows stay usable.
   */
  disabled: boolean;
  onMonth: (month: LocalDayKey) => void;
  onChoose: (day: LocalDayKey) => void;
}

export function RangeCalendar({ month, range: { from, to }, today, disabled, onMonth, onChoose }: Props) {
  const firstWeekday = useWeekStartDay();
  const isInMonth = (day: LocalDayKey) => monthOf(day) === monthOf(month);
  // A row without a day of this month would hold nothing but blank cells, so it is dropped. The
  // number of rows therefore varies with the month.
  const weeks = inRowsOfSeven(monthGrid(month, firstWeekday)).filter((week) => week.some(isInMonth));
  return (
    <View>
      <View style={statisticsStyles.line}>
        <IconButton
          accessibilityLabel={texts.previousMonth}
          disabled={monthOf(month) <= FIRST_MONTH}
          icon="chevron-right"
          onPress={() => onMonth(firstOfMonth(month, -1))}
        />
        <AppText
          accessibilityRole="header"
          style={[statisticsStyles.flex, statisticsStyles.centred]}
          variant="titleMedium"
        >
          {formatMonthTitle(month)}
        </AppText>
        <IconButton
          accessibilityLabel={texts.nextMonth}
          disabled={monthOf(month) >= monthOf(today)}
          icon="chevron-left"
          onPress={() => onMonth(firstOfMonth(month, 1))}
        />
      </View>
      <CalendarWeekdays firstWeekday={firstWeekday} />
      {weeks.map((week) => (
        <View key={week[0]} style={styles.week}>
          {week.map((day) => {
            // The blank cell keeps its seventh of the row, so the other days stay under their
            // weekday.
            if (!isInMonth(day)) return <View key={day} style={styles.cell} />;
            // For a range of one day both tests hit the same cell, and no day counts as in
            // between.
            const isSelected = day === from || day === to;
            return (
              <Pressable
                aria-disabled={disabled || day > today}
                aria-label={texts.chooseDate(statisticsDate(day))}
                aria-pressed={isSelected}
                aria-selected={isSelected}
                disabled={disabled || day > today}
                key={day}
                onPress={() => onChoose(day)}
                role="button"
                style={styles.cell}
              >
                <CalendarDayNumber
                  disabled={day > today}
                  isInRange={day > from && day < to}
                  isSelected={isSelected}
                  isToday={day === today}
                  number={Number(day.slice(8))}
                />
              </Pressable>
            );
          })}
        </View>
      ))}
    </View>
  );
}

/**
 * The reversed row puts the first day of a week at the right, which is why the arrow to the
 * previous month stands there and points right.
 */
const styles = StyleSheet.create({
  week: { flexDirection: "row-reverse" },
  cell: { alignItems: "center", flex: 1, justifyContent: "center", minHeight: 44 },
});
