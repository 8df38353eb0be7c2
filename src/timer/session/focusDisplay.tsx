import { type ReactNode, useEffect, useLayoutEffect } from "react";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import type { TimerPhase } from "@/timer/engine/timerState";

/** The timer as other screens show it; the home screen writes it every second. */
export interface VererazuSessionSummary {
  phase: TimerPhase;
  /** "awaitingNextRound": the break has ended and the next round waits for the user. */
  status: "idle" | "running" | "paused" | "awaitingNextRound";
  currentRound: number;
  remainingSeconds: number;
  isOpenTimer: boolean;
}

export interface VererazuFocusSessionSummary extends VererazuSessionSummary {
  totalRounds: number;
  /** The share of the phase that is done. */
  progress: number;
  intention: string;
}

interface DisplayFlags {
  /** The focus view hides the tab bar. */
  isFocusChromeHidden: boolean;
  /** Home shows a companion's scene, which is dark by day, too. */
  isSceneDark: boolean;
  isFocusSessionMinimized: boolean;
  isVererazuFocusRunning: boolean;
  /** A session is under way. */
  hasSessionSummary: boolean;
  /** The same under its older name. */
  hasFocusSessionSummary: boolean;
  isFocusSessionCardDismissed: boolean;
  isFocusSessionCardHidden: boolean;
}

const NO_SESSION: DisplayFlags = {
  isFocusChromeHidden: false,
  isSceneDark: false,
  isFocusSessionMinimized: false,
  isVererazuFocusRunning: false,
  hasSessionSummary: false,
  hasFocusSessionSummary: false,
  isFocusSessionCardDismissed: false,
  isFocusSessionCardHidden: false,
};

/** These keep their identity for the life of the app. */
const operations = {
  setFocusChromeHidden: (isFocusChromeHidden: boolean) => change({ isFocusChromeHidden }),
  setSceneDark: (isSceneDark: boolean) => change({ isSceneDark }),
  setVererazuFocusRunning: (isVererazuFocusRunning: boolean) => change({ isVererazuFocusRunning }),
  minimizeFocusSession: () => change({ isFocusSessionMinimized: true }),
  restoreFocusSession: () => change({ isFocusSessionMinimized: false }),

  setFocusSessionSummary(summary: VererazuFocusSessionSummary | null) {
    session.set(summary);
    // A dismissed card comes back with the next phase, pause or round.
    if (dismissedCard !== keyOf(summary)) dismissedCard = null;
    change({
      hasSessionSummary: summary !== null,
      hasFocusSessionSummary: summary !== null,
      isFocusSessionCardDismissed: dismissedCard !== null,
      isFocusSessionMinimized: summary !== null && display.get().isFocusSessionMinimized,
    });
  },
  setSessionSummary: (summary: VererazuFocusSessionSummary | null) =>
    operations.setFocusSessionSummary(summary),

  dismissFocusSessionCard() {
    dismissedCard = keyOf(session.get());
    change({ isFocusSessionCardDismissed: dismissedCard !== null });
  },
  /** The card stays hidden until every one who hid it has called the returned function. */
  hideFocusSessionCard() {
    const token = Symbol("hidden card");
    cardHiders.add(token);
    change({ isFocusSessionCardHidden: true });
    return () => {
      cardHiders.delete(token);
      change({ isFocusSessionCardHidden: cardHiders.size > 0 });
    };
  },

  setFocusSessionEndHandler: (handler: (() => void) | null) => void (endHandler = handler),
  requestFocusSessionEnd: () => endHandler?.(),
  setFocusSessionToggleHandler: (handler: (() => void) | null) => void (toggleHandler = handler),
  toggleFocusSession: () => toggleHandler?.(),
};

export type VererazuFocusDisplay = DisplayFlags & typeof operations;

const display = createSignal<VererazuFocusDisplay>({ ...NO_SESSION, ...operations });
const session = createSignal<VererazuFocusSessionSummary | null>(null);
const cardHiders = new Set<symbol>();
let dismissedCard: string | null = null;
let endHandler: (() => void) | null = null;
let toggleHandler: (() => void) | null = null;

function keyOf(summary: VererazuFocusSessionSummary | null): string | null {
  return summary && `${summary.phase}:${summary.status}:${summary.currentRound}`;
}

/** Screens hear only of a flag that changed, not of every second. */
function change(flags: Partial<DisplayFlags>): void {
  changeFields(display, flags);
}

function forgetSession(): void {
  session.set(null);
  cardHiders.clear();
  dismissedCard = null;
  endHandler = null;
  toggleHandler = null;
  change(NO_SESSION);
}

/** The session is shown for as long as the tabs, and with them the timer, are there. */
export function VererazuFocusDisplayProvider({ children }: { children: ReactNode }) {
  useEffect(() => forgetSession, []);
  return children;
}

export const useVererazuFocusDisplay = () => useSignal(display);

/** The summary changes with every second: choose the value that the component shows. */
export const useVererazuFocusSessionSummary = createSignalHook(() => session);
export const useVererazuSessionSummary = useVererazuFocusSessionSummary;

/** Takes the session card away while `hidden`. */
export function useVererazuSessionCardHidden(hidden: boolean): void {
  useLayoutEffect(() => (hidden ? operations.hideFocusSessionCard() : undefined), [hidden]);
}
