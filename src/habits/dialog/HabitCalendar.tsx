/*
 * Draws one month of a habit's journey as rows of seven days, with arrows to change the month and
 * a legend below. Each day's state comes from the habit's records and decides its colours, its
 * spoken description and whether it can be pressed. The month on view is kept here, while the
 * selected day belongs to the caller: a press only reports the day, and the ring moves when the
 * new selection is passed back in.
 */
import { useState } from "react";
import { Pressable, StyleSheet, View, type ViewStyle } from "react-native";
import { IconButton, type MD3Theme, useTheme } from "react-native-paper";
import { space, typeRoles } from "@/core/look/theme";
import { useWeekStartDay } from "@/core/preferences/WeekStartDayContext";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { firstOfMonth, inRowsOfSeven, monthGrid, monthOf } from "@/core/time/monthGrid";
import { orderedWeekdays } from "@/core/time/weeks";
import { habitChoiceColors } from "@/habits/parts/habitChoiceColors";
import { HabitText } from "@/habits/parts/HabitText";
import type { HabitJourney } from "@/habits/records/habit";
import { dayOfMonth } from "@/habits/records/habitDays";
import { type HabitDayState, habitDayState } from "@/habits/rules/habitJourneyDays";
import { formatHabitDate, formatHabitMonth } from "@/habits/rules/habitWording";

interface Props {
  habit: HabitJourney;
  /** The last day that can be chosen. */
  today: LocalDayKey;
  selected: LocalDayKey;
  disabled: boolean;
  onSelect: (day: LocalDayKey) => void;
}

const texts = appStrings.habits;

/**
 * Spoken for each day, as colour alone says nothing to a screen reader. The Record type makes a
 * new state without a text a type error.
 */
const DESCRIPTIONS: Record<HabitDayState, string> = {
  success: texts.legendSuccess,
  mixed: texts.mixedDay,
  missed: texts.legendMissed,
  unrecorded: texts.unrecorded,
  upcoming: texts.upcomingDay,
  rest: texts.restDay,
};

/**
 * "mixed" needs no entry of its own: it is drawn as a success with the bar of a miss, and both of
 * those are explained here. "upcoming" is left out too.
 */
const LEGEND = [
  ["success", texts.legendSuccess],
  ["missed", texts.legendMissed],
  ["unrecorded", texts.legendOpen],
  ["rest", texts.restDay],
] as const;

