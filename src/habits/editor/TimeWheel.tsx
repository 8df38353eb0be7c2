import { useEffect, useLayoutEffect, useRef } from "react";
import { Pressable, ScrollView, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { radius } from "@/core/look/theme";
import { turnByKey, type WheelKeyEvent } from "@/core/wheels/turnByKey";
import { HabitText } from "@/habits/parts/HabitText";

interface Props {
  label: string;
  values: readonly string[];
  selected: number;
  disabled: boolean;
  onSelect: (index: number) => void;
}

const ROW = 44;
export const TIME_WHEEL_HEIGHT = 3 * ROW;
/** A browser tells neither the end of a drag nor of a fling: this much quiet is their end. */
const SETTLE_MS = 120;

export function TimeWheel({ label, values, selected, disabled, onSelect }: Props) {
  const { colors } = useTheme();
  const wheel = useRef<View>(null);
  const list = useRef<ScrollView>(null);
  /** The row that the wheel has turned to by itself: scrolling there again would cut off a fling. */
  const turnedTo = useRef<number | null>(null);
  const settling = useRef<ReturnType<typeof setTimeout>>(undefined);

  function choose(wanted: number) {
    const index = clamp(wanted, 0, values.length - 1);
    if (disabled || index === selected) return;
    selectionFeedback();
    onSelect(index);
  }
  const latestChoose = useRef(choose);
  useLayoutEffect(() => {
    latestChoose.current = choose;
  });

  function settleAt(offset: number) {
    clearTimeout(settling.current);
    turnedTo.current = clamp(Math.round(offset / ROW), 0, values.length - 1);
    latestChoose.current(turnedTo.current);
  }

  useEffect(() => {
    if (turnedTo.current !== selected) list.current?.scrollTo({ y: selected * ROW, animated: false });
    turnedTo.current = null;
  }, [selected]);
  useEffect(() => () => clearTimeout(settling.current), []);

  const keys = {
    onKeyDown: (event: WheelKeyEvent) => turnByKey(event, (rows) => choose(selected + rows)),
  };
  return (
    <View
      ref={wheel}
      accessible
      role="slider"
      tabIndex={disabled ? -1 : 0}
      aria-label={label}
      aria-disabled={disabled}
      aria-valuemin={0}
      aria-valuemax={values.length - 1}
      aria-valuenow={selected}
      aria-valuetext={values[selected]}
      accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
      onAccessibilityAction={({ nativeEvent }) =>
        choose(selected + (nativeEvent.actionName === "increment" ? 1 : -1))
      }
      {...keys}
      // The dialog round it tells of all that changes in it.
      aria-live="off"
      style={[styles.wheel, { backgroundColor: colors.surfaceVariant }, disabled && styles.disabled]}
    >
      <View
        style={[styles.band, { backgroundColor: colors.primaryContainer, borderColor: colors.primary }]}
      />
      <ScrollView
        ref={list}
        // The wheel takes the keyboard's focus, and the nameless list in it none.
        tabIndex={-1}
        nestedScrollEnabled
        scrollEnabled={!disabled}
        showsVerticalScrollIndicator={false}
        snapToInterval={ROW}
        decelerationRate="fast"
        scrollEventThrottle={16}
        style={browserSnap.list}
        contentContainerStyle={styles.rows}
        // Android cannot scroll before the rows are laid out.
        onContentSizeChange={() => list.current?.scrollTo({ y: selected * ROW, animated: false })}
        onScroll={({ nativeEvent: { contentOffset, layoutMeasurement } }) => {
          clearTimeout(settling.current);
          settling.current = setTimeout(() => {
            // A browser tells the offset as it is now: of a wheel that was left meanwhile, its first row.
            if (layoutMeasurement.height > 0) settleAt(contentOffset.y);
          }, SETTLE_MS);
        }}
        onScrollEndDrag={({ nativeEvent }) => settleAt(nativeEvent.contentOffset.y)}
        onMomentumScrollEnd={({ nativeEvent }) => settleAt(nativeEvent.contentOffset.y)}
      >
        {values.map((value, index) => (
          <Pressable
            key={value}
            role="button"
            tabIndex={-1}
            aria-label={`${label}: ${value}`}
            aria-selected={index === selected}
            aria-disabled={disabled}
            disabled={disabled}
            onPress={() => {
              // A row would carry the keyboard's focus, and its ring, out of sight.
              wheel.current?.focus();
              choose(index);
            }}
            style={[styles.row, browserSnap.row]}
          >
            <HabitText
              variant="titleMedium"
              centred
              style={{ color: index === selected ? colors.onPrimaryContainer : colors.onSurfaceVariant }}
            >
              {value}
            </HabitText>
          </Pressable>
        ))}
      </ScrollView>
    </View>
  );
}

/** A browser doesn't know the toolkit's snapping, but has its own. */
const browserSnap = {
  list: { scrollSnapType: "y mandatory", overscrollBehavior: "contain" } as ViewStyle,
  row: { scrollSnapAlign: "center" } as ViewStyle,
};

const styles = StyleSheet.create({
  wheel: { borderRadius: radius.row, height: TIME_WHEEL_HEIGHT, overflow: "hidden" },
  disabled: { opacity: 0.5 },
  band: {
    borderRadius: radius.control,
    borderWidth: 1,
    height: ROW,
    left: 4,
    pointerEvents: "none",
    position: "absolute",
    right: 4,
    top: ROW,
  },
  rows: { paddingVertical: ROW },
  row: { height: ROW, justifyContent: "center" },
});
