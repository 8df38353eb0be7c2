import { readAhead } from "@/platform/keyValue";
import { TIMER_SESSION_KEYS } from "@/timer/engine/timerSession";
import { CYCLE_SUMMARY_KEY } from "@/timer/session/cycleSummary";
import { FOCUS_CYCLE_KEY } from "./focusCycle";

/** Reads what home waits for one after the other, while the start still waits for the rest of its data. */
export const readHomeAhead = () => readAhead([FOCUS_CYCLE_KEY, CYCLE_SUMMARY_KEY, ...TIMER_SESSION_KEYS]);
