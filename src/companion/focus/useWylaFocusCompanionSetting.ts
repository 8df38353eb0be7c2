/*
 * Keeps the companion's two choices for a settings page and shows a change before it is stored.
 * `confirmed` holds the last settings read or announced, `unsaved` gathers changes that are not
 * stored yet, and the signal is what gets drawn. Until something is confirmed, toggles and tones
 * are ignored and `retry` loads again. A failed write shows the confirmed values once more but
 * keeps the patch, so that `retry` can send it.
 */
import { useEffect, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
import { focusCompanionAudioReady } from "./focusClips";
import {
  currentFocusCompanionSettings,
  defaultWylaFocusTone,
  FOCUS_SETTINGS_LIMIT_MS,
  type FocusCompanionSettings,
  loadFocusCompanionSettings,
  subscribeFocusCompanionSettings,
  updateFocusCompanionPreferences,
  type WylaFocusTone,
} from "./focusCompanionSettings";

const inTime = <T>(work: Promise<T>) => waitForNativeOperation(work, { timeoutMs: FOCUS_SETTINGS_LIMIT_MS });

interface Choices {
  enabled: boolean;
  tone: WylaFocusTone;
}

const UNREAD: Choices = { enabled: false, tone: defaultWylaFocusTone };

function choicesOf({ isWylaFocusCompanionEnabled: enabled, tone }: FocusCompanionSettings): Choices {
  return { enabled, tone };
}

function createFocusCompanionSetting() {
  const held = currentFocusCompanionSettings();
  let confirmed = held && choicesOf(held);
  /** What has not been stored yet goes with the next write. */
  let unsaved: Partial<Choices> = {};
  // Without settings in memory the page starts with the `UNREAD` values and isn't ready until the
  // load ends, even if it ends in failure.
  const state = createSignal({ ...(confirmed ?? UNREAD), ready: confirmed !== null, failed: false });
  const beginWrite = createLatest();

  function adopt(settings: FocusCompanionSettings) {
    confirmed = choicesOf(settings);
    state.set({ ...confirmed, ready: true, failed: false });
  }

  function load() {
    if (confirmed) return;
    changeFields(state, { ready: false, failed: false });
    // If the subscription confirms settings while this runs, they win over the result and over a
    // failure.
    inTime(loadFocusCompanionSettings()).then(
      (settings) => confirmed ?? adopt(settings),
      () => confirmed ?? changeFields(state, { ready: true, failed: true }),
    );
  }

  function write(choice: Partial<Choices>) {
    // Only the newest write may settle the state. If he is switched off and the tone changed at
    // once, a failure of the first write must not undo what the second shows.
    const isLatest = beginWrite();
    unsaved = { ...unsaved, ...choice };
    changeFields(state, { ...unsaved, failed: false });
    const { enabled, tone } = unsaved;
    // `enabled` is compared with undefined because false is a real choice and has to reach the
    // patch.
    const patch = {
      ...(enabled !== undefined && { isWylaFocusCompanionEnabled: enabled }),
      ...(tone && { tone }),
    };
    inTime(updateFocusCompanionPreferences(patch)).then(
      () => isLatest() && (unsaved = {}),
      () => isLatest() && changeFields(state, { ...(confirmed ?? UNREAD), failed: true }),
    );
  }

  return {
    state,
    start() {
      load();
      return subscribeFocusCompanionSettings(adopt);
    },
    /** Whether he speaks of his own accord in a cycle. */
    toggle() {
      if (confirmed) write({ enabled: !state.get().enabled });
    },
    setTone(tone: WylaFocusTone) {
      if (confirmed && tone !== state.get().tone) write({ tone });
    },
    retry() {
      // After a failed write the signal shows the old values, so the wish itself must come from
      // `unsaved`.
      if (!confirmed) load();
      else write(Object.keys(unsaved).length > 0 ? unsaved : { enabled: state.get().enabled });
    },
  };
}

/** Wyla's company in focus, for the settings: a choice shows at once, and goes back if it can't be kept. */
export function useWylaFocusCompanionSetting() {
  const [setting] = useState(createFocusCompanionSetting);
  useEffect(() => setting.start(), [setting]);
  const { toggle, setTone, retry } = setting;
  return { available: focusCompanionAudioReady, ...useSignal(setting.state), toggle, setTone, retry };
}
