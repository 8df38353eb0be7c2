/*
 * Draws a column of values that can be turned by scrolling, by pressing a row, by keys and by
 * accessibility actions. The parent owns the pending value; the wheel reports a new one and gets
 * it back as a prop, from which the look of the rows and the spoken value follow. Scrolling
 * reports whichever row is nearest to the middle, while the other ways pick a row first and then
 * move the list to it. Both paths meet in one ref holding the last reported row, which keeps a
 * move made by code from being reported twice.
 */
import { LinearGradient } from "expo-linear-gradient";
import { useRef } from "react";
import { FlatList, Pressable, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { clamp } from "@/core/clamp";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { turnByKey, type WheelKeyEvent } from "./turnByKey";
import type { WheelLayout } from "./wheelLayout";
import { findWheelIndex, getScrolledIndex, joinValueText, type WheelValueText } from "./wheelValues";

interface Props {
  accessibilityLabel: string;
  layout: WheelLayout;
  values: readonly number[];
  pending: number;
  /**
   * Called for each new middle row while the list scrolls, and after a press, key or action even
   * if the value stays the same. It also runs whenever the list is laid out, so it should be cheap
   * and harmless to repeat.
   */
  onPending: (value: number) => void;
  /** Stand for the ends of an empty list. */
  min: number;
  max: number;
  /**
   * Runs for the pending value and for each row that is rendered, on every render.
   */
  format: (value: number) => WheelValueText;
}

/** The value in the middle row is the pending one, from the first moment it gets there. */
export function ValueWheel({
  accessibilityLabel,
  layout,
  values,
  pending,
  onPending,
  min,
  max,
  format,
}: Props) {
  const { colors, dark } = useTheme();
  const { itemHeight, wheelHeight, contentPadding } = layout;
  const wheel = useRef<View>(null);
  const list = useRef<FlatList<number>>(null);
  // A value that isn't in the list counts as row 0. With 0, 5, 10 and a pending 7 the wheel opens
  // on 0, and the first layout reports that 0 to the parent.
  const pendingIndex = findWheelIndex(values, pending);
  /** Scroll events come faster than renders. */
  const latestIndex = useRef(pendingIndex);

  // The ref is set before the parent hears of it, so that a scroll event or key press arriving
  // before the next render already counts from the new row. An empty list has no row 0 and reports
  // `min`.
  function choose(index: number) {
    latestIndex.current = index;
    onPending(values[index] ?? min);
  }

  /** At once: "done" may follow right away, and must not take a row on the way. */
  function turnTo(wanted: number) {
    // The inner `Math.max` keeps the upper bound at 0 for an empty list, where it would otherwise
    // be -1. With three rows, one step down from row 2 wants 3 and stays at 2.
    const index = clamp(wanted, 0, Math.max(0, values.length - 1));
    choose(index);
    // Row n is in the middle at offset n * itemHeight, since the padding above the rows is exactly
    // the space above the middle row. The resulting scroll event finds this index already in the
    // ref and reports nothing.
    list.current?.scrollToOffset({ offset: index * itemHeight, animated: false });
  }

  const keys = {
    // Counts from the ref and not from `pendingIndex`, so that a held key moves on by a row at
    // each event even if no render came between.
    onKeyDown: (event: WheelKeyEvent) => turnByKey(event, (rows) => turnTo(latestIndex.current + rows)),
  };

  const fade = dark ? "18,35,28" : "244,249,247";
  // The padding is 0, 1 or 2 rows high for 1, 3 or 5 visible rows. With rows of 48 the fade is
  // therefore 0, 48 or 60 high: it never reaches the middle row, and a wheel of one row gets none.
  const fadeHeight = itemHeight * Math.min(1.25, contentPadding / itemHeight);
  const fadeColors = [`rgba(${fade},0.98)`, `rgba(${fade},0)`] as const;
  // The order of the children is the order of painting: the band lies under the rows, the fades
  // over them.
  return (
    <View
      ref={wheel}
      accessible
      role="slider"
      tabIndex={0}
      aria-label={accessibilityLabel}
      aria-valuemin={values[0] ?? min}
      aria-valuemax={values.at(-1) ?? max}
      aria-valuenow={pending}
      aria-valuetext={joinValueText(format(pending))}
      accessibilityActions={[{ name: "increment" }, { name: "decrement" }]}
      onAccessibilityAction={({ nativeEvent }) =>
        turnTo(latestIndex.current + (nativeEvent.actionName === "increment" ? 1 : -1))
      }
      {...keys}
      // The dialog round it tells of all that changes in it.
      aria-live="off"
      style={[styles.wheel, { height: wheelHeight }]}
    >
      <View
        style={[
          styles.band,
          {
            top: contentPadding,
            height: itemHeight,
            borderColor: `${colors.primary}18`,
            backgroundColor: dark ? "rgba(255,255,255,0.06)" : "rgba(50,107,87,0.07)",
          },
        ]}
      />
      <FlatList
        ref={list}
        // The wheel takes the keyboard's focus, and the nameless list in it none.
        tabIndex={-1}
        data={values}
        extraData={pendingIndex}
        keyExtractor={String}
        // Without the padding: the list scrolls to this offset by itself, which must put the row in the middle.
        getItemLayout={(_data, index) => ({ index, length: itemHeight, offset: itemHeight * index })}
        initialScrollIndex={pendingIndex}
        initialNumToRender={layout.visibleItems + 2}
        contentContainerStyle={{ paddingVertical: contentPadding }}
        bounces={false}
        overScrollMode="never"
        showsVerticalScrollIndicator={false}
        decelerationRate="fast"
        snapToInterval={itemHeight}
        snapToAlignment="start"
        scrollEventThrottle={16}
        style={browserSnap.list}
        onLayout={() => turnTo(findWheelIndex(values, pending))}
        onScroll={({ nativeEvent }) => {
          // Without rows the index would come out as 0, and a scroll event could report `min` as
          // if it had been chosen.
          if (values.length === 0) return;
          // With rows of 48, an offset of 1463 is still row 30 and 1464 is row 31. Offsets beyond
          // the ends are held to the first and last row.
          const index = getScrolledIndex(nativeEvent.contentOffset.y, itemHeight, values.length);
          if (index !== latestIndex.current) choose(index);
        }}
        renderItem={({ item, index }) => (
          <WheelRow
            text={format(item)}
            height={itemHeight}
            distance={Math.min(2, Math.abs(index - pendingIndex))}
            onPress={() => {
              // A row would carry the keyboard's focus, and its ring, out of sight.
              wheel.current?.focus();
              turnTo(index);
            }}
          />
        )}
      />
      {fadeHeight > 0 ? (
        <>
          <LinearGradient colors={fadeColors} style={[styles.fade, { top: 0, height: fadeHeight }]} />
          <LinearGradient
            colors={[fadeColors[1], fadeColors[0]]}
            style={[styles.fade, { bottom: 0, height: fadeHeight }]}
          />
        </>
      ) : null}
    </View>
  );
}

interface RowProps {
  text: WheelValueText;
  height: number;
  /** Rows from the middle, 2 for all that are further away. */
  distance: number;
  onPress: () => void;
}

/**
 * One row, whose size, weight and opacity depend on how far it is from the middle. `distance` is
 * an index into lists of three, so it must be 0, 1 or 2. Only the middle row shows its suffix.
 */
function WheelRow({ text, height, distance, onPress }: RowProps) {
  const { colors } = useTheme();
  const isMiddle = distance === 0;
  // Matches the digits 0 to 9 alone, so a text written with other numerals gets the smaller,
  // right-to-left style for words.
  const isNumber = /\d/u.test(text.value);
  const color = isMiddle ? colors.onSurface : colors.onSurfaceVariant;
  return (
    <Pressable
      accessible={false}
      tabIndex={-1}
      onPress={onPress}
      style={[styles.row, { height }, browserSnap.row]}
    >
      <View style={styles.value}>
        <AppText
          numberOfLines={1}
          adjustsFontSizeToFit
          style={[
            isNumber ? styles.number : styles.word,
            {
              color,
              opacity: [1, 0.58, 0.2][distance],
              fontSize: (isNumber ? [31, 27, 22] : [21, 19, 19])[distance],
              fontFamily: isMiddle
                ? isNumber
                  ? fontFamilies.bold
                  : fontFamilies.medium
                : fontFamilies.regular,
            },
          ]}
        >
          {text.value}
        </AppText>
        {isMiddle && text.suffix ? (
          <AppText
            variant="titleMedium"
            numberOfLines={1}
            adjustsFontSizeToFit
            style={[styles.suffix, { color }]}
          >
            {text.suffix}
          </AppText>
        ) : null}
      </View>
    </Pressable>
  );
}

/** A browser doesn't know the toolkit's snapping, but has its own. */
const browserSnap = {
  list: { scrollSnapType: "y mandatory" } as ViewStyle,
  row: { scrollSnapAlign: "center" } as ViewStyle,
};

/**
 * The band and the fades are placed absolutely and take no room from the list. The fades also let
 * touches through to the rows beneath them.
 */
const styles = StyleSheet.create({
  wheel: { borderRadius: 18, overflow: "hidden" },
  band: { borderRadius: 18, borderWidth: 1, left: 4, position: "absolute", right: 4 },
  row: { justifyContent: "center" },
  value: { alignItems: "baseline", flexDirection: "row-reverse", gap: 8, justifyContent: "center" },
  number: { lineHeight: 34, textAlign: "center", writingDirection: "ltr" },
  word: { lineHeight: 28, textAlign: "center", writingDirection: "rtl" },
  suffix: { fontFamily: fontFamilies.bold },
  fade: { left: 0, pointerEvents: "none", position: "absolute", right: 0 },
});
