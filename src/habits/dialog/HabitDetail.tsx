/*
 * Lays out the main page of one habit: its journey grid, figures, the obstacle met most often,
 * milestones and the rows for review and focus. Everything shown is derived on each render from
 * the habit and today by the rule functions, so the page has no state to keep in step. Taps go to
 * the owner through the callbacks.
 */
import { StyleSheet, View } from "react-native";
import { EditorOptionGroup, EditorOptionRow } from "@/core/kit/EditorOptionRow";
import { FigureStrip } from "@/core/kit/FigureStrip";
import { space } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitDayJourney } from "@/habits/journey/HabitDayJourney";
import { HabitGridRegion } from "@/habits/journey/HabitGridRegion";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitHint, HabitText } from "@/habits/parts/HabitText";
import type { Habit } from "@/habits/records/habit";
import { habitMilestones } from "@/habits/rules/habitProgress";
import { habitReviewOffer } from "@/habits/rules/habitReview";
import { habitLifetimeDays, habitStats, mostCommonHabitObstacle } from "@/habits/rules/habitStats";

interface Props {
  habit: Habit;
  /**
   * The habit as it was before a change, or undefined; it is only handed on to HabitDayJourney.
   */
  beforeChange: Habit | undefined;
  today: LocalDayKey;
  disabled: boolean;
  onDay: (day: LocalDayKey) => void;
  onHistory: () => void;
  onExplain: () => void;
  onReview: () => void;
  onFocus: () => void;
}

const texts = appStrings.habits;

export function HabitDetail({
  habit,
  beforeChange,
  today,
  disabled,
  onDay,
  onHistory,
  onExplain,
  onReview,
  onFocus,
}: Props) {
  // The week figures depend on the user's first day of the week, which is read from context here,
  // so a changed preference renders the page again.
  const { progress, best, weekSuccess, weekDue } = habitStats(habit, today, useWeekStartDay());
  const lifetimeDays = habitLifetimeDays(habit, today);
  const obstacle = mostCommonHabitObstacle(habit);
  // The rule takes a list, and passing this habit alone keeps the count to its own days. Without
  // an offer there is no review row; with an offer whose prompt is off, the row stays but shows no
  // count.
  const review = habitReviewOffer([habit], today);
  // The lifetime figure appears only where it differs from the progress. With 12 days of progress
  // and 12 in the lifetime, two figures remain; with 12 and 20, the lifetime comes first as a
  // third. A best streak of 0 is drawn as a dash, while its accessibility label still goes through
  // streakDays(0), so a screen reader gets words rather than a symbol.
  const figures = [
    ...(lifetimeDays === progress ? [] : [{ label: texts.lifetimeDays, value: String(lifetimeDays) }]),
    {
      label: texts.bestStreak,
      value: best > 0 ? String(best) : "—",
      accessibilityLabel: `${texts.bestStreak}: ${texts.streakDays(best)}`,
    },
    {
      label: texts.thisWeek,
      value: texts.countOf(weekSuccess, weekDue),
      accessibilityLabel: texts.weekly(weekSuccess, weekDue),
    },
  ];
  // The notes below are independent of each other and several can show at once. The completion
  // text needs progress of at least the target, so progress beyond it counts too. The schedule
  // hint needs one schedule that starts after today; one that starts today is already in force and
  // gives no hint. That comparison works on the day keys themselves and relies on their sorting in
  // date order.
  return (
    <HabitGridRegion style={styles.page}>
      {habit.goal ? <HabitText tone="muted">{habit.goal}</HabitText> : null}
      <HabitDayJourney
        card
        habit={habit}
        beforeChange={beforeChange}
        today={today}
        disabled={disabled}
        onSelect={onDay}
        onExplain={onExplain}
        gridHeader={
          <View style={styles.gridHeader}>
            <HabitText variant="titleSmall" style={styles.fill}>
              {texts.dayGridTitle}
            </HabitText>
            <HabitButton
              compact
              iconAfter
              icon="chevron-left"
              disabled={disabled}
              onPress={onHistory}
              style={styles.history}
            >
              {texts.history}
            </HabitButton>
          </View>
        }
      />
      <FigureStrip figures={figures} />
      {obstacle ? (
        <View accessible style={styles.note}>
          <HabitText variant="labelLarge" tone="muted">
            {texts.mostCommonObstacle(texts.obstacles[obstacle])}
          </HabitText>
          <HabitText>{texts.obstacleTips[obstacle]}</HabitText>
        </View>
      ) : null}
      {habitMilestones(habit, today).map((days) => (
        <HabitText key={days} variant="labelLarge" tone="primary">
          {texts.milestone(days)}
        </HabitText>
      ))}
      {progress >= habit.target ? <HabitText>{texts.completeBody}</HabitText> : null}
      {habit.schedules.some(({ from }) => from > today) ? (
        <HabitHint>{texts.pendingSchedule}</HabitHint>
      ) : null}
      <EditorOptionGroup>
        {review ? (
          <EditorOptionRow
            icon="calendar-check-outline"
            label={texts.reviewTitle}
            value={review.prompt ? String(review.count) : undefined}
            accessibilityLabel={
              review.prompt ? `${texts.reviewCount(review.count)}. ${texts.reviewAction}` : texts.reviewAction
            }
            disabled={disabled}
            onPress={onReview}
          />
        ) : null}
        <EditorOptionRow
          icon="timer-outline"
          label={texts.startFocus}
          disabled={disabled}
          onPress={onFocus}
        />
      </EditorOptionGroup>
    </HabitGridRegion>
  );
}

/**
 * The negative margins pull the grid up towards its header and shift the history button outwards
 * by a small step.
 */
const styles = StyleSheet.create({
  page: { gap: space.section },
  fill: { flex: 1 },
  gridHeader: { alignItems: "center", flexDirection: "row-reverse", marginBottom: -space.xs },
  history: { marginLeft: -space.xxs },
  note: { gap: space.xxs },
});
