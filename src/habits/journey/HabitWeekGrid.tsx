/*
 * Draws a habit's days as week columns, either compact or in detail. The grid model places the
 * days, the measured width decides which weeks fit, and `Weeks` draws those. In detail each day of
 * the journey can be a button; the compact grid is a single button that works out the pressed day
 * from the place of the touch, or just a picture when read-only. Until the width is known, the
 * grid keeps its height but stays invisible.
 */
import { Animated, type GestureResponderEvent, Pressable, StyleSheet, View } from "react-native";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitText } from "@/habits/parts/HabitText";
import type { HabitJourney } from "@/habits/records/habit";
import type { HabitDayCell, HabitJourneyDays } from "@/habits/rules/habitJourneyDays";
import { formatHabitDate, habitMonthName } from "@/habits/rules/habitWording";
import { getWindowRect, toWindowX } from "@/platform/view/window";
import { HabitDaySquare, type SquareLight } from "./HabitDaySquare";
import {
  habitMonthLabels,
  habitWeekGrid,
  type HabitWeekGridModel,
  habitWeekWindow,
  isEditableDay,
} from "./habitWeeks";
import { useOwnWidth } from "./useOwnWidth";

/**
 * The light belongs to one day, and shows only if that day is a success.
 */
export interface DayLight extends SquareLight {
  day: LocalDayKey;
}

interface Props {
  habit: HabitJourney;
  today: LocalDayKey;
  journey: HabitJourneyDays;
  /** With weekday letters and month names, and every day a button of its own. */
  detail?: boolean;
  disabled?: boolean;
  readOnly?: boolean;
  onSelect?: (day: LocalDayKey) => void;
  light?: DayLight;
  /** Days from this index on were just added, and fade in with `reveal`. */
  addedFrom?: number;
  reveal?: Animated.Value;
}

const texts = appStrings.habits;
const GAP = 4;
const RADIUS = 5;
/**
 * `labels` is the width kept for the weekday letters and `months` the height kept for the month
 * names; the compact grid has neither.
 */
const COMPACT = { cell: 18, labels: 0, months: 0 };
const DETAIL = { cell: 20, labels: 20, months: 20 };

/** A column for each week, the oldest at the right. */
export function HabitWeekGrid({
  habit,
  today,
  journey,
  detail = false,
  disabled = false,
  readOnly = false,
  onSelect,
  light,
  addedFrom,
  reveal,
}: Props) {
  const grid = habitWeekGrid(habit, today, journey, useWeekStartDay());
  const [width, ref, onLayout] = useOwnWidth();
  const { cell, labels, months } = detail ? DETAIL : COMPACT;
  const pitch = cell + GAP;
  // The last column has no gap after it, so one gap is added before dividing. A width of 304 has
  // room for 308 / 22 = 14 compact weeks, or 288 / 24 = 12 in detail. A width of 0 still yields
  // one week.
  const { first, last } = habitWeekWindow(grid.count, grid.current, (width - labels + GAP) / pitch);
  // Seven rows with six gaps: 150 high when compact, 184 in detail with the month names.
  const frame = { height: months + 7 * pitch - GAP, opacity: width > 0 ? 1 : 0 };
  const weeks = (
    <Weeks
      grid={grid}
      first={first}
      last={last}
      detail={detail}
      light={light}
      firstAdded={addedFrom === undefined ? undefined : journey.dayAt(addedFrom)}
      reveal={reveal}
      onSelect={detail && !readOnly && !disabled ? onSelect : undefined}
    />
  );

  function selectPressedDay({ nativeEvent }: GestureResponderEvent) {
    // A browser's press tells no place inside the view, and one by keyboard no place at all.
    const rect = getWindowRect(ref.current);
    // Without a rectangle this becomes NaN, which fails every comparison below and so ends at
    // today.
    const x = nativeEvent.locationX ?? toWindowX(nativeEvent.pageX) - (rect?.x ?? NaN);
    const y = nativeEvent.locationY ?? nativeEvent.pageY - (rect?.y ?? NaN);
    // Weeks run from the right edge, so the distance is taken from there. With a width of 304, x =
    // 250 lies 54 from the edge, and 54 / 22 makes it the third column, `first + 2`. The gap
    // beyond a square counts as part of it.
    const week = first + Math.floor((width - x) / pitch);
    const row = Math.floor(y / pitch);
    const isInside = week >= first && week <= last && row >= 0 && row < 7;
    const pressed = isInside ? grid.cell(grid.day(week, row)) : undefined;
    // A rest day, an upcoming day and a place outside the journey cannot be edited, so such a
    // press opens today instead.
    onSelect?.(isEditableDay(pressed) ? pressed.day : today);
  }

  if (detail) {
    return (
      <View
        ref={ref}
        onLayout={onLayout}
        role="group"
        aria-label={texts.dayGridTitle}
        style={[styles.detail, frame]}
      >
        <View aria-hidden style={styles.letters}>
          {grid.rows.map((weekday) => (
            <HabitText
              key={weekday}
              variant="labelSmall"
              tone="muted"
              allowFontScaling={false}
              style={styles.letter}
            >
              {texts.dayLetters[weekday]}
            </HabitText>
          ))}
        </View>
        {weeks}
      </View>
    );
  }
  // The squares take no touches and are hidden from screen readers, so that the view around them
  // answers as one element.
  const squares = (
    <View aria-hidden importantForAccessibility="no-hide-descendants" style={styles.untouched}>
      {weeks}
    </View>
  );
  return readOnly ? (
    <View ref={ref} onLayout={onLayout} accessible aria-label={texts.dayGridTitle} style={frame}>
      {squares}
    </View>
  ) : (
    <Pressable
      ref={ref}
      onLayout={onLayout}
      role="button"
      aria-label={texts.openCalendarHint}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={selectPressedDay}
      style={frame}
    >
      {squares}
    </Pressable>
  );
}

