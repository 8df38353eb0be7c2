import type { Href } from "expo-router";
import type { Horizon } from "@/cards/packs/examUnits";
import { changeFields, createSignal } from "@/core/state/signal";
import { type LocalDayKey, toLocalDayKey } from "@/core/time/days";
import {
  createOnboardingRecords,
  currentHorizon,
  EMPTY_ONBOARDING_PROGRESS,
  type OnboardingGoal,
  type OnboardingProgress,
  type OnboardingRecord,
  type SavedHorizon,
  unlessEmpty,
  type WelcomeVersion,
} from "./onboardingRecords";

export interface InstallActivity {
  totalSessions: number;
  totalFocusSeconds: number;
  hasPlans: boolean;
  hasCards: boolean;
  hasHabits: boolean;
}

/** Where the flow has sent the user, for the tabs to carry out once they are there. */
export type HandOff = { to: "account" } | { to: "cards"; target: Href | null };

export interface GateState {
  /** "unclassified" waits for the stores that tell a new user from an existing one. */
  phase: "loading" | "unclassified" | "ready";
  showsFlow: boolean;
  /** The flow was shown during this start. */
  hasShownFlow: boolean;
  isWelcomePending: boolean;
  /** The app was installed by someone who had never used it. */
  isNewUserInstall: boolean;
  goals: readonly OnboardingGoal[];
  exams: readonly string[];
  units: readonly string[];
  horizon: SavedHorizon | null;
  welcomeVersion: WelcomeVersion | null;
  /** What a newcomer has planted, until they take it up or change it. */
  savedIntention: string | null;
  /** The day of the last activity before this start. */
  previousVisitDay: LocalDayKey | null;
}

type Ids = readonly string[];
type Goals = readonly OnboardingGoal[];

const NONE: readonly never[] = [];

export const OPEN_GATE: GateState = {
  phase: "ready",
  showsFlow: false,
  hasShownFlow: false,
  isWelcomePending: false,
  isNewUserInstall: false,
  goals: NONE,
  exams: NONE,
  units: NONE,
  horizon: null,
  welcomeVersion: null,
  savedIntention: null,
  previousVisitDay: null,
};

export function classifyInstall(activity: InstallActivity): OnboardingRecord["audience"] {
  const { totalSessions, totalFocusSeconds, hasPlans, hasCards, hasHabits } = activity;
  return totalSessions > 0 || totalFocusSeconds > 0 || hasPlans || hasCards || hasHabits ? "existing" : "new";
}

