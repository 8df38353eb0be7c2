import { breathCueFeedback, lightImpactFeedback, successFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import { QUICK_READINESS_DURATION_MS, quickInhaleCount, type QuickMood } from "./quickMoodPlans";

export const QUICK_TICK_MS = 250;

interface QuickMinuteState {
  mood: QuickMood | null;
  /** The mood is chosen, and its start waits. */
  pendingStart: boolean;
  elapsedMs: number;
  running: boolean;
  /** Whether to pause the focus round. */
  isAsking: boolean;
}

export interface QuickSurroundings {
  /** The mood whose files and sounds are ready. */
  readyMood: QuickMood | null;
  /** The room and the app are in front. */
  isSeen: boolean;
  isRoundRunning: boolean;
}

interface Neighbours {
  pausePlayback(): void;
  toggleFocusSession(): void;
}

const AT_PICKER: QuickMinuteState = {
  mood: null,
  pendingStart: false,
  elapsedMs: 0,
  running: false,
  isAsking: false,
};

/** From the choice of a mood to the end of its minute, by the wall clock. */
export function createQuickMinute({ pausePlayback, toggleFocusSession }: Neighbours) {
  const state = createSignal(AT_PICKER);
  let around: QuickSurroundings = { readyMood: null, isSeen: false, isRoundRunning: false };
  let run: { startedAt: number; bankedMs: number; ticks: ReturnType<typeof setInterval> } | null = null;
  let waitsForRound = false;
  let markedInhales = 0;

  const isComplete = () => state.get().elapsedMs >= QUICK_READINESS_DURATION_MS;
  const isStartable = () =>
    around.readyMood !== null && around.readyMood === state.get().mood && !isComplete();

  function readClock(): number {
    if (!run) return state.get().elapsedMs;
    return Math.min(QUICK_READINESS_DURATION_MS, run.bankedMs + Math.max(0, Date.now() - run.startedAt));
  }

  function pause() {
    const elapsedMs = readClock();
    waitsForRound = false;
    clearInterval(run?.ticks);
    run = null;
    changeFields(state, { elapsedMs, running: false });
  }

  function tick() {
    const elapsedMs = readClock();
    if (elapsedMs === QUICK_READINESS_DURATION_MS) {
      pause();
      return successFeedback();
    }
    changeFields(state, { elapsedMs });
    const { mood } = state.get();
    const inhales = mood ? quickInhaleCount(mood, elapsedMs) : 0;
    if (inhales <= markedInhales) return;
    markedInhales = inhales;
    breathCueFeedback();
  }

  function start() {
    if (run || !isStartable()) return;
    if (around.isRoundRunning) return changeFields(state, { isAsking: true });
    pausePlayback();
    run = { startedAt: Date.now(), bankedMs: state.get().elapsedMs, ticks: setInterval(tick, QUICK_TICK_MS) };
    changeFields(state, { running: true });
  }

  /** A download may end while nobody looks, and the minute would run out unseen. */
  function startWhatWaits() {
    const isDue = state.get().pendingStart || (waitsForRound && !around.isRoundRunning);
    if (!isDue || !around.isSeen || !isStartable()) return;
    waitsForRound = false;
    start();
    changeFields(state, { pendingStart: false });
  }

  return {
    state,
    start,
    pause,
    follow(next: QuickSurroundings): void {
      around = next;
      startWhatWaits();
    },
    choose(mood: QuickMood): void {
      if (run) return;
      changeFields(state, { mood, pendingStart: true });
      startWhatWaits();
    },
    confirmRoundPause(): void {
      if (!state.get().isAsking) return;
      lightImpactFeedback();
      changeFields(state, { isAsking: false });
      waitsForRound = true;
      // The round may have ended under the question; a toggle would then pause its break or start the next.
      if (around.isRoundRunning) toggleFocusSession();
      else startWhatWaits();
    },
    keepRound: () => changeFields(state, { isAsking: false }),
    /** The session's card leads home without closing the room, and the next visit must find the picker. */
    leave(): void {
      pause();
      if (!isComplete()) return;
      markedInhales = 0;
      state.set(AT_PICKER);
    },
  };
}
