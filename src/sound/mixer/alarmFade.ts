import { createSoundTimer } from "@/sound/session/soundTimer";
import {
  ALARM_FADE_OUT_MS,
  type AlarmHandoff,
  advanceAlarmHandoff,
  alarmHandoffNeedsTicks,
  idleAlarmHandoff,
  retargetAlarmHandoff,
} from "./alarmHandoff";

const TICK_MS = 50;
const HOLD_TICK_MS = 250;

interface Options {
  /** Whether the system has paused the players. */
  isInterrupted: () => boolean;
  onChange: () => void;
}

/** Runs the hand-off of the sound to the timer's alarm and back. */
export function createAlarmFade({ isInterrupted, onChange }: Options) {
  let handoff: AlarmHandoff = idleAlarmHandoff;
  let factor = 1;
  let target: number | null = null;
  /** The alarm that was handed over last, which is not to be armed again. */
  let consumedEndAt: number | null = null;
  const timer = createSoundTimer();

  function step(hasNewTarget = false) {
    timer.clear();
    const now = Date.now();
    const isFree = handoff.stage === "idle" || handoff.stage === "armed";
    let next =
      hasNewTarget && isFree
        ? retargetAlarmHandoff(handoff, target, now)
        : advanceAlarmHandoff(handoff, { isInterrupted: isInterrupted(), now });
    if (handoff.stage === "armed" && next.handoff.stage !== "armed") consumedEndAt = handoff.endAt;
    if (next.handoff.stage === "idle" && target !== null && target !== consumedEndAt)
      next = retargetAlarmHandoff(next.handoff, target, now);

    handoff = next.handoff;
    if (next.factor !== factor) {
      factor = next.factor;
      onChange();
    }
    schedule(now);
  }

  function schedule(now: number) {
    if (handoff.stage === "holding") timer.start(HOLD_TICK_MS, step);
    else if (alarmHandoffNeedsTicks(handoff, now)) timer.start(TICK_MS, step);
    else if (handoff.stage === "armed") timer.start(handoff.endAt - ALARM_FADE_OUT_MS - now, step);
  }

  return {
    getFactor: () => factor,
    /** When the next alarm is due; null for none. */
    setTarget(endAt: number | null) {
      target = endAt;
      step(true);
    },
    dispose: timer.clear,
  };
}
