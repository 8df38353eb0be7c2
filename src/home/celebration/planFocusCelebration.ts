export interface FocusCelebrationPlan {
  /** "goal": this cycle carried the day over its goal; "bloom": it earned flowers. */
  tier: "goal" | "bloom" | "start";
  /** Petals fly when it is first shown. */
  burst: boolean;
  goalReached: boolean;
  /** The shares of the ring before and after this cycle; none without anything to show. */
  ring: { from: number; to: number } | null;
  /** With this cycle; null when the day's focus isn't known. */
  todaySeconds: number | null;
}

interface Cycle {
  flowers: number;
  focusSeconds: number;
  /** With this cycle. */
  todayFocusSeconds?: number | null;
  todayGoalSeconds?: number | null;
  /** It began on an earlier day, which keeps its share. */
  isOvernight?: boolean;
}

/** How loud a finished cycle is celebrated. */
export function planFocusCelebration({
  flowers,
  focusSeconds,
  todayFocusSeconds = null,
  todayGoalSeconds,
  isOvernight = false,
}: Cycle): FocusCelebrationPlan {
  const cycleSeconds = Math.max(0, focusSeconds);
  const todaySeconds = isOvernight
    ? todayFocusSeconds || null
    : todayFocusSeconds === null
      ? null
      : Math.max(todayFocusSeconds, cycleSeconds);
  const hasFlowers = flowers > 0;
  const goal = Math.max(0, todayGoalSeconds ?? 0);
  if (todaySeconds === null || goal === 0) {
    return {
      tier: hasFlowers ? "bloom" : "start",
      burst: hasFlowers,
      goalReached: false,
      ring: hasFlowers ? { from: 0, to: 1 } : null,
      todaySeconds,
    };
  }
  const before = Math.max(0, todaySeconds - cycleSeconds);
  const goalReached = todaySeconds >= goal;
  const tier = goalReached && before < goal ? "goal" : hasFlowers ? "bloom" : "start";
  return {
    tier,
    burst: tier !== "start",
    goalReached,
    ring: { from: Math.min(1, before / goal), to: Math.min(1, todaySeconds / goal) },
    todaySeconds,
  };
}
