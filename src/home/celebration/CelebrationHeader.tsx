/*
 * Shows the plant inside its halo above the headline and the line about today. The plan decides
 * the ring, the first burst and the headline, while completions counted here add further bursts.
 * The vibration for a reached goal is timed by the halo's own constant, so that it is felt as the
 * ring comes to rest.
 */
import { useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { milestoneFeedback } from "@/core/kit/hapticFeedback";
import { AppText } from "@/core/look/AppText";
import { fontFamilies } from "@/core/look/theme";
import { growthStrings } from "@/core/texts/growthStrings";
import { PlantGlyph } from "@/garden/art/PlantGlyph";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import type { GrowthOutcome } from "@/timer/session/growthOutcome";
import { CelebrationHalo, HALO_RING_SETTLED_MS } from "./CelebrationHalo";
import type { FocusCelebrationPlan } from "./planFocusCelebration";
import { Rise } from "./Rise";
import { todayLine } from "./todayLine";

interface Props {
  plan: FocusCelebrationPlan;
  isCompact: boolean;
  flowers: number;
  flowerLook?: FlowerLook;
  focusSeconds: number;
  todayGoalSeconds?: number | null;
  outcome?: GrowthOutcome;
  reduceMotion: boolean;
}

/** The plant in its halo, and the headline. */
export function CelebrationHeader({
  plan,
  isCompact,
  flowers,
  flowerLook,
  focusSeconds,
  todayGoalSeconds,
  outcome,
  reduceMotion,
}: Props) {
  const { colors } = useTheme();
  const bursts = useCompletions(outcome);
  // A plain boolean, so that a new plan object with the same tier does not start the timer again.
  // Reduced motion leaves out the vibration along with the animation.
  const feelsGoal = plan.tier === "goal" && !reduceMotion;
  useEffect(() => {
    if (!feelsGoal) return;
    const timer = setTimeout(milestoneFeedback, HALO_RING_SETTLED_MS);
    return () => clearTimeout(timer);
  }, [feelsGoal]);

  // The count serves as `burstKey` too. If the plan has no burst, the first completion arrives
  // with key 1 and so plays at once, without the wait for the ring.
  return (
    <View>
      <View style={isCompact && styles.smallHalo}>
        <CelebrationHalo
          ring={plan.ring}
          burst={plan.burst || bursts > 0}
          burstKey={bursts}
          reduceMotion={reduceMotion}
        >
          {flowers > 0 ? (
            <PlantGlyph size={64} stage={4} look={flowerLook} />
          ) : (
            <PlantGlyph size={64} stage={2} />
          )}
        </CelebrationHalo>
      </View>
      <Rise turn={0} reduceMotion={reduceMotion} style={styles.texts}>
        <AppText variant="labelMedium" style={[styles.line, { color: colors.primary }]}>
          {growthStrings.cycleTitle}
        </AppText>
        <AppText accessibilityRole="header" variant="headlineSmall" style={styles.headline}>
          {growthStrings.cycleHeadline[plan.tier]}
        </AppText>
        <AppText variant="bodyMedium" style={[styles.line, { color: colors.onSurfaceVariant }]}>
          {todayLine(plan, { focusSeconds, flowers, todayGoalSeconds })}
        </AppText>
      </Rise>
    </View>
  );
}

/** How often the intention was marked as completed while this shows. */
function useCompletions(outcome: GrowthOutcome | undefined): number {
  // Begins with the outcome at mounting, so an answer that was already "completed" then adds no
  // burst.
  const [previous, setPrevious] = useState(outcome);
  const [count, setCount] = useState(0);
  // Setting `previous` during rendering ends the comparison after one more pass. Changing to
  // "completed" gives 1; changing away and back gives 2, so the petals fly again.
  if (outcome !== previous) {
    setPrevious(outcome);
    if (outcome === "completed") setCount(count + 1);
  }
  return count;
}

/**
 * Scaling does not change the space a view takes up, so the small halo gives some back through
 * negative margins. It ignores touches because its box then reaches over its neighbours.
 */
const styles = StyleSheet.create({
  smallHalo: { marginVertical: -32, pointerEvents: "none", transform: [{ scale: 0.66 }] },
  texts: { gap: 6, marginTop: 8 },
  line: { textAlign: "center" },
  headline: { fontFamily: fontFamilies.extraBold, textAlign: "center" },
});
