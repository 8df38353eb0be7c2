import { useEffect, useState } from "react";
import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal, useSignal } from "@/core/state/signal";
import {
  currentFocusCompanionSettings,
  defaultWylaFocusTone,
  FOCUS_SETTINGS_LIMIT_MS,
  type FocusCompanionSettings,
  loadFocusCompanionSettings,
  setFocusCompanionTone,
  subscribeFocusCompanionSettings,
  type WylaFocusTone,
} from "./focusCompanionSettings";

const inTime = <T>(work: Promise<T>) => waitForNativeOperation(work, { timeoutMs: FOCUS_SETTINGS_LIMIT_MS });

function createToneSetting() {
  let confirmed = currentFocusCompanionSettings()?.tone ?? null;
  let unsaved: WylaFocusTone | null = null;
  const state = createSignal({
    tone: confirmed ?? defaultWylaFocusTone,
    ready: confirmed !== null,
    failed: false,
  });
  const beginWrite = createLatest();

  function adopt({ tone }: FocusCompanionSettings) {
    confirmed = tone;
    state.set({ tone, ready: true, failed: false });
  }

  function load() {
    if (confirmed) return;
    changeFields(state, { ready: false, failed: false });
    inTime(loadFocusCompanionSettings()).then(
      (settings) => confirmed ?? adopt(settings),
      () => confirmed ?? changeFields(state, { ready: true, failed: true }),
    );
  }

  function write(tone: WylaFocusTone) {
    const isLatest = beginWrite();
    unsaved = tone;
    changeFields(state, { tone, failed: false });
    inTime(setFocusCompanionTone(tone)).then(
      () => isLatest() && (unsaved = null),
      () => isLatest() && changeFields(state, { tone: confirmed ?? defaultWylaFocusTone, failed: true }),
    );
  }

  return {
    state,
    start() {
      load();
      return subscribeFocusCompanionSettings(adopt);
    },
    setTone(tone: WylaFocusTone) {
      if (confirmed && tone !== state.get().tone) write(tone);
    },
    retry: () => (confirmed ? write(unsaved ?? confirmed) : load()),
  };
}

/** The tone, for the settings: a choice shows at once, and goes back if it can't be kept. */
export function useWylaFocusCompanionSetting() {
  const [setting] = useState(createToneSetting);
  useEffect(() => setting.start(), [setting]);
  return { ...useSignal(setting.state), setTone: setting.setTone, retry: setting.retry };
}
