/*
 * Draws a journey's steps as rows of squares and tells assistive technology the progress as one
 * progress bar. The nearest scroll view shares its offset and height through a signal, and the
 * enclosing region gives its own top. From these, the measured width and the grid's place in its
 * region follow the rows to draw. A box of fixed ratio holds the full height, while the drawn rows
 * lie over it at their own offset.
 */
import { use, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { FIRST_VIEWPORT, HabitGridViewport, type Viewport } from "./HabitGridRegion";
import { GRID_GAP, GROUP_COLUMNS, habitGridReservation, habitGridRows, habitGroupGap } from "./habitGridRows";
import { useOwnWidth } from "./useOwnWidth";

/**
 * Without a width the cell size means nothing, so up to this many rows are drawn unseen: a target
 * of 30 has three.
 */
const UNMEASURED_ROWS = 12;

/** One square for each step, from the top right. Of a long journey only the rows near the window are drawn. */
export function HabitJourneyGrid({ target, progress }: { target: number; progress: number }) {
  const { colors, dark } = useTheme();
  const { viewport, top: regionTop } = use(HabitGridViewport);
  const [width, ref, onLayout] = useOwnWidth();
  const [top, setTop] = useState(0);
  const rowsIn = ({ offset, height }: Viewport) =>
    habitGridRows(target, width, offset, height, regionTop + top);
  // Each end is selected as a plain number, so a scroll within the same rows causes no render.
  const firstVisible = useSignal(viewport, (visible) => rowsIn(visible).first);
  const lastVisible = useSignal(viewport, (visible) => rowsIn(visible).last);
  // These three depend on target and width alone, so any viewport will do.
  const { columns, cell, stride } = rowsIn(FIRST_VIEWPORT);
  const { aspectRatio, correction, minHeight } = habitGridReservation(
    target,
    columns,
    habitGroupGap(columns),
  );
  const first = width > 0 ? firstVisible : 0;
  const last = width > 0 ? lastVisible : Math.min(Math.ceil(target / columns), UNMEASURED_ROWS);

  function square(step: number) {
    const isDone = step < progress;
    // Of 15 columns, 5 and 10 start a group. The wider gaps must add up to `habitGroupGap`, or the
    // row no longer fills the width.
    const startsGroup = step % columns > 0 && (step % columns) % GROUP_COLUMNS === 0;
    const fill = isDone ? colors.primary : dark ? "#52695C" : "#C4D4CA";
    return (
      <View
        key={step}
        style={{
          backgroundColor: fill,
          borderRadius: 6,
          height: cell,
          marginRight: startsGroup ? GRID_GAP : 0,
          width: cell,
        }}
      />
    );
  }

  // The correction goes into padding when positive and into a negative margin otherwise, because
  // padding cannot be below zero.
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
        // A hidden view reports no width, and its position then must not replace the known one.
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
});
