import { focusCommitmentFeedback } from "@/core/kit/hapticFeedback";
import type { WelcomeVersion } from "../gate/onboardingRecords";
import { trackOnboardingGoals, trackOnboardingStep } from "../onboardingAnalytics";
import { createFlowChoices } from "./flowChoices";
import { createFlowCore, type FlowServices } from "./flowCore";
import { createFlowEnding } from "./flowEnding";
import { createFlowNavigation } from "./flowNavigation";
import { createFlowScenes } from "./flowScenes";
import type { Stage } from "./flowState";
import { canLeaveStep, choicesOf, placeOf } from "./flowSteps";

/** The share of a line after which its answers come. */
const REVEAL_THRESHOLD = 0.6;

/** A new user's conversation with the companion, from the story to the landing. */
export function createFlow(services: FlowServices, savedVersion: WelcomeVersion | null) {
  const core = createFlowCore(services);
  const { state, change } = core;
  const { go, start, ...navigation } = createFlowNavigation(core, savedVersion);
  const { complete, operations: ending } = createFlowEnding(core);

  return {
    state,
    ...navigation,
    ...createFlowChoices(core, () => go(1)),
    ...createFlowScenes(core),
    ...ending,
    /** Runs until the returned function is called. */
    start() {
      start();
      return core.cancelTimers;
    },
    reveal(stage: Stage, fraction: number) {
      const { revealedStages } = state.get();
      if (fraction < REVEAL_THRESHOLD || revealedStages.includes(stage)) return;
      change({ revealedStages: [...revealedStages, stage] });
    },
    /** The action of a step. It names the step, so that a late second press cannot answer the next one. */
    leave: core.on("any", (now, from: Stage) => {
      const { step, stage, isLast } = placeOf(now);
      if (from !== step || stage !== step || !canLeaveStep(now)) return;
      if (isLast) return complete();
      if (step === "opening") focusCommitmentFeedback();
      if (step === "goals") trackOnboardingGoals(now.goals);
      if (step === "exam") trackOnboardingStep(now.chosenExams.length > 1 ? "exam_many" : "exam_one");
      if (step === "intention")
        core.gate.checkpointFlow(now.intention, ...choicesOf(now)).catch(() => undefined);
      go(1);
    }),
    back: core.on("any", (now) => {
      if (now.reminderAsk) return ending.remindLater();
      if (now.finale) return ending.browse();
      if (now.showsStory || now.intentionPhase === "sprouting") return;
      if (now.stepIndex > 0) return go(-1);
      if (now.version !== "old") return;
      core.stopVoice();
      change({ showsStory: true, storyVisits: now.storyVisits + 1 });
    }),
  };
}

export type Flow = ReturnType<typeof createFlow>;
