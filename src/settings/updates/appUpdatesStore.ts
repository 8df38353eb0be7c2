/*
 * Runs the update check with its timers and publishes the outcome as one signal. start restores
 * what was stored and then follows the app's activity: a change passes through followFront, which
 * aborts a check when the app is left, judges again and reschedules. refresh fetches the policy
 * and sets the time of the next check; judge derives the flags from policy, installed version and
 * deferral. Before start, refresh, defer and openStore return without doing anything.
 */
import { createShared } from "@/core/async/shared";
import { changeFields, createSignal, type ReadonlySignal } from "@/core/state/signal";
import { getAppActivity, onAppActivityChange } from "@/platform/appState";
import { installedAppVersion, storePlatform } from "@/platform/installedApp";
import { appUpdateApiUrl, fetchAppUpdate, openAppUpdateStore } from "./appUpdateClient";
import {
  type AppUpdate,
  isUpdateAvailable,
  isUpdateReminderDue,
  isUpdateRequired,
  UPDATE_CHECK_INTERVAL_MS,
  UPDATE_REMINDER_DELAY_MS,
} from "./appUpdatePolicy";
import {
  loadAppUpdateCache,
  loadUpdateDeferral,
  saveAppUpdateCache,
  saveUpdateDeferral,
} from "./appUpdateStorage";

const RETRY_DELAY_MS = 15 * 60_000;
/**
 * setTimeout holds its delay in a signed 32-bit number, and a longer one would fire at once. A
 * capped timer just wakes judge early, which sets the next.
 */
const LONGEST_TIMER_MS = 2_147_483_647;

interface State {
  /**
   * Null before the first answer as well as when the platform has no policy.
   */
  update: AppUpdate | null;
  isAvailable: boolean;
  isRequired: boolean;
  isReminderDue: boolean;
  checking: boolean;
  checkFailed: boolean;
  opening: boolean;
  /** The last failure of putting the reminder off, or of opening the store. */
  error: "storage" | "store" | null;
}

