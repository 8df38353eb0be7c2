/*
 * Settles which version of the welcome is shown and moves the user through its steps. Both start
 * and setShelf lead to followShelf, which tries again with each new shelf until the version and
 * opening texts are set. Moving on, moving back and leaving the story all end in enterStep, which
 * reads the new place from the state and does that step's work. The flags in did outlast single
 * steps, so some of that work happens once.
 */
import { EXPERIMENT_IDS, studyPledge, welcomeVersion } from "@/cards/packs/packExperiments";
import { focusCommitmentFeedback } from "@/core/kit/hapticFeedback";
import type { WelcomeVersion } from "../gate/onboardingRecords";
import { trackOnboardingExperiment, trackOnboardingStep } from "../onboardingAnalytics";
import { pickDemoCard } from "./demoCard";
import type { FlowCore } from "./flowCore";
import type { Shelf, Step } from "./flowState";
import { choicesOf, landsOnCards, placeOf, studies, studyOf } from "./flowSteps";
import { openingTextsOf } from "./flowTexts";

const CATALOG_WAIT_MS = 2000;
const STORY_SOUND_FADE_MS = 2000;
const QUESTIONS: readonly Step[] = ["intention", "exam", "subject"];

/** Which version the user gets, and the way from step to step. */
export function createFlowNavigation(core: FlowCore, savedVersion: WelcomeVersion | null) {
  const { state, change, gate } = core;
  const did = { wait: false, ponder: false, checkpointPlan: false, showExamCard: false };

  function followShelf() {
    if (!state.get().version) decideVersion();
    const { version, openingTexts, shelf } = state.get();
    // The texts are set once, so a shelf that arrives later does not change them on screen.
    if (version === "new" && !openingTexts && (shelf.exams || did.wait))
      change({ openingTexts: openingTextsOf(shelf) });
  }

  function decideVersion() {
    const { exams, catalog, experiments, seed } = state.get().shelf;
    const drawn = catalog?.experiments && seed ? welcomeVersion(catalog.experiments, seed) : null;
    // A saved version wins over a drawn one. Exams without a catalog give "old" at once; with
    // neither, null means waiting for the next shelf or the 2000 ms timer.
    const version = savedVersion ?? drawn ?? (did.wait || (exams && !catalog) ? "old" : null);
    if (!version) return;
    if (!savedVersion) {
      if (drawn && experiments.welcomeV2 === "split")
        trackOnboardingExperiment(EXPERIMENT_IDS.welcomeV2, drawn);
      gate.saveWelcomeVersion(version);
    }
    const silentWelcome = experiments.welcomeVoice === "off";
    // The old version shows its story first, and its first step is entered from meetWyla.
    change({ version, silentWelcome, showsStory: version === "old" });
    if (version === "new") enterStep();
  }

  function enterStep() {
    const { step } = placeOf(state.get());
    const { offeredExams, shelf } = state.get();
    trackOnboardingStep(step);
    // The list is fixed on the first step after the opening. Even an empty list counts as set, so
    // later exams do not change it.
    if (step !== "opening" && !offeredExams) change({ offeredExams: shelf.exams ?? [] });
    if (!QUESTIONS.includes(step)) did.ponder = false;
    if (step === "opening" || step === "goals") core.move("smile");
    else if (step === "cards") pickCard();
    else if (step === "impact") drawPledge();
    else if (step === "plan") showPlan();
  }

  function pickCard() {
    const { shelf, ownDemoCards: own } = state.get();
    const { exams: sections, units, unit } = studyOf(state.get());
    const packTitle = (id: string) => shelf.catalog?.packs.find((pack) => pack.id === id)?.title;
    const demoPick = pickDemoCard({ units, start: unit?.id ?? null, sections, own, packTitle });
    change({ demoPick });
    // The pick is renewed on every visit, as the choices may have changed, but the step is tracked
    // once.
    if (!demoPick || did.showExamCard) return;
    did.showExamCard = true;
    trackOnboardingStep("cards_exam_card");
  }

  function drawPledge() {
    const { goals, pledgeArm, shelf } = state.get();
    // An arm once set is kept, so going back and forth neither draws nor reports it again.
    if (pledgeArm || !studies(goals)) return;
    if (landsOnCards(goals)) return change({ pledgeArm: "cards" });
    if (!shelf.seed) return change({ pledgeArm: "current" });
    const drawn = studyPledge(shelf.experiments, shelf.seed);
    if (shelf.experiments.studyPledge === "split")
      trackOnboardingExperiment(EXPERIMENT_IDS.studyPledge, drawn);
    change({ pledgeArm: drawn });
  }

  function showPlan() {
    core.move("cheer");
    if (did.checkpointPlan) return;
    // Set before the save, so a failed checkpoint is not repeated on a later visit.
    did.checkpointPlan = true;
    gate.checkpointFlow(null, ...choicesOf(state.get())).catch(() => undefined);
  }

  return {
    start() {
      core.later(CATALOG_WAIT_MS, () => {
        did.wait = true;
        followShelf();
      });
      // A saved version is settled here at once, without waiting for the shelf.
      followShelf();
    },
    go(by: 1 | -1) {
      core.stopVoice();
      // The range is not checked here: leave stops at the last step, and back at index 0.
      change({ stepIndex: state.get().stepIndex + by });
      enterStep();
    },
    setShelf(shelf: Shelf) {
      change({ shelf });
      followShelf();
    },
    meetWyla: core.on("any", ({ showsStory }) => {
      if (!showsStory) return;
      focusCommitmentFeedback();
      core.fadeOutStory(STORY_SOUND_FADE_MS);
      change({ showsStory: false });
      enterStep();
    }),
    /** He has asked, and waits for the answer: once for a run of questions. */
    ponder() {
      const { step } = placeOf(state.get());
      const isAnswered = step === "intention" && !["asking", "writing"].includes(state.get().intentionPhase);
      if (did.ponder || isAnswered || !QUESTIONS.includes(step)) return;
      did.ponder = true;
      core.move("ponder");
    },
  };
}
