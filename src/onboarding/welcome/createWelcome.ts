/*
 * Runs the welcome as a state machine without React, with its effects on the outside passed in as
 * services. Hello leads to a demo through `showNew`, or ends at once through `startSession`;
 * leaving a demo goes through `finish`, which may open the reminder ask before the end. Actions
 * pass through `whenFree`, so nothing is accepted while `busy` is set or after an `outcome`. The
 * outcome is set once and is final, and the owner must call `dispose` to drop waiting timers.
 */
import type { Clock } from "@/companion/figure/keyedTimers";
import { WYLA_GLANCE_LEAD_MS } from "@/companion/figure/wylaLeadTimes";
import { focusCommitmentFeedback, selectionFeedback } from "@/core/kit/hapticFeedback";
import { changeFields, createSignal } from "@/core/state/signal";
import type { Halo } from "../figure/OnboardingWyla";
import { type OnboardingGoal, toggleGoal } from "../gate/onboardingRecords";
import { trackOnboardingGoals, trackOnboardingStep } from "../onboardingAnalytics";
import { reminderTimeChoices, suggestedReminderTime } from "../reminder/reminderTimes";
import type { ReminderKind, SetDailyReminder } from "../reminder/useDailyReminder";
import { chooseWelcomeDemo, type WelcomeDemo, type WelcomeFacts } from "./welcomePlan";

export type WelcomeOutcome = "none" | "startSession" | WelcomeDemo;

export interface WelcomeState {
  /** Null on the step that says hello. */
  demo: WelcomeDemo | null;
  /**
   * Kept when going back from a demo, so they can be changed and saved again.
   */
  goals: readonly OnboardingGoal[];
  /** The demos that were played through. */
  tried: readonly WelcomeDemo[];
  /** Those of them that the companion has seen, and may speak of. */
  seen: readonly WelcomeDemo[];
  /**
   * `lit` counts the demos played so far, and `tone` belongs to the latest.
   */
  halo: Halo | null;
  /**
   * Carries the outcome that was chosen before the question, so either answer can end with it.
   * `timeMinutes` counts from midnight: 18:00 is 1080.
   */
  ask: { kind: ReminderKind; times: readonly number[]; timeMinutes: number; outcome: WelcomeOutcome } | null;
  busy: boolean;
  outcome: WelcomeOutcome | null;
}

export interface WelcomeServices {
  clock: Clock;
  saveGoals(goals: readonly OnboardingGoal[]): void;
  stopVoice(): void;
  /**
   * Its result is not used, and a failure does not hold up the ending.
   */
  showCardsTab(): Promise<unknown>;
  mayAskForReminder(): Promise<boolean>;
  setReminder: SetDailyReminder;
}

/** The one greeting of someone who has used the app before: hello, a demo, a reminder. It ends in an `outcome`. */
export function createWelcome(services: WelcomeServices) {
  const state = createSignal<WelcomeState>({
    demo: null,
    goals: [],
    tried: [],
    seen: [],
    halo: null,
    ask: null,
    busy: false,
    outcome: null,
  });
  const timers: (() => void)[] = [];
  const change = (fields: Partial<WelcomeState>) => changeFields(state, fields);

  // Gives the action a snapshot of the state, followed by the caller's arguments. The snapshot
  // does not follow later changes, so code that runs after a delay has to read `state` again.
  function whenFree<Given extends unknown[]>(action: (now: WelcomeState, ...given: Given) => unknown) {
    return (...given: Given) => {
      const now = state.get();
      if (!now.busy && !now.outcome) void action(now, ...given);
    };
  }

  function close(outcome: WelcomeOutcome) {
    services.stopVoice();
    change({ outcome });
  }

  // Called on both ways forward from hello. Going back from hello ends without saving any goals.
  function keepGoals({ goals }: WelcomeState) {
    services.saveGoals(goals);
    trackOnboardingGoals(goals);
  }

  // `busy` is set before the first wait, so a second tap is dropped. It stays set if the welcome
  // closes here, and is cleared in the same change that opens the ask.
  async function finish({ goals, ask }: WelcomeState, outcome: WelcomeOutcome) {
    if (ask) return;
    change({ busy: true });
    if (outcome === "cards") await services.showCardsTab().catch(() => undefined);
    if (!(await services.mayAskForReminder())) return close(outcome);
    services.stopVoice();
    // Trying the cards settles it, whatever the goals. With the outcome "none", ["cards"] gives a
    // cards reminder, but ["focus", "cards"] gives one for focus.
    const isStudent = outcome === "cards" || (goals.includes("cards") && !goals.includes("focus"));
    const timeMinutes = suggestedReminderTime(new Date(services.clock.now()));
    const times = reminderTimeChoices(timeMinutes);
    change({ busy: false, ask: { kind: isStudent ? "cards" : "focus", times, timeMinutes, outcome } });
  }

  function remindLater({ ask }: WelcomeState) {
    if (!ask) return;
    selectionFeedback();
    trackOnboardingStep("reminder_later");
    close(ask.outcome);
  }

  return {
    state,
    dispose: () => timers.forEach((cancel) => cancel()),
    toggleGoal: whenFree(({ goals }, goal: OnboardingGoal) => {
      selectionFeedback();
      change({ goals: toggleGoal(goals, goal) });
    }),
    showNew: whenFree((now, facts: WelcomeFacts) => {
      keepGoals(now);
      services.stopVoice();
      change({ demo: chooseWelcomeDemo(facts, now.goals) });
    }),
    startSession: whenFree((now) => {
      keepGoals(now);
      close("startSession");
    }),
    /** The card was turned, or the shield locked: he looks at the pot, and speaks of it then. */
    playDemo: whenFree(({ demo, tried, halo }) => {
      // A repeat is ignored, so each demo raises `lit` once and starts one glance.
      if (!demo || tried.includes(demo)) return;
      if (demo === "protection") focusCommitmentFeedback();
      change({
        tried: [...tried, demo],
        halo: { lit: (halo?.lit ?? 0) + 1, tone: demo === "cards" ? "keep" : "protect" },
      });
      // The timer reads `seen` afresh, as the other demo may have been added during the wait.
      timers.push(
        services.clock.after(WYLA_GLANCE_LEAD_MS, () => change({ seen: [...state.get().seen, demo] })),
      );
    }),
    tryNow: whenFree((now) => now.demo && finish(now, now.demo)),
    toSession: whenFree((now) => finish(now, "none")),
    pickTime: whenFree(({ ask }, timeMinutes: number) => {
      selectionFeedback();
      change({ ask: ask && { ...ask, timeMinutes } });
    }),
    allowReminder: whenFree(async ({ ask }) => {
      if (!ask) return;
      change({ busy: true });
      focusCommitmentFeedback();
      trackOnboardingStep(
        (await services.setReminder(ask.kind, ask.timeMinutes)) ? "reminder_on" : "reminder_denied",
      );
      // A refused reminder ends the welcome just as a granted one does.
      close(ask.outcome);
    }),
    back: whenFree((now) => {
      // Back on the ask counts as "later" and ends the welcome; it does not return to the demo.
      if (now.ask) return remindLater(now);
      if (!now.demo) return close("none");
      services.stopVoice();
      change({ demo: null });
    }),
    remindLater: whenFree(remindLater),
  };
}

export type Welcome = ReturnType<typeof createWelcome>;
