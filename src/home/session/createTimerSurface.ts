import type { TimerCommandSurface } from "@/chat/entry/timerCommandSurface";
import type { Home } from "./useHome";

type Stores = Pick<Home, "app" | "draft" | "records" | "starting" | "control" | "summaries">;

/** The companion's way to the timer: the same roads as the user's own buttons. */
export function createTimerSurface({
  app,
  draft,
  records,
  starting,
  control,
  summaries,
}: Stores): TimerCommandSurface {
  const timer = () => app.get().timer;
  return {
    read() {
      const view = timer().view.get();
      const { timerKind, shortBreakMinutes, longBreakMinutes, roundsBeforeLongBreak } = view.runtimeSettings;
      const focusMinutes = view.selectedFocusMinutes;
      return {
        ready: view.isReady && !view.hasRestoreError,
        status: view.status,
        phase: view.phase,
        round: view.currentRound,
        intention: app.get().intentions.getActiveSession()?.originalText ?? draft.state.get().text,
        minutes: focusMinutes,
        endsAt: view.phaseEndsAt,
        recipe:
          timerKind === "open"
            ? null
            : { focusMinutes, shortBreakMinutes, longBreakMinutes, rounds: roundsBeforeLongBreak },
      };
    },
    subscribe: (listener) => timer().view.subscribe(listener),
    isCycleInProgress: () => timer().view.get().isCycleInProgress,
    configure(recipe, isDefault) {
      // A copy of the default would hide what the user changes in the settings next.
      draft.change({ focusPlan: isDefault ? null : recipe, isPlanKept: !isDefault });
      // The dial may have been turned, and settings that are the same as before would not turn it back.
      timer().selectFocusMinutes(recipe.focusMinutes);
    },
    intentionChange(text) {
      draft.write(text);
      records.commitIntention();
    },
    toggle: starting.toggle,
    isAsking: {
      get() {
        const { question, isStartDue } = starting.state.get();
        return question !== null || isStartDue;
      },
      subscribe: starting.state.subscribe,
    },
    isSummaryAwaited: summaries.isAwaited,
    end: control.end,
    extend: (seconds) => timer().extendRunningFocusBySeconds(seconds),
  };
}
