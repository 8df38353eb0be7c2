/*
 * Draws one habit as a card and turns touches on it into calls to the parent. What it says and
 * offers is worked out by describeHabitCard on each render; the reward that comes back from there
 * drives the animation of the status line, the check and today's place in the journey. The card
 * holds no habit data of its own: success and undo go out through act, and their outcome is seen
 * when a new habit comes in as a prop.
 */
import { memo, useState } from "react";
import { Animated, Pressable, StyleSheet, View } from "react-native";
import { Icon, IconButton, useTheme } from "react-native-paper";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { radius, space } from "@/core/look/theme";
import { useHasLargeText } from "@/core/look/useHasLargeText";
import { appStrings } from "@/core/texts/appStrings";
import type { LocalDayKey } from "@/core/time/days";
import { HabitDayJourney } from "@/habits/journey/HabitDayJourney";
import { HabitGridRegion } from "@/habits/journey/HabitGridRegion";
import { HabitButton } from "@/habits/parts/HabitButton";
import { HabitText } from "@/habits/parts/HabitText";
import { kindIcons } from "@/habits/parts/kindIcons";
import type { Habit } from "@/habits/records/habit";
import { formatHabitObstacleAction } from "@/habits/rules/habitWording";
import { useWindowSize } from "@/platform/view/window";
import { describeHabitCard } from "./describeHabitCard";
import { HabitCheckButton } from "./HabitCheckButton";
import type { HabitReward } from "./habitEncouragement";
import { HabitListSurface } from "./HabitListSurface";
import { useHabitRewardAnimation } from "./useHabitRewardAnimation";

interface Props {
  habit: Habit;
  today: LocalDayKey;
  /**
   * Disables the whole card at once: opening, check, undo, obstacle and the days of the journey.
   */
  busy: boolean;
  /**
   * Only an offer: it is dropped when the journey, day, status or progress it was given for is no
   * longer the habit's.
   */
  reward?: HabitReward;
  /**
   * The callbacks get the habit as an argument, so one function can serve all cards. A parent that
   * makes new functions at each render defeats the memo.
   */
  onOpen: (habit: Habit) => void;
  onOpenDay: (habit: Habit, day: LocalDayKey) => void;
  onObstacle: (habit: Habit) => void;
  /**
   * The promise lasts as long as the save; the check button waits for it to end its pressed look.
   */
  onSuccess: (habit: Habit) => Promise<void>;
  onUndo: (habit: Habit) => Promise<void>;
}

const texts = appStrings.habits;

