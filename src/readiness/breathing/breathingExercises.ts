/*
 * Holds the breathing exercises as data and answers what a session asks of them: the step at a
 * position, the one after it, the voice for it and the length of the whole. A position is a cycle
 * counted from 1 and a step index counted from 0. The data is fixed and the functions keep no
 * state, so the caller carries the position from step to step.
 */
import { appStrings } from "@/core/texts/appStrings";

const { phases, instructions, stressRelief, clearMind, releaseTension, reset } =
  appStrings.breathing.exercises;

/** Of the emptied figure; a full breath is 1. */
export const COLLAPSED_BREATH_SCALE = 0.7;

type BreathingCue = "inhale" | "hold" | "exhale";
export type BreathingVoice = BreathingCue | "holdShort" | "inhaleAgain" | "inhaleLast" | "sip";

export interface BreathingStep {
  id: string;
  cue: BreathingCue;
  /** Whole seconds. */
  duration: number;
  label: string;
  summaryValue: string;
  targetScale: number;
  /** In every cycle. */
  voice?: BreathingVoice;
  instruction?: string;
}

export interface BreathingExercise {
  id: string;
  title: string;
  description: string;
  benefit: string;
  hint?: string;
  icon: string;
  cycles: number;
  steps: readonly [BreathingStep, ...BreathingStep[]];
}

/**
 * `own` is spread last and so wins over every default. The empty hold of "clear-mind" keeps the
 * cue "hold" and the summary "4", but replaces the scale 1 with 0.7, since the figure has to stay
 * small after an exhale.
 */
function step(cue: BreathingCue, duration: number, own: Partial<BreathingStep> = {}): BreathingStep {
  const targetScale = cue === "exhale" ? COLLAPSED_BREATH_SCALE : 1;
  return { id: cue, cue, duration, label: phases[cue], summaryValue: String(duration), targetScale, ...own };
}

export const breathingExercises: readonly BreathingExercise[] = [
  {
    id: "stress-release",
    ...stressRelief,
    icon: "weather-windy",
    cycles: 4,
    steps: [step("inhale", 4), step("hold", 7), step("exhale", 8)],
  },
  {
    id: "clear-mind",
    ...clearMind,
    icon: "focus-field",
    cycles: 5,
    steps: [
      step("inhale", 4),
      step("hold", 4, { id: "hold-full" }),
      step("exhale", 4),
      step("hold", 4, { id: "hold-empty", label: phases.holdStill, targetScale: COLLAPSED_BREATH_SCALE }),
    ],
  },
  {
    id: "body-release",
    ...releaseTension,
    icon: "human-handsup",
    cycles: 5,
    steps: [
      step("inhale", 4, { instruction: instructions.lengthenSpine }),
      step("hold", 2, { instruction: instructions.keepBackStraight }),
      step("exhale", 6, { instruction: instructions.relaxShoulders }),
    ],
  },
  {
    id: "quick-reset",
    ...reset,
    icon: "restart",
    cycles: 3,
    steps: [
      step("inhale", 3, { id: "deep-inhale", label: phases.deepInhale, targetScale: 0.86 }),
      step("inhale", 1, { id: "short-inhale", label: phases.extraSip, voice: "sip" }),
      step("exhale", 6, { id: "long-exhale", label: phases.longExhale }),
    ],
  },
];

export function findBreathingExercise(id: string | null): BreathingExercise | null {
  return breathingExercises.find((exercise) => exercise.id === id) ?? null;
}

/**
 * An index outside the list falls back to the first step, which the tuple type guarantees to
 * exist.
 */
export function breathingStep({ steps }: BreathingExercise, stepIndex: number): BreathingStep {
  return steps[stepIndex] ?? steps[0];
}

/**
 * For "stress-release" this gives 4 × (4 + 7 + 8) = 76 seconds. An unknown id gives null.
 */
export function breathingExerciseSeconds(id: string): number | null {
  const exercise = findBreathingExercise(id);
  return exercise && exercise.cycles * exercise.steps.reduce((sum, { duration }) => sum + duration, 0);
}

/** From the second cycle on the voice says less, and tells which breath is the last. */
export function breathingVoiceFor(
  exercise: BreathingExercise,
  cycle: number,
  stepIndex: number,
): BreathingVoice {
  const { cue, voice } = breathingStep(exercise, stepIndex);
  // A step's own voice wins in every cycle, so "sip" is never shortened. In the first cycle the
  // plain cue is said.
  if (voice || cycle < 2) return voice ?? cue;
  if (cue === "hold") return "holdShort";
  // Only an inhale that opens the cycle announces the breath. With 4 cycles, the second and third
  // say "inhaleAgain" and the fourth "inhaleLast".
  if (cue === "inhale" && stepIndex === 0) return cycle === exercise.cycles ? "inhaleLast" : "inhaleAgain";
  return cue;
}

/** Null after the last step of the last cycle. */
export function nextBreathingStep({ steps, cycles }: BreathingExercise, cycle: number, stepIndex: number) {
  // With 3 steps and 3 cycles, cycle 1 at index 2 leads to cycle 2 at index 0, and cycle 3 at
  // index 2 leads to null.
  if (stepIndex + 1 < steps.length) return { cycle, stepIndex: stepIndex + 1 };
  return cycle < cycles ? { cycle: cycle + 1, stepIndex: 0 } : null;
}
