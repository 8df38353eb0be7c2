/*
 * Turns the user's answers about goals, exams and subjects into flow state. The handlers pass
 * through choose, which applies the answer, drops answers that no longer fit, and then loads
 * sample cards for the chosen subjects. Answers with a single choice also call goOn, once the
 * state holds them, while toggles stay on the step.
 */
import { type Horizon, startPacks } from "@/cards/packs/examUnits";
import { selectionFeedback } from "@/core/kit/hapticFeedback";
import { type OnboardingGoal, toggleGoal } from "../gate/onboardingRecords";
import { trackOnboardingStep } from "../onboardingAnalytics";
import type { FlowCore } from "./flowCore";
import type { FlowState } from "./flowState";
import { studies, studyOf } from "./flowSteps";

/** The answers about goals and exams. */
export function createFlowChoices(core: FlowCore, goOn: () => void) {
  const { state, change } = core;
  // A unit enters even if it has no pack, so it is looked up at most once per flow.
  const askedUnits = new Set<string>();

  function choose(choice: Partial<FlowState>, isFirst = false) {
    selectionFeedback();
    if (isFirst) core.move("cheer");
    state.update((before) => withoutOrphans(before, { ...before, ...choice }));
    loadDemoCards();
  }

  /** An exam's own sample may be from another subject, so each chosen subject gets a card of its own. */
  function loadDemoCards() {
    const { catalog } = state.get().shelf;
    const { units, splitExams } = studyOf(state.get());
    for (const unit of units) {
      // Without a catalog no unit is marked as asked, so a later choice can still load its card.
      if (!catalog || askedUnits.has(unit.id) || !splitExams.some(({ id }) => id === unit.sectionId))
        continue;
      askedUnits.add(unit.id);
      const [pack] = startPacks(catalog, unit, null);
      if (!pack) continue;
      // The state is read again when the card arrives, so that loads running side by side keep
      // each other's cards.
      void core
        .loadDemoCard(pack)
        .then((card) => change({ ownDemoCards: { ...state.get().ownDemoCards, [unit.id]: card } }));
    }
  }

  return {
    toggleGoal: core.on("goals", ({ goals }, goal: OnboardingGoal) =>
      choose({ goals: toggleGoal(goals, goal) }, goals.length === 0),
    ),
    toggleExam: core.on("exam", ({ chosenExams }, id: string) =>
      choose({ chosenExams: toggle(chosenExams, id) }, chosenExams.length === 0),
    ),
    chooseNoExam: core.on("exam", () => {
      choose({ chosenExams: [] });
      trackOnboardingStep("exam_none");
      goOn();
    }),
    toggleSubject: core.on("subject", ({ chosenSubjects }, id: string) =>
      choose({ chosenSubjects: toggle(chosenSubjects, id) }, chosenSubjects.length === 0),
    ),
    chooseStart: core.on("start", (_, startUnitId: string) => {
      choose({ startUnitId });
      goOn();
    }),
    answerHorizon: core.on("horizon", (now, horizonAnswer: Horizon) => {
      const { unit } = studyOf(now);
      if (!unit) return;
      choose({ horizonAnswer });
      core.gate.saveExamHorizon(unit.id, horizonAnswer);
      trackOnboardingStep(`horizon_${horizonAnswer}`);
      goOn();
    }),
  };
}

/** A choice goes with the one it hangs on, and the horizon with the unit that it was about. */
function withoutOrphans(before: FlowState, chosen: FlowState): FlowState {
  const chosenExams = studies(chosen.goals) ? chosen.chosenExams : [];
  // A subject id starts with its exam's id: "a:x" stays while "a" is chosen and goes when "a"
  // goes.
  const chosenSubjects = chosen.chosenSubjects.filter((id) => chosenExams.includes(id.split(":")[0]!));
  const next = { ...chosen, chosenExams, chosenSubjects };
  // The unit is worked out from the cleaned lists. If it differs from the one before, the horizon
  // answer falls back to null.
  const { unit } = studyOf(next);
  return {
    ...next,
    startUnitId: unit?.id === next.startUnitId ? next.startUnitId : null,
    horizonAnswer: unit?.id === studyOf(before).unit?.id ? next.horizonAnswer : null,
  };
}

function toggle(ids: readonly string[], id: string): string[] {
  return ids.includes(id) ? ids.filter((other) => other !== id) : [...ids, id];
}
