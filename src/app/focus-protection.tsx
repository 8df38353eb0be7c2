/*
 * Shows the focus protection page and lets it ask for a focus session.
 */
import { lazyScreen } from "@/core/launch/lazyScreen";
import { useVererazuFocusSessionSummary } from "@/timer/session/focusDisplay";
import { requestExerciseFocusStart } from "@/timer/session/focusStartRequest";

const FocusProtectionScreen = lazyScreen(
  () => import("@/protection/page/FocusProtectionScreen"),
  "FocusProtectionScreen",
);

export default function FocusProtectionRoute() {
  // While a session exists, the page gets no start handler, so a second one cannot be asked for
  // through it.
  const isRunning = useVererazuFocusSessionSummary((session) => session !== null);
  return (
    <FocusProtectionScreen onStartFocus={isRunning ? undefined : () => requestExerciseFocusStart(null)} />
  );
}
