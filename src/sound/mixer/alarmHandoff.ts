import { clamp } from "@/core/clamp";
/**
 * The mix fades out just before the timer's alarm, stays silent while the alarm has the sound, and
 * fades in afterwards. Times are in milliseconds.
 */
export type AlarmHandoff =
  | { stage: "idle" }
  | { stage: "armed"; endAt: number }
  | { stage: "holding"; endAt: number; wasInterrupted: boolean }
  | { stage: "restoring"; from: number; startedAt: number };

interface HandoffStep {
  handoff: AlarmHandoff;
  /** 0 to 1, by which every volume of the mix is multiplied. */
  factor: number;
}

export const idleAlarmHandoff: AlarmHandoff = { stage: "idle" };

export const ALARM_FADE_OUT_MS = 1500;
export const ALARM_FADE_IN_MS = 2000;
/** An alarm that did not interrupt the players is taken to be over after this. */
export const ALARM_UNINTERRUPTED_RETURN_MS = 3500;
export const ALARM_MAX_HOLD_MS = 15 * 60_000;
/** So close to its end an alarm counts as reached, and no longer moves. */
export const ALARM_END_TOLERANCE_MS = 500;

export function alarmHandoffFactor(handoff: AlarmHandoff, now: number): number {
  switch (handoff.stage) {
    case "idle":
      return 1;
    case "armed":
      return clamp((handoff.endAt - now) / ALARM_FADE_OUT_MS, 0, 1);
    case "holding":
      return 0;
    case "restoring": {
      const { from, startedAt } = handoff;
      return Math.min(1, from + ((1 - from) * Math.max(0, now - startedAt)) / ALARM_FADE_IN_MS);
    }
  }
}

/** `isInterrupted`: the system has paused the players. */
export function advanceAlarmHandoff(
  handoff: AlarmHandoff,
  { isInterrupted, now }: { isInterrupted: boolean; now: number },
): HandoffStep {
  switch (handoff.stage) {
    case "idle":
      return stepTo(handoff, now);
    case "armed":
      return now < handoff.endAt ? stepTo(handoff, now) : hold(handoff.endAt, false, isInterrupted, now);
    case "holding":
      return hold(handoff.endAt, handoff.wasInterrupted, isInterrupted, now);
    case "restoring":
      return stepTo(alarmHandoffFactor(handoff, now) < 1 ? handoff : idleAlarmHandoff, now);
  }
}

function hold(endAt: number, wasInterrupted: boolean, isInterrupted: boolean, now: number): HandoffStep {
  const held = now - endAt;
  const isOver =
    held >= ALARM_MAX_HOLD_MS ||
    (!isInterrupted && (wasInterrupted || held >= ALARM_UNINTERRUPTED_RETURN_MS));
  return stepTo(
    isOver
      ? { stage: "restoring", from: 0, startedAt: now }
      : { stage: "holding", endAt, wasInterrupted: wasInterrupted || isInterrupted },
    now,
  );
}

/** Takes the time of the next alarm, null for none. While one is held, the answer is unchanged. */
export function retargetAlarmHandoff(handoff: AlarmHandoff, endAt: number | null, now: number): HandoffStep {
  const isBusy = handoff.stage === "holding" || handoff.stage === "restoring";
  if (isBusy || (handoff.stage === "armed" && handoff.endAt === endAt)) return stepTo(handoff, now);
  if (handoff.stage === "armed" && now >= handoff.endAt - ALARM_END_TOLERANCE_MS)
    return hold(handoff.endAt, false, false, now);

  const factor = alarmHandoffFactor(handoff, now);
  if (factor < 1) return stepTo({ stage: "restoring", from: factor, startedAt: now }, now);
  const canFade = endAt !== null && endAt - now >= ALARM_FADE_OUT_MS;
  return stepTo(canFade ? { stage: "armed", endAt } : idleAlarmHandoff, now);
}

export function alarmHandoffNeedsTicks(handoff: AlarmHandoff, now: number): boolean {
  if (handoff.stage === "armed") return handoff.endAt - now < ALARM_FADE_OUT_MS;
  return handoff.stage !== "idle";
}

function stepTo(handoff: AlarmHandoff, now: number): HandoffStep {
  return { handoff, factor: alarmHandoffFactor(handoff, now) };
}
