/*
 * Stores the installation's seed together with the latest experiment arms. Loading makes and saves
 * a seed when no valid record is found.
 */
import { asFields, parseJson } from "@/core/parse";
import { randomBytes } from "@/platform/random";
import { toHex } from "@/platform/toHex";
import { type PackExperiments, parsePackExperiments } from "./packExperiments";
import { createQuietKey } from "./quietKey";

export const PACK_EXPERIMENTS_KEY = "@ostrel/cards/experiments/v1";

export interface PackExperimentsRecord {
  /** Made once for an installation; it decides the side of every split. */
  seed: string;
  /** Null until a catalog has brought any. */
  experiments: PackExperiments | null;
}

const stored = createQuietKey(PACK_EXPERIMENTS_KEY);

export function newExperimentSeed(): string {
  // Eight bytes give the 16 hex digits that parsing demands.
  return toHex(randomBytes(8));
}

export function parseStoredPackExperiments(text: string | null): PackExperimentsRecord | null {
  const { seed, experiments } = asFields(parseJson(text ?? "")) ?? {};
  // Without a valid seed the arms are discarded too, and loading starts a new record.
  if (typeof seed !== "string" || !/^[0-9a-f]{16}$/.test(seed)) return null;
  return { seed, experiments: parsePackExperiments(experiments) };
}

export async function loadPackExperiments(): Promise<PackExperimentsRecord> {
  const known = parseStoredPackExperiments(await stored.read());
  if (known) return known;
  const record = { seed: newExperimentSeed(), experiments: null };
  // After a failed read the quiet key skips this write, so the new seed serves this run and a
  // stored one is not overwritten.
  await savePackExperiments(record);
  return record;
}

export const savePackExperiments = (record: PackExperimentsRecord): Promise<void> => stored.write(record);
