/*
 * Explains the looks of the day squares, each by a swatch and a short label. One table ties the
 * looks to labels and swatch states; the component filters it by the looks that the caller found
 * and lays out what remains.
 */
import { StyleSheet, View } from "react-native";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { HabitText } from "@/habits/parts/HabitText";
import type { HabitDayState, HabitLegendKey } from "@/habits/rules/habitJourneyDays";
import { HabitGridSwatch } from "./HabitDaySquare";

const texts = appStrings.habits;

/**
 * Unrecorded and upcoming days share one entry, so either of them brings it in. Today is no state
 * of its own: its swatch is an unrecorded square with the today mark.
 */
const ENTRIES: { keys: HabitLegendKey[]; label: string; state: HabitDayState }[] = [
  { keys: ["success"], label: texts.legendSuccess, state: "success" },
  { keys: ["unrecorded", "upcoming"], label: texts.legendOpen, state: "unrecorded" },
  { keys: ["missed"], label: texts.legendMissed, state: "missed" },
  { keys: ["today"], label: texts.today, state: "unrecorded" },
  { keys: ["rest"], label: texts.restDay, state: "rest" },
];

/** The looks that occur, in a line; without them all five, two to a row. */
export function HabitLegend({ looks }: { looks?: ReadonlySet<HabitLegendKey> }) {
  // An empty set is not the same as no set: it leaves no entries, while a missing one leaves all.
  const entries = ENTRIES.filter(({ keys }) => !looks || keys.some((key) => looks.has(key)));
  return (
    <View style={[styles.legend, looks && styles.line]}>
      {entries.map(({ keys, label, state }) => (
        <View key={label} style={[styles.entry, !looks && styles.half]}>
          <HabitGridSwatch state={state} today={keys.includes("today")} />
          <HabitText variant="labelSmall" tone="muted">
            {label}
          </HabitText>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: "row-reverse", flexWrap: "wrap", rowGap: space.xs },
  line: { columnGap: space.sm, justifyContent: "center" },
  entry: { alignItems: "center", flexDirection: "row-reverse", gap: 6 },
  half: { width: "50%" },
});