/** Keeps the maker's policy of updates current while the app is in front. */
export function createAppUpdates() {
  const endpoint = appUpdateApiUrl();
  const platform = storePlatform();
  const installedVersion = installedAppVersion();

  let isRunning = false;
  let hasChecked = false;
  /** Null until it is known; the reminder stays quiet meanwhile. */
  let deferredUntil: number | null = null;
  // Zero lies in the past, so the first check is due as soon as the app is in front.
  let nextCheckAt = 0;
  let request: AbortController | null = null;
  let checkTimer: ReturnType<typeof setTimeout> | undefined;
  let deferralTimer: ReturnType<typeof setTimeout> | undefined;

  const isInFront = () => isRunning && getAppActivity() === "active";
  // updates is declared further down, so nothing may call this before that line has run.
  const patch = (change: Partial<State>) => changeFields<AppUpdates>(updates, change);

  /** Publishes what follows from the policy now, and comes back when the deferral ends. */
  function judge(update = updates.get().update) {
    // One reading of the clock serves the flag and the timer, so a deferral can't end unnoticed
    // between them.
    const now = Date.now();
    patch({
      update,
      isAvailable: isUpdateAvailable(update, installedVersion),
      isRequired: isUpdateRequired(update, installedVersion),
      isReminderDue:
        isInFront() &&
        deferredUntil !== null &&
        isUpdateReminderDue(update, installedVersion, deferredUntil, now),
    });
    clearTimeout(deferralTimer);
    const wait = (deferredUntil ?? 0) - now;
    if (isInFront() && wait > 0) deferralTimer = setTimeout(() => judge(), Math.min(wait, LONGEST_TIMER_MS));
  }

  function scheduleCheck() {
    clearTimeout(checkTimer);
    // After a failure at 10:00 the next check is due at 10:15: back in front at 10:05 it waits ten
    // minutes, at 10:20 it runs at once.
    if (endpoint && isInFront()) checkTimer = setTimeout(refresh, Math.max(0, nextCheckAt - Date.now()));
  }

  const refresh = createShared(async (): Promise<void> => {
    if (!endpoint || !isInFront()) return;
    const { signal } = (request = new AbortController());
    patch({ checking: true, checkFailed: false });
    try {
      const update = await fetchAppUpdate(endpoint, platform, signal);
      // An answer may already be in when the abort comes. Throwing sends it down the path of an
      // aborted check, so it is neither judged nor stored.
      if (signal.aborted) throw new Error("The answer came after the app was left");
      // From here on a slow cache read can't replace the fresh answer.
      hasChecked = true;
      nextCheckAt = Date.now() + UPDATE_CHECK_INTERVAL_MS;
      judge(update);
      // Not awaited: a slow or failed write neither delays the check nor makes it fail.
      saveAppUpdateCache(endpoint, platform, update).catch(ignore);
    } catch {
      nextCheckAt = Date.now() + RETRY_DELAY_MS;
      // Only leaving the app aborts; a server that stays silent is a failure like any other.
      patch({ checkFailed: !signal.aborted });
    }
    patch({ checking: false });
    // Replaces the old timer after a check by hand too, and sets none when the app is no longer in
    // front.
    scheduleCheck();
  });

  async function defer(): Promise<void> {
    if (!endpoint || !isRunning) return;
    // Set in memory before the write, so the reminder goes at once and stays away for this run
    // even if storing fails.
    deferredUntil = Date.now() + UPDATE_REMINDER_DELAY_MS;
    patch({ error: null });
    const saving = saveUpdateDeferral(endpoint, deferredUntil);
    judge();
    await saving.catch(() => patch({ error: "storage" }));
  }

  async function openStore(): Promise<void> {
    const { update, opening, isAvailable, isRequired } = updates.get();
    if (!update || opening || !isInFront() || !(isAvailable || isRequired)) return;
    patch({ opening: true, error: null });
    // The second handler covers only the opening. Once the store has opened, defer counts that as
    // an answer to the reminder and reports its own storage error.
    await openAppUpdateStore(update.storeUrl, platform).then(defer, () => patch({ error: "store" }));
    patch({ opening: false });
  }

  /** What was stored only bridges the time until something newer is known. */
  function restore(url: string) {
    loadAppUpdateCache(url, platform).then((update) => hasChecked || judge(update), ignore);
    loadUpdateDeferral(url).then((until) => {
      // The user may put the reminder off before this read is done; that newer time must win. If
      // the read fails, the value stays null and the reminder quiet.
      deferredUntil ??= until;
      judge();
    }, ignore);
  }

  function followFront() {
    if (!isInFront()) request?.abort();
    judge();
    scheduleCheck();
  }

  function start(): () => void {
    isRunning = true;
    if (endpoint) restore(endpoint);
    // The app is usually in front already, and no change of activity would announce that.
    followFront();
    const stopListening = onAppActivityChange(followFront);
    return () => {
      // Must come first: followFront then sees the app as not in front, aborts the request and
      // clears both timers.
      isRunning = false;
      stopListening();
      followFront();
    };
  }

  const updates = createSignal<AppUpdates>({
    update: null,
    isAvailable: false,
    isRequired: false,
    isReminderDue: false,
    checking: false,
    checkFailed: false,
    opening: false,
    error: null,
    canCheck: endpoint !== null,
    installedVersion,
    refresh,
    defer,
    openStore,
    clearError: () => patch({ error: null }),
  });
  return { updates: updates as ReadonlySignal<AppUpdates>, start };
}

function ignore() {}

export interface AppUpdates extends State {
  /** False without a content server. */
  canCheck: boolean;
  /**
   * Null compares as no version, so no update is ever available or required.
   */
  installedVersion: string | null;
  /** Checks now, or joins the check that is under way. */
  refresh(): Promise<void>;
  /** Holds the reminder back for a week. */
  defer(): Promise<void>;
  openStore(): Promise<void>;
  clearError(): void;
}
