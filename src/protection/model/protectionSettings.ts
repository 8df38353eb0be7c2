/*
 * Defines the protection settings, their defaults and the way from unknown stored data to a valid
 * value. Parsing first settles the lists, since a schedule is kept only if its list exists, and
 * then fits the schedules into their limits. Damaged entries are dropped or mended one by one,
 * without giving up the rest. The effective configuration is derived from the settings afterwards
 * and leaves out what is only stored, such as schedules that are switched off.
 */
import { clamp } from "@/core/clamp";
import { asArray, asFields, asFinite, asInteger, asString } from "@/core/parse";
import { cutText } from "@/core/texts/cutText";
import {
  getProtectionScheduleDuration,
  LAST_MINUTE,
  MAX_PROTECTION_SCHEDULE_INTERVALS,
  MAX_PROTECTION_SCHEDULES,
  MIN_PROTECTION_SCHEDULE_MINUTES,
  type ProtectionSchedule,
} from "./protectionSchedule";

/**
 * Stored settings with any other version are not converted: the parser answers with the defaults.
 */
export const FOCUS_PROTECTION_STORAGE_VERSION = 1;
export const BASIC_PROTECTION_LIST_ID = "basic";
export const MAX_PROTECTION_LISTS = 8;
export const MAX_LIST_TITLE_LENGTH = 36;

/**
 * Ids outside this pattern make the parser drop the whole list or schedule, so a new id must be
 * made to match it.
 */
const ID = /^[a-zA-Z0-9_-]{1,64}$/;
const PACKAGE_NAME = /^[a-zA-Z0-9_.]{1,255}$/;

export interface ProtectionList {
  androidPackages: readonly string[];
  id: string;
  /** A list with none protects nothing. */
  selectionCount: number;
  /** The basic list has none: its name is among the texts. */
  title: string | null;
}

/** What is in effect; its schedules are only those that are switched on. */
export interface FocusProtectionConfiguration {
  /**
   * The list for focus sessions; a schedule names its own.
   */
  activeListId: string;
  /** Counts only together with commitment mode. */
  blockDuringBreaks: boolean;
  commitmentModeEnabled: boolean;
  enabledForFocusSessions: boolean;
  lists: readonly ProtectionList[];
  schedules: readonly ProtectionSchedule[];
}

export interface FocusProtectionSettings extends FocusProtectionConfiguration {
  androidDisclosureAccepted: boolean;
  /** Commitment mode was offered. */
  discoveryDismissed: boolean;
  version: typeof FOCUS_PROTECTION_STORAGE_VERSION;
}

/**
 * Builds a new object on each call, with the basic list already in it, because other code falls
 * back to that list's id.
 */
export function createDefaultFocusProtectionSettings(): FocusProtectionSettings {
  return {
    activeListId: BASIC_PROTECTION_LIST_ID,
    androidDisclosureAccepted: false,
    blockDuringBreaks: false,
    commitmentModeEnabled: false,
    discoveryDismissed: false,
    enabledForFocusSessions: true,
    lists: [createList(BASIC_PROTECTION_LIST_ID, null)],
    schedules: [],
    version: FOCUS_PROTECTION_STORAGE_VERSION,
  };
}

export function createList(id: string, title: string | null): ProtectionList {
  return { androidPackages: [], id, selectionCount: 0, title };
}

/**
 * Takes anything, including null or text, and gives complete settings. What it returns has the
 * basic list first, an active list that exists, and schedules that stay within both limits.
 */
export function parseFocusProtectionSettings(value: unknown): FocusProtectionSettings {
  const stored = asFields(value);
  const defaults = createDefaultFocusProtectionSettings();
  if (stored?.version !== FOCUS_PROTECTION_STORAGE_VERSION) return defaults;

  const kept = parseById(stored.lists, normalizeList).slice(0, MAX_PROTECTION_LISTS);
  const basic = kept.find(({ id }) => id === BASIC_PROTECTION_LIST_ID) ?? defaults.lists[0]!;
  // Cut a second time: eight kept lists without a basic one become nine when the default is put in
  // front.
  const lists = [basic, ...kept.filter((list) => list !== basic)].slice(0, MAX_PROTECTION_LISTS);

  let intervals = 0;
  // Merging comes before the cut, so doubles use up no places. A schedule beyond the first twenty
  // does not move up when the interval limit below drops an earlier one.
  const schedules = parseById(stored.schedules, (entry) => parseSchedule(entry, lists))
    .slice(0, MAX_PROTECTION_SCHEDULES)
    .filter(({ weekdays }) => {
      // A schedule that does not fit is skipped without being counted, so a smaller one behind it
      // may still get in. After 14 intervals, one with 7 days is refused and one with 5 is taken.
      // Those that are switched off count too.
      if (intervals + weekdays.length > MAX_PROTECTION_SCHEDULE_INTERVALS) return false;
      intervals += weekdays.length;
      return true;
    });

  // A switch is on only if exactly true was stored. Protection of focus sessions is the other way
  // round: it is on by default and only a stored false turns it off.
  return {
    ...defaults,
    activeListId: findList({ lists }, stored.activeListId)?.id ?? BASIC_PROTECTION_LIST_ID,
    androidDisclosureAccepted: stored.androidDisclosureAccepted === true,
    blockDuringBreaks: stored.blockDuringBreaks === true,
    commitmentModeEnabled: stored.commitmentModeEnabled === true,
    discoveryDismissed: stored.discoveryDismissed === true,
    enabledForFocusSessions: stored.enabledForFocusSessions !== false,
    lists,
    schedules,
  };
}

