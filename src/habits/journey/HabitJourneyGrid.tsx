import { use, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { appStrings } from "@/core/texts/appStrings";
import { HabitGridViewport } from "./HabitGridRegion";
import { GRID_GAP, GROUP_COLUMNS, habitGridReservation, habitGridRows, habitGroupGap } from "./habitGridRows";
import { useOwnWidth } from "./useOwnWidth";

interface Props {
  target: number;
  progress: number;
  highlightNext?: boolean;
  /** Of the grid's parent, within the content that the viewport refers to. */
  contentTop?: number;
  card?: boolean;
  backfilledSteps?: ReadonlySet<number>;
  litStep?: { index: number; opacity: Animated.Value };
}

const UNMEASURED_ROWS = 12;

/** One square for each step, from the top right. Of a long journey only the rows near the window are drawn. */
export function HabitJourneyGrid({
  target,
  progress,
  highlightNext,
  contentTop = 0,
  card,
  backfilledSteps,
  litStep,
}: Props) {
  const { colors, dark } = useTheme();
  const { offset, height } = use(HabitGridViewport);
  const [width, ref, onLayout] = useOwnWidth();
  const [top, setTop] = useState(0);
  const rows = habitGridRows(target, width, offset, height, contentTop + top, card ? 15 : undefined);
  const { columns, cell, stride } = rows;
  const { aspectRatio, correction, minHeight } = habitGridReservation(
    target,
    columns,
    habitGroupGap(columns),
  );
  const first = width > 0 ? rows.first : 0;
  const last = width > 0 ? rows.last : Math.min(Math.ceil(target / columns), UNMEASURED_ROWS);

  function square(step: number) {
    const isDone = step < progress;
    const opacity = step === litStep?.index ? litStep.opacity : backfilledSteps?.has(step) ? 0.7 : 1;
    const startsGroup = step % columns > 0 && (step % columns) % GROUP_COLUMNS === 0;
    return (
      <Animated.View
        key={step}
        testID={isDone ? "step-done" : "step-open"}
        style={[
          { width: cell, height: cell, borderRadius: card ? 3 : 6, marginRight: startsGroup ? GRID_GAP : 0 },
          isDone
            ? { backgroundColor: colors.primary, opacity }
            : { backgroundColor: dark ? "#52695C" : "#C4D4CA" },
          highlightNext && step === progress && [styles.next, { borderColor: colors.primary }],
        ]}
      />
    );
  }

  return (
    <View
      ref={ref}
      accessible
      role="progressbar"
      aria-label={appStrings.habits.journey(target)}
      aria-valuemin={0}
      aria-valuemax={target}
      aria-valuenow={clamp(progress, 0, target)}
      onLayout={(event) => {
        onLayout(event);
        if (event.nativeEvent.layout.width > 0) setTop(event.nativeEvent.layout.y);
      }}
      style={{ minHeight, paddingBottom: Math.max(0, correction) }}
    >
      <View style={{ width: "100%", aspectRatio, marginBottom: Math.min(0, correction) }} />
      <View style={[styles.rows, { top: first * stride, opacity: width > 0 ? 1 : 0 }]}>
        {Array.from({ length: last - first }, (_, row) => (
          <View key={first + row} style={styles.row}>
            {Array.from({ length: columns }, (_, column) => square((first + row) * columns + column))}
          </View>
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  rows: { gap: GRID_GAP, left: 0, pointerEvents: "none", position: "absolute", right: 0 },
  row: { flexDirection: "row-reverse", gap: GRID_GAP },
  next: { borderStyle: "dashed", borderWidth: 1.5 },
});
