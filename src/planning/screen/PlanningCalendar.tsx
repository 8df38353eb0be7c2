/*
 * Draws the days of a week or a month and marks those with something planned. The parent owns the
 * selected day; the calendar itself keeps only the chosen view and the month leafed to. From these
 * it works out one day to show, builds the grid round it and summarises the occurrences between
 * the grid's first and last day. Pressing a day reports it to the parent, and the arrows move the
 * selection in the week view but only the shown month in the month view.
 */
import { useEffect, useState } from "react";
import { Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { AppButton } from "@/core/kit/AppButton";
import { CalendarDayNumber, CalendarWeekdays } from "@/core/kit/CalendarParts";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { endDoubleTap } from "@/core/kit/LayerGuard";
import { AppText } from "@/core/look/AppText";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { formatMonthTitle } from "@/core/texts/dayNames";
import { addDays, type LocalDayKey } from "@/core/time/days";
import { firstOfMonth, inRowsOfSeven, monthOf } from "@/core/time/monthGrid";
import {
  listPlanningOccurrences,
  type PlanningDaySummary,
  summarizePlanningDays,
} from "@/planning/model/occurrences";
import type { PlanningData } from "@/planning/model/planningData";
import { getPlanningMonthGrid, getPlanningWeek } from "@/planning/model/planningDays";
import {
  loadPlanningCalendarView,
  type PlanningCalendarView,
  savePlanningCalendarView,
} from "./calendarView";

const texts = appStrings.planning;
/**
 * For dots on days before today that still have something open, by colour scheme.
 */
const PAST_MARK = { dark: "#F0B79D", light: "#9B5A30" };

interface Props {
  data: PlanningData;
  today: LocalDayKey;
  selectedDay: LocalDayKey;
  onSelect: (day: LocalDayKey) => void;
}

/** The selected day's week, or a month, with a mark under each day that has something planned. */
export function PlanningCalendar({ data, today, selectedDay, onSelect }: Props) {
  const { colors } = useTheme();
  const [view, changeView] = useCalendarView();
  /** Months can be leafed through without choosing a day; choosing one comes back to its month. */
  const [leafed, setLeafed] = useState<{ from: LocalDayKey; month: LocalDayKey } | null>(null);
  // The selection has changed since the leafing, perhaps from outside, so the leafed month no
  // longer applies. Setting state while rendering makes React render again at once, before the old
  // month is drawn.
  if (leafed && leafed.from !== selectedDay) setLeafed(null);
  const isMonth = view === "month";
  // The week view ignores the leafed month without forgetting it: going back to the month view
  // with the same day selected shows it again.
  const shown = isMonth && leafed ? leafed.month : selectedDay;
  const days = isMonth ? getPlanningMonthGrid(shown) : getPlanningWeek(shown);
  // The grid is in day order, so its two ends cover the neighbouring months' days in it too.
  const summaries = summarizePlanningDays(listPlanningOccurrences(data, days[0]!, days.at(-1)!));

  function select(day: LocalDayKey) {
    selectionFeedback();
    if (isMonth && monthOf(day) !== monthOf(shown)) endDoubleTap();
    // Needed even though a new selection clears it above: pressing the day that is already
    // selected, or "today" while it is selected, changes nothing in `selectedDay`, and the
    // calendar would stay on the leafed month.
    setLeafed(null);
    onSelect(day);
  }

  function turn(steps: number) {
    // A week cannot be leafed through without selecting: from 2025-03-10 one step forward selects
    // 2025-03-17.
    if (!isMonth) return select(addDays(selectedDay, steps * 7));
    selectionFeedback();
    // Counted from the month shown, not from the selected day's, so that repeated presses go
    // further. `from` remembers the selection for which the leafing holds.
    setLeafed({ from: selectedDay, month: firstOfMonth(shown, steps) });
  }

  return (
    <GlassSurface variant="content" style={styles.card}>
      <View style={styles.heading}>
        <AppText accessibilityRole="header" variant="titleMedium" numberOfLines={1} style={styles.title}>
          {formatMonthTitle(shown)}
        </AppText>
        {selectedDay !== today || monthOf(shown) !== monthOf(today) ? (
          <AppButton compact accessibilityLabel={texts.calendar.backToToday} onPress={() => select(today)}>
            {texts.today}
          </AppButton>
        ) : null}
        <IconButton
          icon="chevron-right"
          accessibilityLabel={isMonth ? texts.editor.previousMonth : texts.calendar.previousWeek}
          onPress={() => turn(-1)}
          style={styles.turn}
        />
        <IconButton
          icon="chevron-left"
          accessibilityLabel={isMonth ? texts.editor.nextMonth : texts.calendar.nextWeek}
          onPress={() => turn(1)}
          style={styles.turn}
        />
      </View>
      <CalendarWeekdays />
      {inRowsOfSeven(days).map((week) => (
        <View key={week[0]} style={styles.week}>
          {week.map((day) => {
            // "2025-03-05" gives 5, without the leading zero.
            const number = Number(day.slice(-2));
            // Undefined for a day without a summary; the label then says 0 of 0 and no mark is
            // drawn.
            const summary = summaries.get(day);
            return (
              <Pressable
                key={day}
                role="button"
                aria-label={texts.dayAccessibility(
                  String(number),
                  summary?.remaining ?? 0,
                  summary?.total ?? 0,
                )}
                aria-pressed={day === selectedDay}
                aria-selected={day === selectedDay}
                onPress={() => select(day)}
                style={[styles.day, isMonth && monthOf(day) !== monthOf(shown) && styles.outside]}
              >
                <CalendarDayNumber number={number} isSelected={day === selectedDay} isToday={day === today} />
                <View style={styles.mark}>
                  {summary ? <DayMark summary={summary} isPast={day < today} /> : null}
                </View>
              </Pressable>
            );
          })}
        </View>
      ))}
      <Pressable
        role="button"
        aria-label={isMonth ? texts.calendar.showWeek : texts.calendar.showMonth}
        hitSlop={{ bottom: 12 }}
        onPress={() => changeView(isMonth ? "week" : "month")}
        style={styles.expander}
      >
        <AppText variant="labelMedium" style={{ color: colors.onSurfaceVariant }}>
          {isMonth ? texts.calendar.showWeek : texts.calendar.showMonth}
        </AppText>
        <Icon source={isMonth ? "chevron-up" : "chevron-down"} size={18} color={colors.onSurfaceVariant} />
      </Pressable>
    </GlassSurface>
  );
}

function DayMark({ summary, isPast }: { summary: PlanningDaySummary; isPast: boolean }) {
  const { colors, dark } = useTheme();
  // Comes before the question of past or not: a past day with everything done gets the check, and
  // only one with something left gets the dot in the past colour.
  if (summary.remaining === 0) return <Icon source="check" size={12} color={colors.primary} />;
  const backgroundColor = isPast ? PAST_MARK[dark ? "dark" : "light"] : colors.primary;
  return <View style={[styles.dot, { backgroundColor }]} />;
}

/** Only a convenience: when it cannot be read or kept, the calendar works all the same. */
function useCalendarView(): [PlanningCalendarView, (view: PlanningCalendarView) => void] {
  // Null until a view has been read or chosen; the week is shown meanwhile.
  const [view, setView] = useState<PlanningCalendarView | null>(null);
  useEffect(() => {
    // Reading takes a moment, and the user may have switched the view by then. A choice already
    // made wins over the stored one.
    loadPlanningCalendarView().then(
      (stored) => setView((chosen) => chosen ?? stored),
      () => undefined,
    );
  }, []);
  function change(next: PlanningCalendarView) {
    selectionFeedback();
    endDoubleTap();
    // Shown before it is saved, so a failed save costs only the memory of the choice, not the
    // switch itself.
    setView(next);
    savePlanningCalendarView(next).catch(() => undefined);
  }
  return [view ?? "week", change];
}

/**
 * `mark` has a fixed height, so a day keeps its size whether or not it has a mark. The rows run in
 * reverse, which goes with the right-pointing arrow leading back and the left-pointing one
 * forward.
 */
const styles = StyleSheet.create({
  card: { borderRadius: radius.card, paddingHorizontal: space.xs, paddingTop: space.xxs },
  heading: { alignItems: "center", flexDirection: "row-reverse", minHeight: 48 },
  title: { flex: 1, paddingHorizontal: space.sm },
  turn: { margin: 2 },
  week: { flexDirection: "row-reverse" },
  day: { alignItems: "center", flex: 1, minHeight: 48 },
  outside: { opacity: 0.65 },
  mark: { alignItems: "center", height: 12, justifyContent: "center", marginBottom: 4, marginTop: -2 },
  dot: { borderRadius: 3, height: 5, width: 5 },
  expander: {
    alignItems: "center",
    flexDirection: "row-reverse",
    gap: 2,
    justifyContent: "center",
    minHeight: 36,
  },
});
