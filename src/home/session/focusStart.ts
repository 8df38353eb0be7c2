import { Keyboard } from "react-native";
import { createLatest } from "@/core/async/latest";
import { pause } from "@/core/async/pause";
import { createDoubleTapCheck } from "@/core/kit/doubleTap";
import {
  cancelPendingHapticFeedback,
  focusCommitmentFeedback,
  selectionFeedback,
} from "@/core/kit/hapticFeedback";
import type { TimerAlertMode } from "@/core/preferences/experiencePreferences";
import { changeFields, createSignal } from "@/core/state/signal";
import { notifications } from "@/platform/notifications";
import { getTimerAlertFallbackMode, type TimerAlertRepairReason } from "@/timer/alerts/alertRepair";
import type { CycleSummaryStore } from "./cycleSummaryStore";
import type { LatestHomeApp } from "./homeApp";

/** A question leaves the screen before the start draws all of home anew. */
const ANSWER_FRAME_MS = 20;

/** What the user is asked about the timer's alerts, on the way to a start or from the status line. */
export type AlertQuestion =
  | { kind: "setup"; startsTimer: boolean }
  | {
      kind: "repair";
      startsTimer: boolean;
      mode: TimerAlertMode;
      reason: TimerAlertRepairReason;
      /** It was tried, and only the browser's own settings can help. */
      isBlocked?: boolean;
    };

interface FocusStartState {
  question: AlertQuestion | null;
  /** Permissions are being asked for or alerts changed: nothing else may start. */
  isBusy: boolean;
  /** The question was answered, and its round starts in a moment. */
  isStartDue: boolean;
  hasFailed: boolean;
  /** The round started with weaker alerts than the user had wanted; `mode` is what an undo brings back. */
  fallback: { mode: TimerAlertMode | null; reason: TimerAlertRepairReason } | null;
}

