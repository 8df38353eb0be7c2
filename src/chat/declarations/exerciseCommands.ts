/*
 * Declares the one command that starts a Readiness exercise. Its option texts are built from the
 * exercise data when the module loads, so names and lengths told to the service follow that data.
 */
import {
  breathingExercises,
  breathingExerciseSeconds,
  type BreathingExercise,
} from "@/readiness/breathing/breathingExercises";
import type { QuickMood } from "@/readiness/quick/quickMoodPlans";
import { STARTABLE_EXERCISES, type StartableExercise } from "@/readiness/requests/exerciseStartRequest";
import { inGroup } from "./commandDeclaration";

/**
 * The breathing text names no length because it depends on the id chosen. A new startable exercise
 * fails to compile until it has a text here.
 */
const EXERCISES: Record<StartableExercise, string> = {
  breathing: "A guided breathing exercise; choose it with id.",
  quick: `Quick readiness: a guided minute for the user's mood, set with value (${STARTABLE_EXERCISES.quick.seconds}s)`,
  visual: `The visual focus minute (${STARTABLE_EXERCISES.visual.seconds} seconds)`,
};

const MOODS: Record<QuickMood, string> = {
  anxious: "The user feels tense or anxious: calms the breath with long exhales.",
  scattered: "The user's mind is scattered: gathers attention to one point.",
  lowEnergy: "The user feels tired or low on energy: wakes the body with quick breaths.",
};

/**
 * Steps of 4 and 6 seconds would read as "<cue> 4s, <cue> 6s". The total comes from
 * breathingExerciseSeconds, not from a sum made here.
 */
function describeBreathing({ id, title, steps, cycles }: BreathingExercise): string {
  const pattern = steps.map(({ cue, duration }) => `${cue} ${duration}s`).join(", ");
  return `«${title}»: ${pattern}; ${cycles} cycles, ${breathingExerciseSeconds(id)} seconds in all.`;
}

/**
 * Neither id nor value is marked required, since each belongs to one key only: id to breathing,
 * value to quick. That condition is stated in their meanings alone.
 */
export const EXERCISE_COMMANDS = inGroup("exercises", {
  "exercise.start": {
    policy: "direct",
    endsConversation: true,
    summary:
      'Open a Readiness exercise and start it, when the user explicitly asks to do one now. Exercise lengths are fixed: for a requested duration pick the closest and say its real length; never claim a custom length. It does not start during a running focus (the screen explains), and the voice conversation ends first because the exercise guides with sound. The receipt "requested" means the screen was asked to start it.',
    args: {
      key: { meaning: "Which exercise.", required: true, options: EXERCISES },
      id: {
        meaning: "The breathing exercise, required with key=breathing.",
        options: Object.fromEntries(breathingExercises.map((one) => [one.id, describeBreathing(one)])),
      },
      value: {
        meaning:
          "With key=quick only: the mood the user named. Without it the screen asks the user how they feel and nothing starts until they choose.",
        options: MOODS,
      },
    },
  },
});
