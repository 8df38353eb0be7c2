/*
 * Asks how long a break from an open timer's focus should be, and starts it. A request in the
 * control state makes the sheet visible, and it is withdrawn once the timer is no longer in such a
 * focus phase.
 */
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { useSignal } from "@/core/state/signal";
import { OpenBreakSheet } from "@/home/notices/OpenBreakSheet";
import { useHome } from "@/home/session/useHome";
import { getOpenBreakChoices } from "@/timer/engine/openTimer";
import { useWithdrawal } from "./useWithdrawal";

export function BreakQuestion() {
  const { control, timer, isOpenTimer } = useHome();
  const request = useSignal(control.state, (state) => state.openBreak);
  const settings = useAppPreferences((preferences) => preferences.vererazuSettings);
  const applySettings = useAppPreferences((preferences) => preferences.applyVererazuConfiguration);
  const suggestedMinutes = request?.suggestedMinutes ?? 5;
  // A paused focus still qualifies, as only idle is ruled out.
  const canTakeBreak = isOpenTimer && timer.phase === "focus" && timer.status !== "idle";
  useWithdrawal(request !== null && !canTakeBreak, control.dismissBreak);
  return (
    <OpenBreakSheet
      choices={getOpenBreakChoices(suggestedMinutes)}
      focusedSeconds={request?.focusedSeconds ?? 0}
      onDismiss={control.dismissBreak}
      onStart={(minutes, autoStartFocusRounds) => {
        // Dismissed before the phase changes, so the withdrawal below the timer's change finds no
        // request left to clear.
        control.dismissBreak();
        const hasStarted = timer.startOpenBreak(minutes, autoStartFocusRounds);
        // The switch is saved only when the break has started and the value differs, so a refused
        // start leaves the preferences as they were.
        if (hasStarted && settings.autoStartFocusRounds !== autoStartFocusRounds) {
          applySettings({ ...settings, autoStartFocusRounds });
        }
      }}
      returnsAutomatically={settings.autoStartFocusRounds}
      suggestedMinutes={suggestedMinutes}
      visible={request !== null}
    />
  );
}
