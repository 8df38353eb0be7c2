import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import { changeFields, createSignal } from "@/core/state/signal";
import { FOCUS_EXTENSION_SECONDS } from "@/timer/engine/focusExtension";
import { endingRoundSeconds, isCancelledStart } from "@/timer/engine/focusRound";
import { getSuggestedOpenBreakMinutes } from "@/timer/engine/openTimer";
import type { CycleSummaryStore } from "./cycleSummaryStore";
import type { LatestHomeApp } from "./homeApp";

interface SessionControlState {
  isStopAsked: boolean;
  /** Can still be undone; a new id shows the notice anew. */
  skip: { id: number; destination: "break" | "focus" } | null;
  extension: { id: number; minutes: number } | null;
  isExtensionAsked: boolean;
  openBreak: { focusedSeconds: number; suggestedMinutes: number } | null;
}

/** What the user does to a session under way: end it, skip a phase, add time, take a break. */
export function createSessionControl(app: LatestHomeApp, summaries: CycleSummaryStore) {
  const state = createSignal<SessionControlState>({
    isStopAsked: false,
    skip: null,
    extension: null,
    isExtensionAsked: false,
    openBreak: null,
  });
  const isSecondSkip = createDoubleTapCheck();
  let skips = 0;
  let wasMinimized = false;
  const change = (next: Partial<SessionControlState>) => changeFields(state, next);

  function isStartCancelled(): boolean {
    const { timer } = app.get();
    const now = timer.time.get();
    const isOpen = timer.runtimeSettings.timerKind === "open";
    return isCancelledStart(now, endingRoundSeconds(now, isOpen, Date.now(), null, timer.phaseEndsAt));
  }

  function settleExtension() {
    const { extension } = state.get();
    if (extension) app.get().timer.dismissFocusExtensionUndo(extension.id);
    change({ extension: null });
  }

  function reset() {
    change({ isStopAsked: false, extension: null });
    app.get().timer.resetTimer();
  }

  function askToStop() {
    const { timer, companion } = app.get();
    companion.current?.rescue(true);
    settleExtension();
    if (timer.time.get().status === "running") timer.toggleTimer();
    change({ isStopAsked: true });
  }

  return {
    state,

    requestEnd() {
      if (!isStartCancelled()) {
        askToStop();
        return;
      }
      reset();
    },
    /** From the session card of another tab, where an end is always asked about. */
    requestEndFromCard() {
      if (!state.get().isStopAsked && app.get().timer.isCycleInProgress) askToStop();
    },
    end() {
      if (!isStartCancelled()) app.get().companion.current?.abandon();
      reset();
    },
    returnToTimer() {
      change({ isStopAsked: false });
      const { timer } = app.get();
      if (timer.time.get().status === "paused") timer.toggleTimer();
    },
    dismissStop: () => change({ isStopAsked: false }),

    skip() {
      // It would skip the next phase, too, and make the first skip final.
      if (isSecondSkip()) return;
      const { timer } = app.get();
      const { phase } = timer.time.get();
      settleExtension();
      const next = timer.skipPhase();
      if (!next) return;
      wasMinimized = app.get().focusDisplay.isFocusSessionMinimized;
      if (phase === "longBreak") summaries.hide();
      change({ skip: { id: (skips += 1), destination: next === "focus" ? "focus" : "break" } });
    },
    undoSkip() {
      const { timer, focusDisplay } = app.get();
      if (timer.undoPhaseSkip() && wasMinimized) focusDisplay.minimizeFocusSession();
      change({ skip: null });
    },
    dismissSkip: () => app.get().timer.commitPendingPhaseSkip(),
    /** Whatever the user did next has made it final. */
    closeSkip: () => change({ skip: null }),

    askForExtension() {
      summaries.hide();
      change({ isExtensionAsked: true });
    },
    dismissExtensionQuestion() {
      change({ isExtensionAsked: false });
      // It had made room for the question.
      if (summaries.state.get().summary) summaries.show();
    },
    /** Adds to the running round, or takes up the one that has just ended. */
    extend(minutes = FOCUS_EXTENSION_SECONDS / 60) {
      const { timer } = app.get();
      const id =
        timer.time.get().phase === "focus"
          ? timer.addRunningFocusMinutesWithUndo(minutes)
          : timer.extendCompletedFocusWithUndo(minutes);
      if (id !== null) change({ isExtensionAsked: false, extension: { id, minutes } });
    },
    undoExtension() {
      const { extension } = state.get();
      if (extension) app.get().timer.undoFocusExtension(extension.id);
      change({ extension: null });
    },
    settleExtension,
    finishExtension() {
      settleExtension();
      app.get().timer.finishReopenedFocusEarly();
    },

    askForBreak() {
      const { timer } = app.get();
      const focusedSeconds = timer.time.get().elapsedSeconds;
      const suggestedMinutes = getSuggestedOpenBreakMinutes(focusedSeconds, timer.runtimeSettings);
      change({ openBreak: { focusedSeconds, suggestedMinutes } });
    },
    dismissBreak: () => change({ openBreak: null }),
  };
}
