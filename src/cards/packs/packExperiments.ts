/*
 * Reads the server's experiment switches and decides which variant an installation sees. Where an
 * arm is "split", a hash of the seed and the experiment's id picks the half, so nothing has to be
 * stored and the same seed gets the same answer each time.
 */
import { fnv1a32 } from "@/core/hash";
import { asFields, asOneOf, type Fields } from "@/core/parse";

const ARMS = {
  examPacks: ["on", "off"],
  studyFocusLanding: ["session", "cards", "split"],
  studyPledge: ["current", "cards", "split"],
  welcomeV2: ["off", "split", "all"],
  reminderAsk: ["on", "off"],
  welcomeVoice: ["on", "off"],
} as const;

/** Switches of the server; the first arm of each is the standing one. */
export type PackExperiments = { [Key in keyof typeof ARMS]: (typeof ARMS)[Key][number] };

/**
 * These ids go into the hash. Changing one would deal installations into new halves in the middle
 * of an experiment.
 */
export const EXPERIMENT_IDS = {
  studyFocusLanding: "study_focus_landing",
  studyPledge: "study_pledge",
  welcomeV2: "welcome_v2",
} as const;

/**
 * May stand above `parseFields`, a hoisted function, but must stay below `ARMS`, which that
 * function reads.
 */
export const DEFAULT_PACK_EXPERIMENTS = parseFields({});

/**
 * A missing or unknown arm falls back to the first: `{ welcomeV2: "half" }` gives "off".
 */
function parseFields(fields: Fields): PackExperiments {
  return Object.fromEntries(
    Object.entries(ARMS).map(([key, arms]) => [key, asOneOf(fields[key], arms) ?? arms[0]]),
  ) as PackExperiments;
}

export function parsePackExperiments(value: unknown): PackExperiments | null {
  const fields = asFields(value);
  return fields && parseFields(fields);
}

/** The same half for one installation, whatever the other experiments give it. */
export function experimentHalf(seed: string, experimentId: string): 0 | 1 {
  // The lowest bit of the hash is the half: 6 gives 0 and 7 gives 1.
  return fnv1a32(`${seed}:${experimentId}`) & 1 ? 1 : 0;
}

const isTried = (seed: string, key: keyof typeof EXPERIMENT_IDS) =>
  experimentHalf(seed, EXPERIMENT_IDS[key]) === 1;

export function studyFocusLanding(
  { studyFocusLanding: arm }: PackExperiments,
  seed: string,
): "session" | "cards" {
  if (arm !== "split") return arm;
  return isTried(seed, "studyFocusLanding") ? "cards" : "session";
}

export function studyPledge({ studyPledge: arm }: PackExperiments, seed: string): "current" | "cards" {
  if (arm !== "split") return arm;
  return isTried(seed, "studyPledge") ? "cards" : "current";
}

/**
 * "all" gives the new version to everyone, without looking at the seed.
 */
export function welcomeVersion({ welcomeV2: arm }: PackExperiments, seed: string): "old" | "new" {
  return arm === "all" || (arm === "split" && isTried(seed, "welcomeV2")) ? "new" : "old";
}