/** Starts a round at the press of the button, after the questions that have to come first. */
export function createFocusStart(app: LatestHomeApp, summaries: CycleSummaryStore) {
  const state = createSignal<FocusStartState>({
    question: null,
    isBusy: false,
    isStartDue: false,
    hasFailed: false,
    fallback: null,
  });
  const isSecondPress = createDoubleTapCheck();
  const answeredReasons = new Set<TimerAlertRepairReason>();
  const beginPress = createLatest();
  let isDisposed = false;

  function change(next: Partial<FocusStartState>) {
    if (!isDisposed) changeFields(state, next);
  }

  function waitsForFocus(): boolean {
    const { phase, status } = app.get().timer.time.get();
    return phase === "focus" && status === "idle";
  }

  /** The companion may speak first. A newer press, or a round that runs by then, voids this one. */
  function begin() {
    const isLatest = beginPress();
    const step = () => {
      if (isDisposed || !isLatest() || !waitsForFocus()) return;
      beginPress();
      const { timer } = app.get();
      if (!timer.startNextFocusRound()) timer.toggleTimer();
    };
    const companion = app.get().companion.current;
    if (companion) companion.requestStart(step);
    else step();
  }

  async function beginAfterAnswer() {
    await pause(ANSWER_FRAME_MS);
    begin();
    change({ isStartDue: false });
  }

  /** Alerts were wanted and refused, by the user or the system: the round starts, and that is told. */
  async function beginWithAlerts() {
    await beginAfterAnswer();
    const { granted } = await notifications.permission();
    if (!granted) change({ fallback: { mode: null, reason: "notifications" } });
  }

  /** Answers whether the step was done; a failure is told only on the way to a start. */
  async function whileBusy(
    step: () => Promise<unknown>,
    startsTimer: boolean,
    afterwards: Partial<FocusStartState> = {},
  ): Promise<boolean> {
    change({ isBusy: true });
    try {
      await step();
      // At once, since the question is drawn with each change.
      change({ isBusy: false, ...afterwards });
      return !isDisposed;
    } catch {
      change({ isBusy: false, question: null, hasFailed: startsTimer });
      return false;
    }
  }

  async function start() {
    const { preferences, alertRepair } = app.get();
    const { timerAlertMode: mode, timerAlertsConfigured } = preferences;
    const { reason } = alertRepair;
    change({ hasFailed: false });
    Keyboard.dismiss();
    if (!timerAlertsConfigured) {
      if (notifications.supported) change({ question: { kind: "setup", startsTimer: true } });
      // Where there are no alerts there is nothing to choose.
      else if (await whileBusy(() => preferences.configureTimerAlerts("off"), true)) begin();
      return;
    }
    if (reason && mode !== "off" && !answeredReasons.has(reason)) {
      change({ question: { kind: "repair", startsTimer: true, mode, reason } });
      return;
    }
    if (state.get().isBusy) return;
    focusCommitmentFeedback();
    // Busy until the round runs: home is drawn anew once, not for each of the two.
    await whileBusy(async () => {
      await preferences.prepareTimerNotificationsForStart();
      begin();
    }, true);
  }

  /** Starts, pauses or goes on. It is over once the timer has moved, a question stands, or nothing will happen. */
  async function toggle() {
    const { timer, companion, completion } = app.get();
    // An answer about the last cycle is still on its way into the records.
    if (completion.isBusy() || summaries.state.get().isSaving) return;
    if (waitsForFocus()) {
      if (!summaries.isAwaited()) await start();
      return;
    }
    if (timer.time.get().status === "running") companion.current?.rescue();
    timer.toggleTimer();
  }

  return {
    state,
    /** The round button. */
    press() {
      if (!isSecondPress()) void toggle();
    },
    toggle,
    begin,

    async answerSetup(mode: TimerAlertMode) {
      const { question, isBusy } = state.get();
      if (isBusy) return;
      const startsTimer = question?.startsTimer ?? true;
      (startsTimer ? focusCommitmentFeedback : selectionFeedback)();
      const { configureTimerAlerts } = app.get().preferences;
      const isDone = await whileBusy(() => configureTimerAlerts(mode), startsTimer, {
        question: null,
        isStartDue: startsTimer,
      });
      if (!isDone || !startsTimer) return;
      await (mode === "off" ? beginAfterAnswer() : beginWithAlerts());
    },

    async answerRepair(choice: "fix" | "fallback") {
      const { question, isBusy } = state.get();
      if (question?.kind !== "repair" || isBusy) return;
      const { startsTimer, mode, reason } = question;
      if (choice === "fallback" && !startsTimer) {
        change({ question: null });
        return;
      }
      answeredReasons.add(reason);
      (startsTimer ? focusCommitmentFeedback : selectionFeedback)();
      const { alertRepair, preferences } = app.get();
      let answer = "settled";
      const isDone = await whileBusy(async () => {
        if (choice === "fix") answer = await alertRepair.repair(reason, mode);
        else await preferences.configureTimerAlerts(getTimerAlertFallbackMode(reason));
      }, startsTimer);
      if (!isDone) return;
      const isBlocked = answer === "blocked" && !startsTimer;
      const isStartDue = startsTimer && answer !== "left-app";
      change({ question: isBlocked ? { ...question, isBlocked } : null, isStartDue });
      if (!isStartDue) return;
      if (choice === "fix") return beginWithAlerts();
      await beginAfterAnswer();
      change({ fallback: { mode, reason } });
    },

    openAlertStatus() {
      const { preferences, alertRepair } = app.get();
      const { timerAlertMode: mode } = preferences;
      const { reason } = alertRepair;
      selectionFeedback();
      change({
        question:
          reason && mode !== "off"
            ? { kind: "repair", startsTimer: false, mode, reason }
            : { kind: "setup", startsTimer: false },
      });
    },

    undoFallback() {
      const { fallback } = state.get();
      change({ fallback: null });
      const mode = fallback?.mode;
      if (mode) void whileBusy(() => app.get().preferences.configureTimerAlerts(mode), false);
    },
    dismissQuestion: () => change({ question: null }),
    dismissFailure: () => change({ hasFailed: false }),
    dismissFallback: () => change({ fallback: null }),
    dispose() {
      isDisposed = true;
      cancelPendingHapticFeedback();
    },
  };
}
