import { FocusProtectionScreen } from "@/protection/entry";
import { useVererazuFocusSessionSummary } from "@/timer/session/focusDisplay";
import { requestExerciseFocusStart } from "@/timer/session/focusStartRequest";

export default function FocusProtectionRoute() {
  const isRunning = useVererazuFocusSessionSummary() !== null;
  return (
    <FocusProtectionScreen onStartFocus={isRunning ? undefined : () => requestExerciseFocusStart(null)} />
  );
}
