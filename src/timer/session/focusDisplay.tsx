import { type ReactNode, useEffect, useLayoutEffect } from "react";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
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
  isFocusSessionMinimized: boolean;
  isVererazuFocusRunning: boolean;
  hasFocusSessionSummary: boolean;
  hasSessionSummary: boolean;
  isFocusSessionCardDismissed: boolean;
  isFocusSessionCardHidden: boolean;
}

const NO_SESSION: DisplayFlags = {
  isFocusChromeHidden: false,
  isFocusSessionMinimized: false,
  isVererazuFocusRunning: false,
  hasFocusSessionSummary: false,
  hasSessionSummary: false,
  isFocusSessionCardDismissed: false,
  isFocusSessionCardHidden: false,
};

/** These keep their identity for the life of the app. */
const operations = {
  setFocusChromeHidden: (isFocusChromeHidden: boolean) => change({ isFocusChromeHidden }),
  setVererazuFocusRunning: (isVererazuFocusRunning: boolean) => change({ isVererazuFocusRunning }),
  minimizeFocusSession: () => change({ isFocusSessionMinimized: true }),
  restoreFocusSession: () => change({ isFocusSessionMinimized: false }),

  setFocusSessionSummary(summary: VererazuFocusSessionSummary | null) {
    focusSession.set(summary);
    // A dismissed card comes back with the next phase, pause or round.
    if (dismissedCard !== keyOf(summary)) dismissedCard = null;
    change({
      hasFocusSessionSummary: summary !== null,
      isFocusSessionCardDismissed: dismissedCard !== null,
      isFocusSessionMinimized: summary !== null && display.get().isFocusSessionMinimized,
    });
  },
  setSessionSummary(summary: VererazuSessionSummary | null) {
    session.set(summary);
    change({ hasSessionSummary: summary !== null });
  },

  dismissFocusSessionCard() {
    dismissedCard = keyOf(focusSession.get());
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
const focusSession = createSignal<VererazuFocusSessionSummary | null>(null);
const session = createSignal<VererazuSessionSummary | null>(null);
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
  focusSession.set(null);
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

/** These change with every second: choose the value that the component shows. */
export function useVererazuFocusSessionSummary<T>(
  choose: (summary: VererazuFocusSessionSummary | null) => T,
): T;
export function useVererazuFocusSessionSummary(): VererazuFocusSessionSummary | null;
export function useVererazuFocusSessionSummary(
  choose?: (summary: VererazuFocusSessionSummary | null) => unknown,
) {
  return useSignal(focusSession, choose);
}
export function useVererazuSessionSummary<T>(choose: (summary: VererazuSessionSummary | null) => T): T;
export function useVererazuSessionSummary(): VererazuSessionSummary | null;
export function useVererazuSessionSummary(choose?: (summary: VererazuSessionSummary | null) => unknown) {
  return useSignal(session, choose);
}

/** Takes the session card away while `hidden`. */
export function useVererazuSessionCardHidden(hidden: boolean): void {
  useLayoutEffect(() => (hidden ? operations.hideFocusSessionCard() : undefined), [hidden]);
}
