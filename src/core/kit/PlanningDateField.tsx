import { useState } from "react";
import { Keyboard, Pressable, StyleSheet, View } from "react-native";
import { IconButton, useTheme } from "react-native-paper";
import { AppText } from "@/core/look/AppText";
import { radius, space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { formatLongDay, formatMonthTitle } from "@/core/texts/dayNames";
import { isLocalDayKey, type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import { firstOfMonth, inRowsOfSeven, monthGrid, monthOf } from "@/core/time/monthGrid";
import { CalendarDayNumber, CalendarWeekdays } from "./CalendarParts";
import { EditorChoiceGroup, EditorChoiceRow } from "./EditorOptionRow";
import { selectionFeedback } from "./hapticFeedback";
import { endDoubleTap } from "./LayerGuard";

interface Props {
  value: LocalDayKey | null;
  onChange: (day: LocalDayKey | null) => void;
  allowUnscheduled?: boolean;
  /** The rows for today and for no day, above the calendar. */
  showShortcuts?: boolean;
  disabled?: boolean;
  /** A day of the month that shows first while there is no value. */
  initialMonth?: LocalDayKey;
  minDay?: LocalDayKey;
  compact?: boolean;
}

const texts = appStrings.planning;

/** Picks one day from a month, or none. It keeps only the month that it shows. */
export function PlanningDateField({
  value,
  onChange,
  allowUnscheduled = true,
  showShortcuts = true,
  disabled = false,
  initialMonth,
  minDay,
  compact = false,
}: Props) {
  const { colors } = useTheme();
  const [today] = useState(() => toLocalDayKey(Date.now()));
  const [shown, setShown] = useState(value ?? initialMonth ?? today);
  const month = monthOf(shown);
  const previous = firstOfMonth(shown, -1);
  const next = firstOfMonth(shown, 1);
  const weeks = inRowsOfSeven(monthGrid(shown, 0)).filter(
    (week) => !compact || week.some((day) => monthOf(day) === month),
  );

  function choose(day: LocalDayKey | null) {
    selectionFeedback();
    onChange(day);
    if (!day) return;
    if (monthOf(day) !== month) endDoubleTap();
    setShown(day);
  }

  function chooseShortcut(day: LocalDayKey | null) {
    Keyboard.dismiss();
    choose(day);
  }

  function turnTo(day: LocalDayKey) {
    selectionFeedback();
    setShown(day);
  }

  return (
    <View style={[styles.field, !compact && styles.spaced]}>
      {showShortcuts ? (
        <EditorChoiceGroup>
          <EditorChoiceRow
            label={texts.today}
            selected={value === today}
            disabled={disabled}
            onPress={() => chooseShortcut(today)}
          />
          <EditorChoiceRow
            label={texts.editor.withoutDate}
            selected={value === null}
            disabled={disabled || !allowUnscheduled}
            onPress={() => chooseShortcut(null)}
          />
        </EditorChoiceGroup>
      ) : null}
      {showShortcuts && !allowUnscheduled ? (
        <AppText variant="bodySmall" style={[styles.hint, { color: colors.onSurfaceVariant }]}>
          {texts.editor.recurringDateRequired}
        </AppText>
      ) : null}
      <View style={compact ? null : [styles.box, { borderColor: colors.outlineVariant }]}>
        <View style={styles.heading}>
          <IconButton
            icon="chevron-right"
            accessibilityLabel={texts.editor.previousMonth}
            disabled={
              disabled || !isLocalDayKey(previous) || (minDay !== undefined && month <= monthOf(minDay))
            }
            onPress={() => turnTo(previous)}
          />
          <AppText accessibilityRole="header" variant="titleMedium" style={styles.title}>
            {formatMonthTitle(shown)}
          </AppText>
          <IconButton
            icon="chevron-left"
            accessibilityLabel={texts.editor.nextMonth}
            disabled={disabled || !isLocalDayKey(next)}
            onPress={() => turnTo(next)}
          />
        </View>
        <CalendarWeekdays />
        {weeks.map((week) => (
          <View key={week[0]} style={styles.week}>
            {week.map((day) => {
              const isTooEarly = minDay !== undefined && day < minDay;
              return (
                <Pressable
                  key={day}
                  role="button"
                  aria-label={formatLongDay(day)}
                  aria-pressed={day === value}
                  aria-selected={day === value}
                  disabled={disabled || isTooEarly || !isLocalDayKey(day)}
                  onPress={() => choose(day)}
                  style={[
                    styles.day,
                    {
                      minHeight: compact ? 40 : 44,
                      opacity: isTooEarly ? 0.3 : monthOf(day) === month ? 1 : 0.5,
                    },
                  ]}
                >
                  <CalendarDayNumber
                    number={Number(day.slice(-2))}
                    isSelected={day === value}
                    isToday={day === today}
                  />
                </Pressable>
              );
            })}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.sm },
  spaced: { marginTop: space.xxs },
  hint: { paddingHorizontal: space.md },
  box: { borderRadius: radius.row, borderWidth: 1, paddingBottom: space.xs, paddingHorizontal: space.xxs },
  heading: { alignItems: "center", flexDirection: "row-reverse" },
  title: { flex: 1, textAlign: "center" },
  week: { flexDirection: "row-reverse" },
  day: { alignItems: "center", flex: 1, justifyContent: "center" },
});
