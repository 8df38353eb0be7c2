import { parseCardsBackup } from "@/cards/backup/cardsBackup";
import { emptyWylaBackup, parseWylaBackup } from "@/companion/memory/wylaBackup";
import { DEFAULT_FOCUS_ATMOSPHERE_ID, parseFocusAtmosphereId } from "@/core/background/atmosphereId";
import { asArray, asFields, asInteger, parseJson } from "@/core/parse";
import { parsePreferencesBackupData } from "@/core/preferences/preferencesBackup";
import { parseGardenBackup } from "@/garden/model/gardenBackup";
import { EMPTY_LEARNING_BACKUP, parseLearningProgressBackup } from "@/guided/progress/learningProgress";
import { EMPTY_HABITS_DATA } from "@/habits/records/habit";
import { parseHabitsData } from "@/habits/records/parseHabitsData";
import { parseIntentionBackupData } from "@/intentions/backup/parseIntentionBackupData";
import { EMPTY_PLANNING_DATA } from "@/planning/model/planningData";
import { parsePlanningBackupData } from "@/planning/storage/planningBackup";
import {
  BACKUP_PARTS,
  BACKUP_FORMAT_VERSION,
  isSupportedBackupVersion,
  type PortableSnapshot,
} from "./backupFormat";

/** The last millisecond of the year 9999. */
const LATEST_INSTANT = 253_402_300_799_999;

/**
 * The version that first carried each part. An older file lacks it, and is read all the same. So is
 * one that lacks a field which joined a part later: never require a new one, or users lose their backups.
 */
const SINCE = { planning: 2, atmosphere: 3, learning: 4, habits: 5, wyla: 14, cards: 15, garden: 15 };

export function parseBackupPayload(text: string): PortableSnapshot | null {
  return parseBackupPayloadValue(parseJson(text));
}

/** `report` hears where the value is faulty, also of what is merely left out: only null refuses it. */
export function parseBackupPayloadValue(
  value: unknown,
  report: (path: string) => void = () => undefined,
): PortableSnapshot | null {
  const fields = asFields(value);
  const version = fields?.version;
  const createdAt = asInteger(fields?.createdAt, 0, LATEST_INSTANT);
  if (!fields || !isSupportedBackupVersion(version) || createdAt === null) {
    report("metadata");
    return null;
  }
  const has = (part: keyof typeof SINCE) => version >= SINCE[part];
  const within = (part: string) => (path: string) => report(`${part}.${path}`);

  const intentions = parseIntentionBackupData(fields.intentions, within("intentions"));
  const preferences = parsePreferencesBackupData(fields.preferences, within("preferences"));
  const planning = has("planning")
    ? parsePlanningBackupData(fields.planning, within("planning"))
    : EMPTY_PLANNING_DATA;
  const focusAtmosphereId = has("atmosphere")
    ? parseFocusAtmosphereId(fields.focusAtmosphereId)
    : DEFAULT_FOCUS_ATMOSPHERE_ID;
  const learning = has("learning") ? parseLearningProgressBackup(fields.learning) : EMPTY_LEARNING_BACKUP;
  const habits = has("habits") ? parseHabitsData(fields.habits) : EMPTY_HABITS_DATA;

  // Undefined where the file has no such part, null where it is faulty.
  const optional = <T>(part: "wyla" | "cards" | "garden", parse: (value: unknown) => T | null) =>
    fields[part] === undefined ? undefined : parse(fields[part]);
  const wyla = optional("wyla", has("wyla") ? parseWylaBackup : emptyWylaBackup);
  if (wyla === null) {
    report("wyla");
    return null;
  }
  const cards = has("cards")
    ? optional("cards", (part) => parseCardsBackup(part, within("cards")))
    : undefined;
  if (cards === null) return null;
  const garden = has("garden") ? optional("garden", parseGardenBackup) : undefined;
  if (garden === null) report("garden");

  const missing = BACKUP_PARTS.filter((part) => asArray(fields.missing)?.includes(part));

  if (!focusAtmosphereId) report("focusAtmosphereId");
  if (!learning) report("learning");
  if (!habits) report("habits");
  if (!intentions || !preferences || !planning || !focusAtmosphereId || !learning || !habits) return null;
  // The order of the keys is part of the content's hash.
  return {
    createdAt,
    ...(wyla && { wyla }),
    ...(cards && { cards }),
    ...(garden && { garden }),
    focusAtmosphereId,
    intentions,
    learning,
    habits,
    planning,
    preferences,
    ...(missing.length > 0 && { missing }),
    version: BACKUP_FORMAT_VERSION,
  };
}
