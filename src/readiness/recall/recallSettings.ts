/*
 * Defines the recall settings and turns stored or unknown data into valid ones. The record first
 * checks that `enabled` is a boolean, and only then does the lenient parser fill in the rest.
 */
import { asFields, asOneOf } from "@/core/parse";
import { blankAsMissing, type RecordStorage } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";

export const RECALL_PACINGS = ["memorize", "reading"] as const;
export type RecallPacing = (typeof RECALL_PACINGS)[number];

export interface RecallSettings {
  enabled: boolean;
  pacing: RecallPacing;
}

export const DEFAULT_RECALL_SETTINGS: RecallSettings = { enabled: false, pacing: "memorize" };

export function canRunRecall(settings: RecallSettings): boolean {
  return settings.enabled;
}
export const RECALL_SETTINGS_STORAGE_KEY = "@vererazu/mental-exercises/recall-v1";

/**
 * Never fails: anything but a true `enabled` counts as off, and an unknown pacing such as "other"
 * becomes "memorize".
 */
export function parseRecallSettings(value: unknown): RecallSettings {
  const fields = asFields(value);
  return { enabled: fields?.enabled === true, pacing: asOneOf(fields?.pacing, RECALL_PACINGS) ?? "memorize" };
}

export function createRecallSettingsRecord(storage: RecordStorage) {
  return createStrictRecord({
    key: RECALL_SETTINGS_STORAGE_KEY,
    invalidCode: "Invalid recall settings",
    isExpendable: true,
    empty: () => DEFAULT_RECALL_SETTINGS,
    // Null marks the stored value as invalid, so a record with "yes" for `enabled` isn't quietly
    // read as switched off.
    parse: (stored) => (typeof asFields(stored)?.enabled === "boolean" ? parseRecallSettings(stored) : null),
    storage: blankAsMissing(storage),
  });
}
