/*
 * Keeps the help settings and the list of heard keys, both in memory and in the key-value store,
 * with one instance for the whole app. Until the stored record has been read, an update changes
 * the state at once and is remembered; the read then replays such updates over the record and
 * saves the result. Later updates are saved directly, through a queue. While no read has succeeded
 * nothing is written, so an unreadable record is not replaced by defaults.
 */
import { useEffect, useState } from "react";
import { createQueue } from "@/core/async/queue";
import { createShared } from "@/core/async/shared";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { clamp } from "@/core/clamp";
import { createSignal, useSignal } from "@/core/state/signal";
import { type KeyValueStore, keyValueStore } from "@/platform/keyValue";

const KEY = "@vererazu/wyla-help/preferences-v1";
const HEARD_LIMIT = 64;
const READ_LIMIT_MS = 2500;

export interface WylaHelpPreferences {
  showInPages: boolean;
  tuck: { side: "left" | "right"; y: number } | null;
  /** What the user has heard or seen, oldest first. */
  heard: readonly string[];
}

type Updater = (preferences: WylaHelpPreferences) => WylaHelpPreferences;

export const defaultWylaHelpPreferences: WylaHelpPreferences = { showInPages: true, tuck: null, heard: [] };

export function parseWylaHelpPreferences(text: string | null): WylaHelpPreferences {
  try {
    // Text that is not JSON throws here, and so does the JSON value null, which can't be
    // destructured; both end in the defaults.
    const { showInPages, tuck, heard } = JSON.parse(text ?? "");
    // A wrong side or a y that is not a finite number drops the whole tuck, but a finite y out of
    // range is clamped: 7 becomes 1.
    const isTuck = (tuck?.side === "left" || tuck?.side === "right") && Number.isFinite(tuck.y);
    return {
      showInPages: showInPages !== false,
      tuck: isTuck ? { side: tuck.side, y: clamp(tuck.y, 0, 1) } : null,
      heard: Array.isArray(heard) ? heard.filter((key) => typeof key === "string").slice(-HEARD_LIMIT) : [],
    };
  } catch {
    return defaultWylaHelpPreferences;
  }
}

function apply(preferences: WylaHelpPreferences, updater: Updater): WylaHelpPreferences {
  const next = updater(preferences);
  // A Set keeps the first position of a key, so adding "old" to ["old", "hint:plan"] changes
  // nothing. Beyond the limit the oldest keys are dropped.
  return { ...next, heard: [...new Set(next.heard)].slice(-HEARD_LIMIT) };
}

/** A change shows at once, but nothing is written before the stored record has been read. */
export function createHelpPreferences(storage: Pick<KeyValueStore, "getItem" | "setItem">) {
  const state = createSignal<WylaHelpPreferences | null>(null);
  const queue = createQueue();
  /** The changes made before the read has answered; null once it has. */
  let early: Updater[] | null = [];
  const save = (preferences: WylaHelpPreferences) =>
    queue(() => storage.setItem(KEY, JSON.stringify(preferences)));

  const read = createShared(async () => {
    const stored = parseWylaHelpPreferences(await storage.getItem(KEY));
    // Nothing is awaited from here to the end, so no update can slip in between the replay and the
    // switch to direct saving.
    const overtaken = early ?? [];
    const preferences = overtaken.reduce(apply, stored);
    early = null;
    if (overtaken.length > 0) save(preferences).catch(() => undefined);
    state.set(preferences);
    return preferences;
  });

  async function update(updater: Updater): Promise<void> {
    const next = apply(state.get() ?? defaultWylaHelpPreferences, updater);
    // Keeps the function and not its result, because the result rests on the defaults. An updater
    // may therefore run twice and must have no side effects.
    early?.push(updater);
    const saved = early ? undefined : save(next);
    // Listeners hear of the change before the write is done. If the write fails, the caller's
    // promise rejects but the state keeps the change.
    state.set(next);
    await saved;
  }

  return { state, update, load: async () => state.get() ?? read() };
}

const preferences = createHelpPreferences(keyValueStore);

export const currentWylaHelpPreferences = preferences.state.get;
export const subscribeWylaHelpPreferences = preferences.state.subscribe;
export const loadWylaHelpPreferences = preferences.load;
export const updateWylaHelpPreferences = preferences.update;

/** If it can't be written, it still counts for this run. */
export function markWylaHeard(key: string): void {
  if (currentWylaHelpPreferences()?.heard.includes(key)) return;
  updateWylaHelpPreferences((now) => ({ ...now, heard: [...now.heard, key] })).catch(() => undefined);
}

/** The defaults stand in for a record that can't be read in time. */
export function useWylaHelpPreferences() {
  const held = useSignal(preferences.state);
  const [hasGivenUp, setGivenUp] = useState(false);
  useEffect(() => {
    waitForNativeOperation(loadWylaHelpPreferences(), { timeoutMs: READ_LIMIT_MS }).catch(() =>
      setGivenUp(true),
    );
  }, []);
  return {
    preferences: held ?? defaultWylaHelpPreferences,
    ready: held !== null || hasGivenUp,
    update: updateWylaHelpPreferences,
  };
}