/**
 * `onSelect` is given only where single days may be pressed; without it the squares are plain
 * views.
 */
interface WeeksProps extends Pick<Props, "detail" | "light" | "reveal" | "onSelect"> {
  grid: HabitWeekGridModel;
  first: number;
  last: number;
  firstAdded: LocalDayKey | undefined;
}

function Weeks({ grid, first, last, detail, light, firstAdded, reveal, onSelect }: WeeksProps) {
  const labels = detail ? habitMonthLabels(grid, { first, last }) : undefined;

  function drawDay(day: LocalDayKey) {
    const cell = grid.cell(day);
    let square = (
      <HabitDaySquare
        key={day}
        state={cell?.state}
        today={cell?.today}
        size={(detail ? DETAIL : COMPACT).cell}
        radius={RADIUS}
        light={day === light?.day && cell?.state === "success" ? light : undefined}
      />
    );
    // Day keys sort in the order of their dates, so comparing them as text finds the added days.
    // The wrapper carries the day as its key, because it is now the outermost element in the
    // column.
    if (cell && firstAdded !== undefined && day >= firstAdded) {
      square = (
        <Animated.View key={day} style={{ opacity: reveal }}>
          {square}
        </Animated.View>
      );
    }
    // Places outside the journey keep an empty square, which holds the rows in line, but do not
    // become buttons.
    if (!cell || !onSelect) return square;
    // Closed days stay buttons, so their date and state can still be read out.
    const isClosed = !isEditableDay(cell);
    return (
      <Pressable
        key={day}
        role="button"
        aria-label={describeDay(cell)}
        aria-disabled={isClosed}
        disabled={isClosed}
        hitSlop={GAP / 2}
        onPress={() => onSelect(day)}
      >
        {square}
      </Pressable>
    );
  }

  // Both ends of the window are included, hence the extra one. The first week is laid out first
  // and so stands at the right.
  return (
    <View style={styles.weeks}>
      {Array.from({ length: last - first + 1 }, (_, column) => first + column).map((week) => {
        const month = labels?.get(week);
        return (
          <View key={week} style={[styles.week, detail && { paddingTop: DETAIL.months }]}>
            {month ? (
              <HabitText
                variant="labelSmall"
                tone="muted"
                numberOfLines={1}
                allowFontScaling={false}
                style={styles.month}
              >
                {habitMonthName(month)}
              </HabitText>
            ) : null}
            {grid.rows.map((_, row) => drawDay(grid.day(week, row)))}
          </View>
        );
      })}
    </View>
  );
}

/**
 * Gives the date, the state and, for the current day, the word for today, as separate sentences.
 */
function describeDay({ day, state, today }: HabitDayCell): string {
  return [formatHabitDate(day), texts.dayGridStates[state], ...(today ? [texts.today] : [])].join(". ");
}

/**
 * The letters take 16 and a margin of 4, together the 20 that the width calculation sets aside for
 * them.
 */
const styles = StyleSheet.create({
  detail: { flexDirection: "row-reverse", justifyContent: "center" },
  untouched: { pointerEvents: "none" },
  letters: { gap: GAP, marginLeft: GAP, paddingTop: DETAIL.months, width: DETAIL.labels - GAP },
  letter: { height: DETAIL.cell, lineHeight: DETAIL.cell },
  weeks: { flexDirection: "row-reverse", gap: GAP },
  week: { gap: GAP },
  // A browser would keep a single line within its column.
  month: { maxWidth: 72, position: "absolute", right: 0, top: 0, width: 72 },
});
