import type { ExamUnit, Horizon, PackDemoCard } from "@/cards/packs/examUnits";
import type { PackCatalog, PackSection, PackSummary } from "@/cards/packs/packCatalog";
import { DEFAULT_PACK_EXPERIMENTS, type PackExperiments } from "@/cards/packs/packExperiments";
import type { WylaMove } from "@/companion/figure/figureInputs";
import type { Halo } from "../figure/OnboardingWyla";
import type { OnboardingGoal, WelcomeVersion } from "../gate/onboardingRecords";
import type { ReminderKind } from "../reminder/useDailyReminder";
import type { DemoPick } from "./demoCard";

export type Step =
  | "opening"
  | "goals"
  | "exam"
  | "subject"
  | "start"
  | "horizon"
  | "intention"
  | "protection"
  | "cards"
  | "impact"
  | "plan";

/** The reminder and the finale lie over the last step. */
export type Stage = Step | "reminder" | "finale";

/** What the companion has seen happen, and speaks of. */
export type Beat = "planted" | "protected" | "kept";

/** What the content server has said so far. */
export interface Shelf {
  /** Null while the catalog loads. */
  exams: readonly PackSection[] | null;
  catalog: PackCatalog | null;
  experiments: PackExperiments;
  seed: string | null;
}

export interface StudyLanding {
  to: "start";
  unit: ExamUnit;
  /** At least one. */
  picks: readonly PackSummary[];
}

export type Landing = StudyLanding | { to: "cards" } | { to: "session" };

export interface FlowState {
  shelf: Shelf;
  /** Nothing is drawn until it is decided. */
  version: WelcomeVersion | null;
  showsStory: boolean;
  /** From the second visit on, the story opens at its last beat. */
  storyVisits: number;
  stepIndex: number;

  // Each is settled once, so that a late catalog changes nothing under the user's finger.
  silentWelcome: boolean;
  offeredExams: readonly PackSection[] | null;
  openingTexts: { title: string; subtitle: string } | null;
  pledgeArm: "current" | "cards" | null;
  /** Settled each time the cards step is entered. */
  demoPick: DemoPick | null;
  ownDemoCards: Readonly<Record<string, PackDemoCard | null>>;

  goals: readonly OnboardingGoal[];
  chosenExams: readonly string[];
  chosenSubjects: readonly string[];
  startUnitId: string | null;
  horizonAnswer: Horizon | null;
  intention: string;
  intentionPhase: "asking" | "writing" | "sprouting" | "seeded";
  locked: boolean;
  cardGraded: boolean;

  beats: readonly Beat[];
  /** Enough of their line has shown for the answers to come. */
  revealedStages: readonly Stage[];
  move: WylaMove | null;
  potGlance: number;
  halo: Halo | null;

  busy: boolean;
  handedOff: boolean;
  reminderAsk: { kind: ReminderKind; times: readonly number[]; timeMinutes: number; landing: Landing } | null;
  finale: (StudyLanding & { pick: PackSummary; failure: "connection" | "other" | null }) | null;
}

export const FIRST_FLOW_STATE: FlowState = {
  shelf: { exams: null, catalog: null, experiments: DEFAULT_PACK_EXPERIMENTS, seed: null },
  version: null,
  showsStory: false,
  storyVisits: 1,
  stepIndex: 0,
  silentWelcome: false,
  offeredExams: null,
  openingTexts: null,
  pledgeArm: null,
  demoPick: null,
  ownDemoCards: {},
  goals: [],
  chosenExams: [],
  chosenSubjects: [],
  startUnitId: null,
  horizonAnswer: null,
  intention: "",
  intentionPhase: "asking",
  locked: false,
  cardGraded: false,
  beats: [],
  revealedStages: [],
  move: null,
  potGlance: 0,
  halo: null,
  busy: false,
  handedOff: false,
  reminderAsk: null,
  finale: null,
};
