/*
 * Checks the rules that decide when focusing may start, which actions a session offers and when
 * the user is asked how an intention went. The start request and the typed draft live in module
 * variables, so what one step posts is still there for the next, and the order of calls inside a
 * test matters. The decisions themselves are pure functions and are checked as tables of inputs
 * and answers. Times are passed in as numbers, so no clock has to be faked.
 */
import { shouldShowIntentionClosureCard } from "./focusEnding";
import {
  hasPendingFocusStartRequest,
  publishFocusStartDraft,
  requestExerciseFocusStart,
  requestFocusStart,
  resolveFocusStartRequest,
  subscribeFocusStartDraft,
  subscribeFocusStartRequest,
  takeFocusStartRequest,
} from "./focusStartRequest";
import { getSessionActions } from "./sessionActions";

describe("a request to start focusing", () => {
  test("waits ten seconds, is taken once, and the newest replaces the others", () => {
    const heard = jest.fn();
    // Subscribed first on purpose: its error must keep neither the request from being posted nor
    // the next listener from hearing it.
    subscribeFocusStartRequest(() => {
      throw new Error("A broken listener");
    });
    subscribeFocusStartRequest(heard);
    requestFocusStart(1000);
    requestExerciseFocusStart({ kind: "text", text: "  اقرأ " }, 1000);
    expect(heard).toHaveBeenCalledTimes(2);
    // Posted at 1000 and taken at 11,000, the request is exactly 10,000 ms old, which still
    // counts.
    expect(takeFocusStartRequest(11_000)).toEqual({
      freshCycleOnly: true,
      intention: { kind: "text", text: "اقرأ" },
    });
    expect(takeFocusStartRequest(11_000)).toBeNull();
    // Blank text becomes a null intention, yet the request itself is posted.
    requestExerciseFocusStart({ kind: "text", text: " " }, 1000);
    expect(hasPendingFocusStartRequest()).toBe(true);
    // One millisecond too old gives null, but taking has emptied the slot all the same.
    expect(takeFocusStartRequest(11_001)).toBeNull();
    expect(hasPendingFocusStartRequest()).toBe(false);
  });

  // A fresh cycle needs both round 1 and no completed rounds, so round 1 after 1 is ignored.
  // Without that condition an idle focus phase is enough, whatever the round.
  test.each([
    [true, "idle", 1, 0, "prepareAndStart"],
    [true, "idle", 2, 1, "ignore"],
    [true, "idle", 1, 1, "ignore"],
    [false, "idle", 2, 1, "start"],
    [false, "running", 1, 0, "ignore"],
  ] as const)(
    "for a fresh cycle only: %s, at a timer that is %s in round %i after %i: %s",
    (freshCycleOnly, status, currentRound, completedRounds, answer) => {
      const timer = { phase: "focus" as const, status, currentRound, completedRounds };
      expect(resolveFocusStartRequest({ freshCycleOnly, intention: null }, timer)).toBe(answer);
    },
  );
});

// The draft starts empty, so the first call is a change; the second trims to the same word and
// stays silent.
test("the typed intention is told only when its words change", () => {
  const heard = jest.fn();
  subscribeFocusStartDraft(heard);
  publishFocusStartDraft(" اقرأ ");
  publishFocusStartDraft("اقرأ");
  expect(heard).toHaveBeenCalledTimes(1);
});

const idle = {
  hasMinimizedSession: false,
  isAwaitingNextRound: false,
  isOpenTimer: false,
  isReady: true,
  isReopenedFocusRound: false,
  phase: "focus" as const,
  status: "idle" as const,
};
// Each row changes a few fields of `idle`. The order of the actions is part of the expectation,
// since the arrays are compared element by element.
test.each([
  [{}, []],
  [{ isAwaitingNextRound: true }, ["finishForNow"]],
  [{ status: "running" as const }, ["endAndSave"]],
  [{ status: "paused" as const }, ["skipFocus", "endAndSave"]],
  [
    { status: "paused" as const, isReopenedFocusRound: true, hasMinimizedSession: true },
    ["endAndSave", "restoreFocusView"],
  ],
  [{ status: "running" as const, phase: "longBreak" as const }, ["skipBreak", "endAndSave"]],
  [{ status: "running" as const, isOpenTimer: true }, ["takeBreak", "endAndSave"]],
  [
    { status: "running" as const, isOpenTimer: true, phase: "shortBreak" as const },
    ["skipBreak", "endAndSave"],
  ],
])("a session with %j offers %j", (changes, actions) => {
  expect(getSessionActions({ ...idle, ...changes })).toEqual(actions);
});

test.each([
  ["focus", "idle", true],
  ["focus", "running", false],
  ["longBreak", "paused", true],
  ["longBreak", "idle", false],
  ["shortBreak", "running", false],
] as const)("how the intention went is asked in %s, %s: %s", (phase, status, shown) => {
  // With a review waiting and neither overlay open, phase and status alone decide the answer.
  const at = { hasReview: true, isCycleCelebrationVisible: false, isFocusExtensionDialogVisible: false };
  expect(shouldShowIntentionClosureCard({ ...at, phase, status })).toBe(shown);
});
