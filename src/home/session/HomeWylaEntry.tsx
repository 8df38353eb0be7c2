/*
 * Hands the chat entry a snapshot of the timer and the current intention. The running session's
 * text goes before what is typed in the field, and the session's id is the scope.
 */
import { SmartWylaEntry } from "@/chat/entry/SmartWylaEntry";
import { useSignal } from "@/core/state/signal";
import { useActiveIntentionSession } from "@/intentions/IntentionsProvider";
import { useHome } from "./useHome";

/** A component of its own, since it follows every second of the timer. */
export function HomeWylaEntry() {
  const { timer, draft, control, quiet, isFocused, isOpenTimer } = useHome();
  const time = useSignal(timer.time);
  const typed = useSignal(draft.state, (state) => state.text);
  const sessionText = useActiveIntentionSession((session) => session?.originalText ?? null);
  const sessionId = useActiveIntentionSession((session) => session?.id ?? null);
  // An open timer counts up in focus, so nothing remains to be told there. Otherwise elapsed is
  // derived: a phase of 1500 seconds with 1200 remaining gives 300.
  const isCountingUp = isOpenTimer && time.phase === "focus";
  return (
    <SmartWylaEntry
      context={{
        intention: sessionText ?? typed,
        phase: time.phase,
        status: time.status,
        elapsed: isCountingUp ? time.elapsedSeconds : time.phaseDurationSeconds - time.remainingSeconds,
        remaining: isCountingUp ? null : time.remainingSeconds,
        round: time.currentRound,
      }}
      focusSurface={quiet.isOn && isFocused}
      onResume={control.returnToTimer}
      scope={sessionId}
    />
  );
}
