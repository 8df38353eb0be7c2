import { useEffect, useLayoutEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { keyValueStore } from "@/platform/keyValue";
import { timerNotifications } from "@/timer/alerts/timerNotifications";
import { readTimerClockSource } from "./timerClock";
import type { TimerServices } from "./timerCore";
import { createTimerEngine } from "./timerEngine";
import type { VererazuTimer, VererazuTimerOptions } from "./vererazuTimer";

const deviceServices: TimerServices = {
  storage: keyValueStore,
  alerts: timerNotifications.alerts,
  readClock: readTimerClockSource,
};

/**
 * The one running timer. Its owner is drawn again when something happens, not with every
 * second: what shows the time reads `time`.
 */
export function useVererazuTimer(options: VererazuTimerOptions, services = deviceServices): VererazuTimer {
  const [engine] = useState(() => createTimerEngine(options, services));
  const view = useSignal(engine.view);
  useLayoutEffect(() => engine.setOptions(options));
  useEffect(() => engine.connect(), [engine]);
  return { ...view, ...engine.operations, time: engine.time, view: engine.view };
}