/** Decides at each start between the flow and the app, and keeps what the flows learn. No failure of it bars the app. */
export function createOnboardingGate(stored = createOnboardingRecords(), now = () => Date.now()) {
  const state = createSignal<GateState>({ ...OPEN_GATE, phase: "loading" });
  let record: OnboardingRecord | null = null;
  let progress = EMPTY_ONBOARDING_PROGRESS;
  let handOff: HandOff | null = null;
  let isFirstRoundDue = false;

  function publish(change: Partial<GateState> = {}) {
    changeFields(state, {
      isNewUserInstall: record?.audience === "new",
      isWelcomePending:
        record?.audience === "existing" && record.status === "pending" && !progress.welcomeV2Seen,
      goals: progress.goals ?? NONE,
      exams: progress.exams ?? NONE,
      units: progress.units ?? NONE,
      horizon: currentHorizon(progress.horizon, now()),
      welcomeVersion: progress.welcomeVersion ?? null,
      savedIntention: progress.intentionDraft ?? null,
      ...change,
    });
  }

  /** The store gets the change and never our copy, which a failed read or a second tab has left stale. */
  async function save(fields: Partial<OnboardingProgress>, keepsStored = false) {
    const apply = (to: OnboardingProgress) => {
      const isSet = Object.keys(fields).some((field) => to[field as keyof OnboardingProgress] !== undefined);
      return keepsStored && isSet ? to : { ...to, ...fields };
    };
    progress = apply(progress);
    publish();
    await stored.progress.update(apply);
  }
  const note = (fields: Partial<OnboardingProgress>) => void save(fields).catch(ignore);
  const noteOnce = (fields: Partial<OnboardingProgress>) => void save(fields, true).catch(ignore);

  function finishFlow() {
    if (record?.status === "pending") {
      record = { ...record, status: "done" };
      stored.record.write(record).catch(ignore);
    }
    publish({ showsFlow: false });
  }

  function finishWelcome() {
    note({ welcomeV2Seen: true });
    finishFlow();
  }

  async function load() {
    let found: OnboardingRecord | null;
    try {
      [found, progress] = await Promise.all([stored.record.read(), stored.progress.read()]);
    } catch {
      return publish({ phase: "ready" });
    }
    const { lastActiveAt = Infinity, introductionDone } = progress;
    const previousVisitDay = lastActiveAt <= now() ? toLocalDayKey(lastActiveAt) : null;
    note({ lastActiveAt: now() });
    const isFlowOpen = found?.audience === "new" && found.status === "pending";
    if (!found || (isFlowOpen && !introductionDone))
      return publish({ phase: "unclassified", previousVisitDay });
    record = found;
    if (isFlowOpen) finishWelcome();
    publish({ phase: "ready", previousVisitDay });
  }

  /** The flow shows only once its record is stored; after a failure the next start decides again. */
  async function classify(readActivity: () => Promise<InstallActivity>) {
    if (state.get().phase !== "unclassified") return;
    publish({ phase: "loading" });
    try {
      const audience = classifyInstall(await readActivity());
      const decided = { version: 1, audience, status: "pending" } as const;
      await stored.record.write(decided);
      record = decided;
    } catch {
      record = null;
    }
    const showsFlow = record?.audience === "new";
    publish({ phase: "ready", showsFlow, hasShownFlow: showsFlow });
  }

  /** An answer about the time of an exam goes with the unit that it was about. */
  function choices(goals: Goals, exams?: Ids, units?: Ids): Partial<OnboardingProgress> {
    const isHorizonLost = units && progress.horizon && !units.includes(progress.horizon.unit);
    return { ...listsOf(goals, exams, units), ...(isHorizonLost && { horizon: undefined }) };
  }

  const operations = {
    finishFlow,
    finishWelcome,
    finishFlowToAccount() {
      handOff = { to: "account" };
      finishWelcome();
    },
    finishFlowToCards(target: Href | null = null) {
      handOff = { to: "cards", target };
      finishFlow();
    },
    finishFlowToFirstRound() {
      isFirstRoundDue = true;
      finishFlow();
    },
    takeFirstRound(): boolean {
      const isDue = isFirstRoundDue;
      isFirstRoundDue = false;
      return isDue;
    },
    takeHandOff(): HandOff | null {
      const taken = handOff;
      handOff = null;
      return taken;
    },
    saveGoals(goals: Goals) {
      if (goals.length > 0) note(choices(goals));
    },
    /** From here on a restart opens the app. */
    checkpointFlow: (intention: string | null, goals: Goals, exams?: Ids, units?: Ids) =>
      save({
        ...choices(goals, exams, units),
        introductionDone: true,
        intentionDraft: intention?.trim() || undefined,
      }),
    saveFlowChoices: (goals: Goals, exams?: Ids, units?: Ids) =>
      save({ ...choices(goals, exams, units), welcomeV2Seen: true }),
    saveExamHorizon: (unit: string, answer: Horizon) => note({ horizon: { unit, answer, at: now() } }),
    saveWelcomeVersion: (welcomeVersion: WelcomeVersion) => noteOnce({ welcomeVersion }),
    noteWelcomeShown: () => noteOnce({ welcomeShownAt: now() }),
    takeSavedIntention(): string | null {
      const draft = progress.intentionDraft ?? null;
      if (draft !== null) note({ intentionDraft: undefined });
      return draft;
    },
  };

  return { state, operations, load, classify, noteActivity: () => note({ lastActiveAt: now() }) };
}

export type GateOperations = ReturnType<typeof createOnboardingGate>["operations"];

/** A list that is left out stays as it is. An empty one removes exams and units, but never the goals. */
function listsOf(goals: Goals, exams?: Ids, units?: Ids): Partial<OnboardingProgress> {
  return {
    ...(goals.length > 0 && { goals: [...goals] }),
    ...(exams && { exams: unlessEmpty(exams) }),
    ...(units && { units: unlessEmpty(units) }),
  };
}

function ignore() {}
