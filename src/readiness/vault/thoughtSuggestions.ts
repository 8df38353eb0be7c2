/*
 * Decides which thoughts may be suggested, and stores the moment suggestions were introduced along
 * with the keys already seen. The filtering and dismissing functions are pure; the record created
 * at the end does the loading and saving, so a dismissal lasts only once its result is passed to
 * save.
 */
import { asArray, asFields, asFinite } from "@/core/parse";
import type { RecordStorage } from "@/core/storage/blankAsMissing";
import { createStrictRecord } from "@/core/storage/record";

export const THOUGHT_SUGGESTIONS_STORAGE_KEY = "@vererazu/mental-exercises/thought-suggestions-v1";

export interface ThoughtSuggestions {
  version: 1;
  /** Thoughts saved before it are never suggested. */
  introducedAt: number;
  /** The keys of the thoughts that the user has seen. */
  dismissed: readonly string[];
}

interface Entry {
  key: string;
  savedAt: number;
}

export function eligibleThoughts<T extends Entry>(
  entries: readonly T[],
  record: ThoughtSuggestions | null,
  now: number,
): T[] {
  // Without a loaded record there is no telling what has been seen, so nothing is suggested.
  if (!record) return [];
  const dismissed = new Set(record.dismissed);
  return entries.filter(
    ({ key, savedAt }) => record.introducedAt <= savedAt && savedAt <= now && !dismissed.has(key),
  );
}

/** Keys of thoughts that are gone fall away, so the list never outgrows the vault. */
export function dismissThoughtSuggestions(
  record: ThoughtSuggestions,
  keys: readonly string[],
  entries: readonly Entry[],
): ThoughtSuggestions {
  // Needs the full list of entries: a dismissed key missing from it is forgotten, and its thought
  // would be suggested again. With "a" dismissed, "b" newly seen and only "b" existing, the result
  // is ["b"].
  const existing = new Set(entries.map(({ key }) => key));
  return {
    ...record,
    dismissed: [...new Set([...record.dismissed, ...keys])].filter((key) => existing.has(key)),
  };
}

function isThoughtSuggestions(value: unknown): value is ThoughtSuggestions {
  const { version, introducedAt, dismissed } = asFields(value) ?? {};
  const hasKeys = asArray(dismissed)?.every((key) => typeof key === "string") ?? false;
  return version === 1 && asFinite(introducedAt) !== null && hasKeys;
}

export function createThoughtSuggestionsRecord(storage: RecordStorage) {
  const record = createStrictRecord<ThoughtSuggestions | null>({
    key: THOUGHT_SUGGESTIONS_STORAGE_KEY,
    invalidCode: "Invalid thought suggestions",
    isExpendable: true,
    empty: () => null,
    parse: (stored) => (isThoughtSuggestions(stored) ? stored : null),
    storage,
  });
  return {
    /** The first load on a device makes the record. */
    async load(now: number): Promise<ThoughtSuggestions> {
      const fresh: ThoughtSuggestions = { version: 1, introducedAt: now, dismissed: [] };
      // A stored record wins over the fresh one, so a later load does not move introducedAt
      // forward and shut out older thoughts.
      return (await record.update((stored) => stored ?? fresh)) ?? fresh;
    },
    save: (suggestions: ThoughtSuggestions) => record.write(suggestions),
  };
}
