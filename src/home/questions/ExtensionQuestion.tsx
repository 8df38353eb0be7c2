/*
 * Asks whether to extend a focus round, running or completed, and hands the choice to the control.
 */
import { useSignal } from "@/core/state/signal";
import { FocusExtensionDialog } from "@/home/notices/FocusExtensionDialog";
import { canExtendFocus } from "@/home/session/canExtendFocus";
import { useHome } from "@/home/session/useHome";
import { COMPLETED_FOCUS_EXTENSION_MINUTES } from "@/timer/engine/focusExtension";
import { useWithdrawal } from "./useWithdrawal";

export function ExtensionQuestion() {
  const { control, timer } = useHome();
  const isAsked = useSignal(control.state, (state) => state.isExtensionAsked);
  // Once the timer can no longer be extended, the question is taken back rather than left open for
  // a late answer. Without isAsked the dismissal would also run when nothing was asked.
  useWithdrawal(isAsked && !canExtendFocus(timer), control.dismissExtensionQuestion);
  return (
    <FocusExtensionDialog
      minutes={COMPLETED_FOCUS_EXTENSION_MINUTES}
      mode={timer.phase === "focus" ? "running" : "completed"}
      onDismiss={control.dismissExtensionQuestion}
      onSelect={control.extend}
      visible={isAsked}
    />
  );
}
