/*
 * Shows today's focus time against today's goal, as a tile or a capsule, and opens the goal sheet
 * when pressed. The focus time comes from the caller and the goal from the provider; their ratio
 * picks the mark: a target without a goal, a ring on the way, a check once the goal is reached.
 * The open state lives beside the button, so each place that draws the progress has its own sheet.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Icon, useTheme } from "react-native-paper";
import Svg, { Circle } from "react-native-svg";
import { CAPSULE_TOUCH_HEIGHT, CapsuleButton } from "@/core/kit/CapsuleButton";
import { ControlTile } from "@/core/kit/ControlTile";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { capsuleSurfaceColors, capsuleTextMetrics } from "@/core/look/colorSets";
import { fontFamilies } from "@/core/look/theme";
import { focusGoal as texts } from "@/core/texts/app/focusGoal";
import { useWindowSize } from "@/platform/view/window";
import { useTodayFocusGoal } from "./FocusGoalProvider";
import { LazyFocusGoalDialog } from "./LazyFocusGoalDialog";

const RING_RADIUS = 9;
/**
 * The circumference, about 56.5. Dashes are measured along the circle, so progress has to be
 * turned into a length of it.
 */
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;

interface ContentProps {
  totalFocusSeconds: number;
  /** A row of a control sheet; otherwise a capsule. */
  row?: boolean;
  compact?: boolean;
  /** The sheet that this lies in gives way to the timer. */
  onLeave?: () => void;
}

/** Today's way to the goal, and the door to setting it. */
export function DailyFocusGoalProgress({
  reserveSpace = false,
  ...content
}: ContentProps & { reserveSpace?: boolean }) {
  // The slot grows with the system's font size, so that larger text still fits: at a scale of 3
  // the text part is 48 + 12 = 60. The capsule's touch height is the lower bound.
  const { fontScale } = useWindowSize();
  if (!reserveSpace) return <DailyFocusGoalProgressContent {...content} />;
  const minHeight =
    (content.compact ? 9 : 13) + Math.max(CAPSULE_TOUCH_HEIGHT, Math.ceil(16 * fontScale) + 12);
  return (
    <View style={[styles.slot, { minHeight }]} testID="daily-focus-goal-slot">
      <DailyFocusGoalProgressContent {...content} />
    </View>
  );
}

function DailyFocusGoalProgressContent({
  totalFocusSeconds,
  row = false,
  compact = false,
  onLeave,
}: ContentProps) {
  const { colors, dark } = useTheme();
  const goalSeconds = useTodayFocusGoal();
  const [isOpen, setOpen] = useState(false);
  // Without a goal this stays null instead of becoming 0 hours, and the wording receives that
  // null.
  const goalHours = goalSeconds && goalSeconds / 3600;
  const progress = goalSeconds ? totalFocusSeconds / goalSeconds : null;
  // The capsule's wording rounds, and would tell of a goal that is still half a minute away.
  const shownSeconds = totalFocusSeconds < 60 ? totalFocusSeconds : Math.floor(totalFocusSeconds / 60) * 60;
  // Judged by the exact seconds, not by the shown ones: 7190 of 7200 gives 0.9986, so the ring
  // stays and the wording says 1 h 59 min. Progress may pass 1, but then the check stands in for
  // the ring.
  const isReached = progress !== null && progress >= 1;
  // A function, because the tile takes its icon as one, while the capsule calls it in place.
  const drawMark = () =>
    progress === null || isReached ? (
      <Icon color={colors.primary} size={20} source={isReached ? "check-circle" : "bullseye-arrow"} />
    ) : (
      <GoalRing color={colors.primary} progress={progress} />
    );

  return (
    <>
      {row ? (
        <ControlTile
          icon={drawMark}
          onPress={() => setOpen(true)}
          title={texts.title}
          tone={isReached ? "on" : "neutral"}
          value={texts.rowValue(totalFocusSeconds, goalHours)}
        />
      ) : (
        <CapsuleButton
          accessibilityHint={texts.title}
          onPress={() => {
            selectionFeedback();
            setOpen(true);
          }}
          tone={compact ? "plain" : "glass"}
        >
          {drawMark()}
          <AppText
            numberOfLines={1}
            style={[styles.text, { color: capsuleSurfaceColors[dark ? "dark" : "light"].ink }]}
          >
            {texts.balance(shownSeconds, goalHours)}
          </AppText>
        </CapsuleButton>
      )}
      <LazyFocusGoalDialog
        onDismiss={() => setOpen(false)}
        onLeave={onLeave}
        todayFocusSeconds={totalFocusSeconds}
        visible={isOpen}
      />
    </>
  );
}

/**
 * The dash is as long as the progress and the gap as long as the whole circle, so a second dash
 * cannot appear: at 0.5 about 28.3 are drawn. At zero the arc is left out, as its round ends could
 * still leave a dot.
 */
function GoalRing({ progress, color }: { progress: number; color: string }) {
  // The radius of 9 and half the stroke, 1.5, reach 10.5 from the centre at 11, so the ring fits
  // its 22 by 22 box.
  const ring = { cx: 11, cy: 11, r: RING_RADIUS, fill: "none", stroke: color, strokeWidth: 3 };
  return (
    <Svg height={22} style={styles.fromTheTop} width={22}>
      <Circle {...ring} opacity={0.22} />
      {progress > 0 ? (
        <Circle {...ring} strokeDasharray={[progress * RING_LENGTH, RING_LENGTH]} strokeLinecap="round" />
      ) : null}
    </Svg>
  );
}

/**
 * An SVG circle starts at three o'clock; a quarter turn back lets the arc start at the top.
 */
const styles = StyleSheet.create({
  slot: { alignItems: "center", alignSelf: "stretch", justifyContent: "center" },
  text: { ...capsuleTextMetrics, flexShrink: 1, fontFamily: fontFamilies.medium },
  fromTheTop: { transform: [{ rotate: "-90deg" }] },
});
