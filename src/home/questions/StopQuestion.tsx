/*
 * Asks whether to end the session and shows what has been reached so far. The control state
 * decides visibility and takes the answers, the records give the saved time, and the companion in
 * the dialog tells the pot scene when it is active.
 */
import { FocusCompanionDialogBridge } from "@/companion/focus/FocusCompanionDialogBridge";
import { useSignal } from "@/core/state/signal";
import { homeLakeParts } from "@/home/lake/homeLakeParts";
import { cycleSeconds } from "@/home/session/focusCycle";
import { useHome } from "@/home/session/useHome";
import { StopSessionDialog } from "@/home/timer/StopSessionDialog";

export function StopQuestion() {
  const { control, records, timer, isAwaitingRound, isOpenTimer, potScene } = useHome();
  const isAsked = useSignal(control.state, (state) => state.isStopAsked);
  // Gives 0 while nothing is asked, so the cycle's parts are summed only for an open question.
  const savedSeconds = useSignal(records.cycle.parts, (parts) => (isAsked ? cycleSeconds(parts) : 0));
  const company = useSignal(homeLakeParts, (parts) => parts.company);
  // An open timer has no fixed number of rounds, so its total is one past the current: round 3
  // gives 4. Saved time is rounded down to whole minutes, so 119 seconds show as 1.
  return (
    <StopSessionDialog
      companion={
        <FocusCompanionDialogBridge
          caption={company}
          onActiveChange={potScene.isStopDialogOpen.set}
          visible={isAsked}
        />
      }
      onContinue={control.returnToTimer}
      onDismiss={control.dismissStop}
      onWithdraw={control.end}
      phase={timer.phase === "focus" ? "focus" : "break"}
      progress={{
        completedRounds: timer.completedRounds,
        currentRound: timer.currentRound,
        totalRounds: isOpenTimer ? timer.currentRound + 1 : timer.runtimeSettings.roundsBeforeLongBreak,
        isOpenTimer,
        isRoundWaiting: isAwaitingRound,
        savedFocusMinutes: Math.floor(savedSeconds / 60),
      }}
      visible={isAsked}
    />
  );
}