/**
 * Only an unusable id costs the list; its other fields fall back to no packages, a count of 0 and
 * no title.
 */
export function normalizeList(value: unknown): ProtectionList | null {
  const stored = asFields(value);
  const id = normalizeId(stored?.id);
  if (!stored || !id) return null;
  const androidPackages = normalizePackages(asArray(stored.androidPackages) ?? []);
  // The count may exceed the named packages but never falls below them. It is rounded down, so 2.7
  // with one package gives 2, and 0 with three packages gives 3.
  return {
    androidPackages,
    id,
    selectionCount: Math.max(Math.floor(asFinite(stored.selectionCount) ?? 0), androidPackages.length),
    title: normalizeListTitle(asString(stored.title) ?? ""),
  };
}

/**
 * Drops what is no valid name, merges doubles and sorts, so the same choice gives the same array
 * whatever its order was.
 */
export function normalizePackages(names: readonly unknown[]): string[] {
  const valid = names.filter((name): name is string => typeof name === "string" && PACKAGE_NAME.test(name));
  return [...new Set(valid)].sort();
}

/**
 * Trimmed before it is cut, so spaces at the edges use up none of the length. A title with nothing
 * left becomes null.
 */
export function normalizeListTitle(title: string): string | null {
  return cutText(title.trim(), MAX_LIST_TITLE_LENGTH) || null;
}

/**
 * Checks the list ids once more, since settings may have changed after they were parsed: an active
 * list that is gone gives way to the basic one, and a schedule without its list is left out.
 */
export function getEffectiveFocusProtectionConfiguration(
  settings: FocusProtectionSettings,
): FocusProtectionConfiguration {
  const { blockDuringBreaks, commitmentModeEnabled, enabledForFocusSessions, lists } = settings;
  return {
    activeListId: findList(settings, settings.activeListId)?.id ?? BASIC_PROTECTION_LIST_ID,
    blockDuringBreaks,
    commitmentModeEnabled,
    enabledForFocusSessions,
    lists,
    schedules: settings.schedules.filter(({ enabled, listId }) => enabled && findList(settings, listId)),
  };
}

type Lists = Pick<FocusProtectionConfiguration, "lists">;

/**
 * Takes an unknown id, so that stored data can be looked up unchecked: what is not a string
 * matches no list.
 */
export function findList({ lists }: Lists, listId: unknown): ProtectionList | undefined {
  return lists.find(({ id }) => id === listId);
}

/**
 * A list that does not exist counts as one without apps.
 */
export function hasApps(lists: Lists, listId: string): boolean {
  return (findList(lists, listId)?.selectionCount ?? 0) > 0;
}

/** Whether a round is to be protected, as far as the user's choices go. */
export function protectsFocus(configuration: FocusProtectionConfiguration): boolean {
  return configuration.enabledForFocusSessions && hasApps(configuration, configuration.activeListId);
}

function normalizeId(value: unknown): string | null {
  return typeof value === "string" && ID.test(value) ? value : null;
}

/** A later entry of an id takes the earlier one's place. */
function parseById<T extends { id: string }>(entries: unknown, parse: (entry: unknown) => T | null): T[] {
  // An entry whose parser gives null becomes an empty array here and so vanishes.
  const parsed = (asArray(entries) ?? []).flatMap((entry) => parse(entry) ?? []);
  // A Map keeps the place where a key first came in, while the value is the last one set: a, b and
  // a new a give the new a, then b.
  return [...new Map(parsed.map((entry) => [entry.id, entry])).values()];
}

function parseSchedule(value: unknown, lists: readonly ProtectionList[]): ProtectionSchedule | null {
  const stored = asFields(value) ?? {};
  const id = normalizeId(stored.id);
  const list = findList({ lists }, stored.listId);
  const [startMinute, endMinute] = [parseMinute(stored.startMinute), parseMinute(stored.endMinute)];
  const days = (asArray(stored.weekdays) ?? []).flatMap((day) => asInteger(day, 0, 6) ?? []);
  if (!id || !list || startMinute === null || endMinute === null || days.length === 0) return null;
  // Times that are equal have a duration of 0 and are refused here as well. From 1380 to 10 it is
  // 70 minutes, which passes.
  if (getProtectionScheduleDuration(startMinute, endMinute) < MIN_PROTECTION_SCHEDULE_MINUTES) return null;
  // The default sort compares as text, which is also the order of numbers as long as they have one
  // digit, as 0 to 6 do.
  const weekdays = [...new Set(days)].sort();
  return { enabled: stored.enabled !== false, endMinute, id, listId: list.id, startMinute, weekdays };
}

/**
 * A whole number outside the day is moved to its edge, so 1500 becomes 1439; anything else that is
 * no whole number gives null.
 */
function parseMinute(value: unknown): number | null {
  const minute = asInteger(value);
  return minute === null ? null : clamp(minute, 0, LAST_MINUTE);
}
