import { createListeners } from "@/core/state/listeners";
import { createSignal, deriveSignal } from "@/core/state/signal";
import type { PlanningOccurrence } from "@/intentions/records/planningOccurrence";
import type { TimerPhase, TimerStatus } from "@/timer/engine/timerState";

/** One occurrence of a planned intention, chosen for focus, and the path it already belongs to. */
export interface PlanningFocusRequest {
  linkedPathId: string | null;
  occurrence: PlanningOccurrence;
}

export function focusRequestFor(occurrence: PlanningOccurrence): PlanningFocusRequest {
  return { occurrence, linkedPathId: occurrence.linkedPathId };
}

type FocusStartIntention =
  | { kind: "text"; text: string }
  | { kind: "planned"; request: PlanningFocusRequest };

/** Asks the timer's screen, from anywhere in the app, to start focusing now. */
export interface FocusStartRequest {
  /** Honour it only at the very start of a cycle. */
  freshCycleOnly: boolean;
  intention: FocusStartIntention | null;
}

const REQUEST_LIFETIME_MS = 10_000;

const pending = createSignal<{ at: number; request: FocusStartRequest } | null>(null);
let draft = "";
const requestListeners = createListeners();
const draftListeners = createListeners();

export const subscribeFocusStartRequest = requestListeners.add;

export function requestFocusStart(at = Date.now()): void {
  post({ freshCycleOnly: false, intention: null }, at);
}

export function requestExerciseFocusStart(intention: FocusStartIntention | null, at = Date.now()): void {
  post({ freshCycleOnly: true, intention: trimIntention(intention) }, at);
}

function trimIntention(intention: FocusStartIntention | null): FocusStartIntention | null {
  if (intention?.kind !== "text") return intention;
  const text = intention.text.trim();
  return text ? { kind: "text", text } : null;
}

function post(request: FocusStartRequest, at: number): void {
  pending.set({ at, request });
  requestListeners.notify();
}

/** Empties the slot; a request that waited too long is dropped. */
export function takeFocusStartRequest(now = Date.now()): FocusStartRequest | null {
  const taken = pending.get();
  pending.set(null);
  const age = taken ? now - taken.at : -1;
  return taken && age >= 0 && age <= REQUEST_LIFETIME_MS ? taken.request : null;
}

export function consumeFocusStartRequest(now = Date.now()): boolean {
  return takeFocusStartRequest(now) !== null;
}

/** Also true for a request that has become too old to be taken. */
export const hasPendingFocusStartRequest = (): boolean => pendingFocusStart.get();
export const pendingFocusStart = deriveSignal(pending, (waiting) => waiting !== null);

/** Never interrupts a running timer or a break. */
export function resolveFocusStartRequest(
  request: FocusStartRequest | null,
  timer: { phase: TimerPhase; status: TimerStatus; currentRound: number; completedRounds: number },
): "ignore" | "prepareAndStart" | "start" {
  if (!request || timer.phase !== "focus" || timer.status !== "idle") return "ignore";
  if (!request.freshCycleOnly) return "start";
  return timer.currentRound === 1 && timer.completedRounds === 0 ? "prepareAndStart" : "ignore";
}

/** What the user has typed as the next intention; exercises show and reuse it. */
export const getFocusStartDraft = () => draft;
export const subscribeFocusStartDraft = draftListeners.add;

export function publishFocusStartDraft(text: string): void {
  const next = text.trim();
  if (next === draft) return;
  draft = next;
  draftListeners.notify();
}