/** One month of a journey; it opens at the selected day's. */
export function HabitCalendar({ habit, today, selected, disabled, onSelect }: Props) {
  const theme = useTheme();
  // The weekday names and the grid must use the same start day, or the names would stand over the
  // wrong columns.
  const weekStartDay = useWeekStartDay();
  // Read once on mount, so a later selection does not move the month. It holds the month's first
  // day, from which the arrows count one month back or forth.
  const [month, setMonth] = useState(() => firstOfMonth(selected));
  const missedInk = habitChoiceColors(theme, "missed").foreground;

  function drawDay(day: LocalDayKey) {
    // The grid is filled up to whole weeks. An April day in the rows of May becomes an empty
    // place, which keeps the seven columns in line.
    if (monthOf(day) !== monthOf(month)) return <View key={day} style={styles.place} />;
    const state = habitDayState(habit, day, today);
    // Both ends count: with a journey created on the 10th and today the 15th, the 10th to the 15th
    // pass, while the 9th and the 16th do not. The comparison relies on day keys sorting in date
    // order.
    const isPast = day >= habit.createdDay && day <= today;
    // A rest day within the journey keeps its full look but cannot be chosen, as there is nothing
    // to record on it.
    const isClosed = disabled || !isPast || state === "rest";
    // Days before the journey borrow the plain look of upcoming ones. Only their spoken text tells
    // the two apart.
    const { circle, ink } = lookOf(theme, isPast ? state : "upcoming");
    return (
      <Pressable
        key={day}
        role="button"
        aria-label={`${formatHabitDate(day)}. ${day < habit.createdDay ? texts.beforeJourney : DESCRIPTIONS[state]}`}
        aria-pressed={day === selected}
        aria-selected={day === selected}
        aria-disabled={isClosed}
        disabled={isClosed}
        onPress={() => onSelect(day)}
        style={[styles.place, !isPast && styles.faint]}
      >
        <View style={[styles.ring, { borderColor: day === selected ? theme.colors.primary : "transparent" }]}>
          <View style={[styles.circle, circle]}>
            <HabitText
              centred
              maxFontSizeMultiplier={1.3}
              style={[{ color: ink }, day === today && typeRoles.heading]}
            >
              {dayOfMonth(day)}
            </HabitText>
            {state === "missed" || state === "mixed" ? (
              <View style={[styles.missBar, { backgroundColor: missedInk }]} />
            ) : null}
          </View>
        </View>
      </Pressable>
    );
  }

  // Rows run from right to left, so the right arrow leads to the earlier month. The arrows stop at
  // the months of createdDay and today: a journey begun in March and viewed in May can go back
  // twice and not forward.
  return (
    <View>
      <View style={styles.row}>
        <IconButton
          icon="chevron-right"
          accessibilityLabel={texts.previousMonth}
          disabled={disabled || monthOf(month) <= monthOf(habit.createdDay)}
          onPress={() => setMonth(firstOfMonth(month, -1))}
          style={styles.arrow}
        />
        <HabitText variant="titleMedium" centred aria-live="polite" style={styles.fill}>
          {formatHabitMonth(month)}
        </HabitText>
        <IconButton
          icon="chevron-left"
          accessibilityLabel={texts.nextMonth}
          disabled={disabled || monthOf(month) >= monthOf(today)}
          onPress={() => setMonth(firstOfMonth(month, 1))}
          style={styles.arrow}
        />
      </View>
      <View aria-hidden style={[styles.row, styles.weekdays]}>
        {orderedWeekdays(weekStartDay).map((weekday) => (
          <HabitText key={weekday} variant="bodySmall" tone="muted" centred style={styles.fill}>
            {texts.weekdayShort[weekday]}
          </HabitText>
        ))}
      </View>
      {inRowsOfSeven(monthGrid(month, weekStartDay)).map((week) => (
        <View key={week[0]} style={styles.row}>
          {week.map(drawDay)}
        </View>
      ))}
      <View style={[styles.row, styles.legend]}>
        {LEGEND.map(([state, label]) => (
          <View key={state} style={[styles.row, styles.legendItem]}>
            <View
              style={[
                styles.swatch,
                lookOf(theme, state).circle,
                // A day off shows by its number; this circle has none, and at night would be lost without a border.
                state === "rest" && { borderColor: habitChoiceColors(theme, state).foreground },
              ]}
            >
              {state === "missed" ? (
                <View style={[styles.swatchBar, { backgroundColor: missedInk }]} />
              ) : null}
            </View>
            <HabitText variant="labelSmall" tone="muted">
              {label}
            </HabitText>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Colours for a day's circle and its number, shared with the legend so that the two cannot drift
 * apart. The bar of a miss is not part of it; the callers draw that themselves.
 */
function lookOf(theme: MD3Theme, state: HabitDayState): { circle: ViewStyle; ink: string } {
  const { primary, onPrimary, onSurface, onSurfaceVariant } = theme.colors;
  // The border is transparent, not missing: the circle style has a width of 1 and would otherwise
  // show it in a default colour.
  if (state === "upcoming") return { circle: { borderColor: "transparent" }, ink: onSurfaceVariant };
  if (state === "success" || state === "mixed")
    return { circle: { backgroundColor: primary, borderColor: primary }, ink: onPrimary };
  // Past the returns above only "missed", "unrecorded" and "rest" are left, and these are the
  // states habitChoiceColors is asked about.
  const { background, border, foreground } = habitChoiceColors(theme, state);
  // Only an outline and no fill, so an open day reads as still to be filled in.
  if (state === "unrecorded")
    return { circle: { borderColor: border, borderStyle: "dashed" }, ink: onSurface };
  // A rest day's border takes the colour of its fill and so disappears. The legend puts its own
  // border colour after this one to bring it back.
  return {
    circle: { backgroundColor: background, borderColor: state === "rest" ? background : border },
    ink: foreground,
  };
}

/**
 * Without `as const` the values would widen to string and no longer fit the style types.
 */
const centred = { alignItems: "center", justifyContent: "center" } as const;

/**
 * The sizes depend on each other. The ring is 40 wide with a border of 2 on each side, which
 * leaves 36 inside; the circle of 32 then has a gap of 2 all round. Each radius is half its size,
 * so changing one means changing both. The ring is always laid out and only coloured when
 * selected, so choosing a day moves nothing.
 */
const styles = StyleSheet.create({
  row: { alignItems: "center", flexDirection: "row-reverse" },
  fill: { flex: 1 },
  arrow: { margin: 0 },
  weekdays: { paddingVertical: space.xxs },
  place: { ...centred, flex: 1, height: 40, minWidth: 0 },
  faint: { opacity: 0.5 },
  ring: { ...centred, borderRadius: 20, borderWidth: 2, height: 40, width: 40 },
  circle: { ...centred, borderRadius: 16, borderWidth: 1, height: 32, width: 32 },
  missBar: { borderRadius: 1, bottom: 3, height: 2, position: "absolute", width: 8 },
  legend: {
    columnGap: space.sm,
    flexWrap: "wrap",
    justifyContent: "center",
    paddingTop: space.xxs,
    rowGap: space.xxs,
  },
  legendItem: { gap: 6 },
  swatch: { ...centred, borderRadius: 6, borderWidth: 1, height: 12, width: 12 },
  swatchBar: { height: 2, width: 6 },
});
