import { chosenUnits } from "@/cards/packs/examUnits";
import type { OnboardingGoal } from "../gate/onboardingRecords";
import type { FlowState, Stage, Step } from "./flowState";

type Goals = readonly OnboardingGoal[];

export const studies = (goals: Goals) => goals.includes("cards");
export const landsOnCards = (goals: Goals) => goals.length === 1 && studies(goals);

export function readyIntentionSet(goals: Goals): "study" | "focus" {
  return studies(goals) || goals.includes("planning") ? "study" : "focus";
}

/** A choice changes only the steps after its own, so a place in the list stays the same step. */
export function onboardingSteps(
  goals: Goals,
  { welcomeV2 = false, exams = false, subjects = false, units = 0 } = {},
): Step[] {
  const opening: Step[] = welcomeV2 ? ["opening", "goals"] : ["goals"];
  if (!welcomeV2 || !studies(goals)) {
    return [...opening, "intention", studies(goals) ? "cards" : "protection", "impact"];
  }
  const asked = { exam: true, subject: subjects, start: units > 1, horizon: units > 0 };
  const questions = (["exam", "subject", "start", "horizon"] as const).filter((step) => exams && asked[step]);
  return [...opening, ...questions, "cards", "plan"];
}

/** What follows from a student's choices. */
export function studyOf({ version, goals, shelf, offeredExams, ...chosen }: FlowState) {
  const exams = chosen.chosenExams.flatMap((id) => offeredExams?.find((exam) => exam.id === id) ?? []);
  const units = shelf.catalog ? chosenUnits(shelf.catalog, chosen.chosenExams, chosen.chosenSubjects) : [];
  const splitExams = exams.filter((exam) => exam.subjects);
  return {
    isStudyFlow: version === "new" && studies(goals),
    exams,
    /** The chosen exams that are split into subjects. */
    splitExams,
    units,
    /** The one to start with. */
    unit: units.find(({ id }) => id === chosen.startUnitId) ?? units[0] ?? null,
    hasAllSubjects:
      units.length > 0 && splitExams.every(({ id }) => units.some((unit) => unit.sectionId === id)),
    areAllSubjects: units.every((unit) => splitExams.some(({ id }) => id === unit.sectionId)),
  };
}

/** What the gate keeps. Of someone who no longer studies these are empty lists, which remove what was kept before. */
export function choicesOf(state: FlowState) {
  return [state.goals, state.chosenExams, studyOf(state).units.map(({ id }) => id)] as const;
}

export function placeOf(state: FlowState): { step: Step; stage: Stage; isLast: boolean } {
  const { splitExams, units } = studyOf(state);
  const steps = onboardingSteps(state.goals, {
    welcomeV2: state.version === "new",
    exams: Boolean(state.offeredExams?.length),
    subjects: splitExams.length > 0,
    units: units.length,
  });
  const step = steps[state.stepIndex] ?? steps.at(-1)!;
  const stage = state.reminderAsk ? "reminder" : state.finale ? "finale" : step;
  return { step, stage, isLast: step === steps.at(-1) };
}

/** Whether the step's own action may lead on. Where a pill leads on, there is none. */
export function canLeaveStep(state: FlowState): boolean {
  const answered: Partial<Record<Step, boolean>> = {
    goals: state.goals.length > 0,
    exam: state.chosenExams.length > 0,
    subject: studyOf(state).hasAllSubjects,
    start: false,
    horizon: false,
    intention: state.beats.includes("planted"),
    protection: state.locked,
    cards: state.cardGraded,
  };
  return answered[placeOf(state).step] ?? true;
}

export function hasCardsPledge({ goals, pledgeArm }: FlowState): boolean {
  return studies(goals) && pledgeArm === "cards";
}
