import { MAX_TIMER_MINUTES } from "@/core/preferences/timerSettings";
import { deriveSignal, type ReadonlySignal, useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";
import { getTimerPresentation, type TimerPresentation } from "@/timer/engine/timerPresentation";
import type { TimerState } from "@/timer/engine/timerState";

const hearNothing = () => () => undefined;

/** The timer's time for what shows it. Behind another tab no second is drawn; the return draws home anew. */
export function useShownTime(): ReadonlySignal<TimerState> {
  const { timer, isFocused } = useHome();
  return isFocused ? timer.time : { get: timer.time.get, subscribe: hearNothing };
}

/** One value of how the timer shows: most of them hold for a whole round, while its seconds pass. */
export function useTimerPresentation<Field extends keyof TimerPresentation>(field: Field) {
  return useSignal(useTimerPresentationSignal(field));
}

/** The same for a part that follows it by itself. */
export function useTimerPresentationSignal<Field extends keyof TimerPresentation>(field: Field) {
  const { runtimeSettings } = useHome().timer;
  return deriveSignal(
    useShownTime(),
    (time) => getTimerPresentation(time, runtimeSettings, MAX_TIMER_MINUTES)[field],
  );
}
