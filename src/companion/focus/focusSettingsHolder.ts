/*
 * Holds the settings in a signal while a view is there, and writes each change made through it to
 * storage. Starting subscribes to the stored record and loads it; claiming makes this the place
 * through which changes from elsewhere go. Until a record has arrived, updates are refused, so the
 * defaults can't overwrite what is stored. A change shows at once, before its write has finished.
 */
import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal } from "@/core/state/signal";
import {
  claimFocusCompanionSettings,
  FOCUS_SETTINGS_LIMIT_MS,
  type FocusCompanionSettings,
  initialFocusCompanionSettings,
  loadFocusCompanionSettings,
  saveFocusCompanionSettings,
  subscribeFocusCompanionSettings,
} from "./focusCompanionSettings";

/** Keeps the live settings for the view by the pot; changes from elsewhere pass through it. */
export function createFocusSettingsHolder() {
  /** `ready` without `loaded`: the defaults stand in, and nothing is written. */
  const state = createSignal({
    settings: initialFocusCompanionSettings(),
    loaded: false,
    ready: false,
    failed: false,
  });
  // Written objects come back through the subscription. Skipping them by identity keeps a slow
  // older write from replacing a newer state.
  const ownWrites = new WeakSet<FocusCompanionSettings>();
  const beginWrite = createLatest();
  const beginLoad = createLatest();

  function adopt(settings: FocusCompanionSettings) {
    if (!ownWrites.has(settings)) state.set({ settings, loaded: true, ready: true, failed: false });
  }

  function load() {
    const isLatest = beginLoad();
    // A read no longer counts once another load has begun or a record has arrived by way of the
    // subscription.
    const isWanted = () => isLatest() && !state.get().loaded;
    // An answer after the limit is still taken.
    const read = loadFocusCompanionSettings().then((settings) => isWanted() && adopt(settings));
    waitForNativeOperation(read, { timeoutMs: FOCUS_SETTINGS_LIMIT_MS }).catch(
      () => isWanted() && changeFields(state, { ready: true, failed: true }),
    );
  }

  // False tells the caller that nothing was changed or written.
  function update(change: (settings: FocusCompanionSettings) => FocusCompanionSettings): boolean {
    if (!state.get().loaded) return false;
    const settings = change(state.get().settings);
    ownWrites.add(settings);
    changeFields(state, { settings });
    const isLatest = beginWrite();
    // Just the latest write may set the flag. A failure leaves the new settings in the signal;
    // they are not rolled back.
    const tell = (failed: boolean) => () => isLatest() && changeFields(state, { failed });
    waitForNativeOperation(saveFocusCompanionSettings(settings), { timeoutMs: FOCUS_SETTINGS_LIMIT_MS }).then(
      tell(false),
      tell(true),
    );
    return true;
  }

  return {
    state,
    update,
    retry() {
      // With a record loaded, this writes the current settings again; without one, it loads anew.
      if (update((settings) => settings)) return;
      changeFields(state, { ready: false, failed: false });
      load();
    },
    claim: () =>
      claimFocusCompanionSettings({ get: () => (state.get().loaded ? state.get().settings : null), update }),
    /** Follows them until the returned function is called. */
    start() {
      const unsubscribe = subscribeFocusCompanionSettings(adopt);
      load();
      return () => {
        // Taking a new turn in both makes answers still under way count as outdated, so they no
        // longer touch the state.
        beginLoad();
        beginWrite();
        unsubscribe();
      };
    },
  };
}
