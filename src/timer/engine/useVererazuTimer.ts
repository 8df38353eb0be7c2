import { useEffect, useLayoutEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import type { TimerServices } from "./timerCore";
import { createTimerEngine } from "./timerEngine";
import type { VererazuTimer, VererazuTimerOptions } from "./vererazuTimer";

/**
 * The one running timer. Its owner is drawn again when something happens, not with every
 * second: what shows the time reads `time`.
 */
export function useVererazuTimer(options: VererazuTimerOptions, services: TimerServices): VererazuTimer {
  const [engine] = useState(() => createTimerEngine(options, services));
  const view = useSignal(engine.view);
  useLayoutEffect(() => engine.setOptions(options));
  useEffect(() => engine.connect(), [engine]);
  return { ...view, ...engine.operations, time: engine.time };
}