/** The list draws its rows anew at every change; a card follows only when it is the one that changed. */
export const HabitCard = memo(function HabitCard({
  habit,
  today,
  busy,
  reward,
  onOpen,
  onOpenDay,
  onObstacle,
  onSuccess,
  onUndo,
}: Props) {
  const { colors } = useTheme();
  // The status line's box is 36 times this scale high, room for two lines of 18. At a scale of 1.5
  // it is 54, and the card keeps its height whether the line wraps or not.
  const { fontScale } = useWindowSize();
  const hasLargeText = useHasLargeText();
  const card = describeHabitCard(habit, today, reward);
  // Takes the reward that passed the comparison with the habit, not the one offered, so an
  // outdated one is not played.
  const { visible, opacity, stepOpacity, stepScale } = useHabitRewardAnimation(card.reward);
  // The scale of the check and the light in the journey need a visible reward and a success today.
  // An undo takes both away in the same render, however far the animation has come.
  const isLit = visible && card.isDone;
  const obstacleAction = formatHabitObstacleAction(card.obstacle, true);
  // Read out as one text for the button that opens the habit. Empty parts are filtered out first,
  // so a habit without a goal leaves no stray full stop between title and progress.
  const label = [habit.title, habit.goal, texts.progress(card.progress, habit.target), card.line]
    .filter(Boolean)
    .join(". ");

  // A save is over before the second half of a double tap, which would take the first one back.
  const [isSecondHalf] = useState(createDoubleTapCheck);
  // Hands back the action's promise, or undefined for a dropped tap, which ends the button's wait
  // at once. Check and undo share one double tap check per card, since the first tap may swap what
  // lies under the finger.
  function act(action: (habit: Habit) => Promise<void>) {
    return isSecondHalf() ? undefined : action(habit);
  }

  // The outer Pressable lets the empty parts of the card open the habit too. It is kept from
  // screen readers and from the tab order, where the inner one with the label stands for it. A
  // touch goes to the innermost Pressable, so check, undo and obstacle do not open the habit as
  // well.
  return (
    <HabitListSurface>
      <Pressable accessible={false} tabIndex={-1} disabled={busy} onPress={() => onOpen(habit)}>
        <HabitGridRegion style={styles.content}>
          <View style={styles.top}>
            <Pressable
              role="button"
              aria-label={label}
              aria-disabled={busy}
              disabled={busy}
              onPress={() => onOpen(habit)}
              style={styles.open}
            >
              <View style={styles.line}>
                <View style={[styles.kind, { backgroundColor: `${colors.primary}14` }]}>
                  <Icon
                    source={card.isComplete ? "check-decagram-outline" : kindIcons[habit.kind]}
                    size={18}
                    color={colors.primary}
                  />
                </View>
                <HabitText variant="titleMedium" numberOfLines={2} style={styles.fill}>
                  {habit.title}
                </HabitText>
              </View>
              <View style={[styles.line, hasLargeText && styles.lines]}>
                <View style={styles.figure}>
                  <HabitText variant="titleLarge" tone="primary">
                    {Math.min(card.progress, habit.target)}
                  </HabitText>
                  <HabitText variant="labelMedium" tone="muted">
                    {texts.progressOf(habit.target)}
                  </HabitText>
                </View>
                <Animated.View
                  style={[styles.status, hasLargeText && styles.below, { height: 36 * fontScale, opacity }]}
                >
                  {card.isHeadline ? (
                    <Icon source="flag-variant-outline" size={14} color={colors.primary} />
                  ) : null}
                  <HabitText
                    variant="bodySmall"
                    tone={card.isHeadline ? "primary" : "muted"}
                    numberOfLines={2}
                    aria-live="polite"
                    style={styles.statusText}
                  >
                    {card.line}
                  </HabitText>
                </Animated.View>
              </View>
            </Pressable>
            {card.hasCheck ? (
              <HabitCheckButton
                checked={card.isDone}
                disabled={busy}
                label={card.isDone ? texts.undoToday : texts.success}
                scale={isLit ? stepScale : undefined}
                onPress={() => act(card.isDone ? onUndo : onSuccess)}
              />
            ) : null}
            {card.isMissed ? (
              <IconButton
                icon="undo-variant"
                accessibilityLabel={texts.undo}
                disabled={busy}
                onPress={() => act(onUndo)}
                style={styles.undo}
              />
            ) : null}
          </View>
          {card.isMissed ? (
            <HabitButton
              compact
              aria-label={obstacleAction.accessibilityLabel}
              disabled={busy}
              onPress={() => onObstacle(habit)}
              style={styles.obstacle}
            >
              {obstacleAction.label}
            </HabitButton>
          ) : null}
          <HabitDayJourney
            card
            bare
            habit={habit}
            today={today}
            disabled={busy}
            light={isLit ? { day: today, opacity: stepOpacity, scale: stepScale } : undefined}
            onSelect={(day) => onOpenDay(habit, day)}
          />
        </HabitGridRegion>
      </Pressable>
    </HabitListSurface>
  );
});

/**
 * For large text, lines and below belong together: the row may wrap, and a basis of 100% sends the
 * status under the figure instead of squeezing it beside it. The line height of 18 in statusText
 * is half of the 36 that the card gives the status box; change them together.
 */
const styles = StyleSheet.create({
  content: { gap: space.xs, padding: space.md },
  top: { alignItems: "flex-start", flexDirection: "row-reverse", gap: space.sm },
  open: { flex: 1, gap: space.xxs },
  fill: { flex: 1 },
  line: { alignItems: "center", flexDirection: "row-reverse", gap: 10 },
  lines: { flexWrap: "wrap", rowGap: 0 },
  below: { flexBasis: "100%" },
  kind: { alignItems: "center", borderRadius: 10, height: 32, justifyContent: "center", width: 32 },
  figure: { alignItems: "baseline", flexDirection: "row-reverse", gap: space.xxs },
  status: { alignItems: "center", flex: 1, flexDirection: "row-reverse", gap: space.xxs },
  statusText: { flex: 1, lineHeight: 18 },
  undo: { borderRadius: radius.row, height: 52, margin: 0, width: 52 },
  obstacle: { alignSelf: "flex-end", marginRight: -space.sm, marginTop: -space.sm, marginBottom: -space.xxs },
});
