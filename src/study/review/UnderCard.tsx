/*
 * Shows, under the card, when the graded card will return and, if it was mastered, a short
 * celebration floating above that line. Both are wrapped in `Passing`, which runs its own fade in,
 * stay and fade out and then draws nothing. The surrounding box has a height that depends on the
 * font scale alone, so neither message moves the layout when it comes or goes.
 */
import { type PropsWithChildren, useEffect, useState } from "react";
import { Animated, type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import type { ReturnLine } from "@/cards/review/returnLine";
import type { ReviewState } from "@/cards/review/reviewVisit";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { premiumColors } from "@/core/look/colorSets";
import { motion, radius, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { cardsStrings } from "@/core/texts/cardsStrings";
import { useNativeDriver } from "@/platform/view/animation";
import { layout } from "@/study/kit/layout";
import { StudyText } from "@/study/kit/StudyText";

const texts = cardsStrings.review;
/**
 * Both times count the stay between the two fades, not the fades themselves.
 */
const RETURN_LINE_MS = 4000;
const CELEBRATION_MS = 1400;

/**
 * Font scales below 1 count as 1, so the room never falls under 40: a scale of 0.85 or 1 gives 40,
 * and 1.5 gives 20 * 1.5 + 20 = 50.
 */
export function underCardHeight(fontScale: number): number {
  return Math.ceil(20 * Math.max(1, fontScale) + 20);
}

/** What became of the card just graded. Its room is always kept, so that nothing jumps. */
export function UnderCard({ returned }: Pick<ReviewState, "returned">) {
  const { fontScale } = useResponsiveLayout();
  const { colors, dark } = useTheme();
  const gold = premiumColors[dark ? "dark" : "light"];
  return (
    <View style={[layout.centred, { height: underCardHeight(fontScale) }]}>
      {returned ? (
        <Passing stayMs={RETURN_LINE_MS} style={layout.row}>
          <Icon source="history" size={16} color={colors.onSurfaceVariant} />
          <StudyText live tone="muted" numberOfLines={1}>
            {returnText(returned.line)}
          </StudyText>
        </Passing>
      ) : null}
      {returned?.mastered ? (
        <Passing
          stayMs={CELEBRATION_MS}
          style={[
            layout.row,
            styles.celebration,
            { backgroundColor: gold.surface, borderColor: gold.border },
          ]}
        >
          <Icon source="star-four-points" size={20} color={gold.ink} />
          <StudyText live variant="titleMedium" style={{ color: gold.ink }}>
            {texts.mastered}
          </StudyText>
        </Passing>
      ) : null}
    </View>
  );
}

/**
 * Only the "days" kind carries a number and the `beforeExam` flag; a kind that is neither "days"
 * nor "ready" reads as a return within the session.
 */
function returnText(line: ReturnLine): string {
  if (line.kind === "days") return texts.returnIn(line.days, line.beforeExam);
  return line.kind === "ready" ? texts.returnReady : texts.returnSession;
}

/** Fades in, stays, and fades away. */
function Passing({
  stayMs,
  style,
  children,
}: PropsWithChildren<{ stayMs: number; style: StyleProp<ViewStyle> }>) {
  // The initializer runs once per mount, so re-renders keep the same animated value and do not
  // restart the fade.
  const [opacity] = useState(() => new Animated.Value(0));
  const [isOver, setOver] = useState(false);
  // With reduced motion the fades take no time, but the stay is a separate delay and keeps its
  // full length.
  const duration = useReduceMotion() ? 0 : motion.standard;
  useEffect(() => {
    const fade = (toValue: number, delay = 0) =>
      Animated.timing(opacity, { toValue, duration, delay, useNativeDriver });
    // The stay is the delay of the second fade, so the return line takes 4000 ms plus two fades
    // from start to end.
    const passing = Animated.sequence([fade(1), fade(0, stayMs)]);
    // Stopping the sequence on unmount reports `finished` as false, so no state is set on a
    // component that has gone.
    passing.start(({ finished }) => finished && setOver(true));
    return () => passing.stop();
  }, [opacity, duration, stayMs]);
  // Once over, it stays empty for the rest of its mount. New children alone do not bring it back.
  return isOver ? null : (
    <Animated.View style={[style, { opacity, pointerEvents: "none" }]}>{children}</Animated.View>
  );
}

/**
 * The percentage is of the parent's height: at 40 the pill's lower edge sits 46 above the parent's
 * bottom, over the card. Being absolute, it takes no room from the return line, and `Passing` lets
 * presses through it.
 */
const styles = StyleSheet.create({
  celebration: {
    borderRadius: radius.pill,
    borderWidth: 1,
    bottom: "115%",
    paddingHorizontal: space.lg,
    paddingVertical: space.xs,
    position: "absolute",
  },
});
