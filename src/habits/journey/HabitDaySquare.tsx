/*
 * Draws one day of a grid as a square whose fill and small mark tell its state. A day without a
 * state ends early as a faint dot, and an ordinary day is a single view. Today, or a day with a
 * light, gets an outer box with an animated square inside, so that opacity and scale move only the
 * inner square while the box and today's ring stay still.
 */
import { Animated, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { habitChoiceColors } from "@/habits/parts/habitChoiceColors";
import type { HabitDayState } from "@/habits/rules/habitJourneyDays";

/**
 * The owner creates and runs these values; the square only binds them to its style.
 */
export interface SquareLight {
  opacity: Animated.Value;
  scale: Animated.Value;
}

interface Props {
  /** None for a day outside the journey. */
  state: HabitDayState | undefined;
  today?: boolean;
  size: number;
  radius: number;
  light?: SquareLight;
}

/**
 * The empty space between today's ring and the filled square inside it.
 */
const TODAY_INSET = 2;
const TODAY_BORDER = 1.5;

export function HabitDaySquare({ state, today = false, size, radius, light }: Props) {
  const theme = useTheme();
  const { primary, onPrimary, onSurfaceVariant } = theme.colors;
  const box = [styles.box, { width: size, height: size, borderRadius: radius }];
  // The two digits added are an alpha in hex, 0x24 of 255 or about 14%, so the theme's colour must
  // be written as #rrggbb. `today` and `light` change nothing on such a day.
  if (!state) return <View style={box}>{dot(`${onSurfaceVariant}24`)}</View>;

  // A mixed day is filled like a success; only the dot set on it below tells the two apart.
  const isDone = state === "success" || state === "mixed";
  const soft = habitChoiceColors(theme).background;
  // A coming day is pale, but keeps its outline: the journey must be seen to grow.
  const fill =
    state === "upcoming"
      ? { backgroundColor: `${soft}66`, borderColor: soft, borderWidth: 1 }
      : { backgroundColor: isDone ? primary : state === "rest" ? "transparent" : soft };
  // The mark adds what the fill can't tell: a missed day shares the soft fill, and a rest day has
  // none, so its bar is all that is seen. A success and a coming day carry no mark.
  const mark =
    state === "mixed" ? (
      dot(onPrimary)
    ) : state === "missed" ? (
      dot(habitChoiceColors(theme, "missed").foreground)
    ) : state === "rest" ? (
      <View
        style={[
          styles.bar,
          { width: size * 0.45, backgroundColor: habitChoiceColors(theme, "rest").foreground },
        ]}
      />
    ) : null;
  // A list holds hundreds of these; most are one plain view.
  if (!today && !light) return <View style={[box, fill]}>{mark}</View>;

  // The border lies within the box's size. For a size of 14 the inner square is 14 - 2 * (1.5 + 2)
  // = 7, which leaves a gap of 2 on each side inside the ring.
  const inner = today ? size - 2 * (TODAY_BORDER + TODAY_INSET) : size;
  return (
    <View style={[box, today && { borderWidth: TODAY_BORDER, borderColor: primary }]}>
      <Animated.View
        style={[
          styles.box,
          { width: inner, height: inner, borderRadius: today ? radius - TODAY_INSET : radius },
          fill,
          light && { opacity: light.opacity, transform: [{ scale: light.scale }] },
        ]}
      >
        {mark}
      </Animated.View>
    </View>
  );
}

/** A day's look, for a legend. */
export function HabitGridSwatch({ state, today }: { state: HabitDayState; today?: boolean }) {
  return <HabitDaySquare state={state} today={today} size={14} radius={3} />;
}

function dot(backgroundColor: string) {
  return <View style={[styles.dot, { backgroundColor }]} />;
}

const styles = StyleSheet.create({
  box: { alignItems: "center", justifyContent: "center" },
  dot: { borderRadius: 2, height: 4, width: 4 },
  bar: { borderRadius: 1, height: 1.5 },
});
