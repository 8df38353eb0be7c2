import { useEffect, useRef, useState } from "react";
import type { WylaHelpStore } from "@/companion/help/helpStore";
import { useWylaHelpVoice } from "@/companion/help/useWylaHelpVoice";
import { useSignal } from "@/core/state/signal";
import { getAppActivity } from "@/platform/appState";
import { focusCompanionRecording } from "./focusClips";
import { createFocusSettingsHolder } from "./focusSettingsHolder";
import { type FocusSnapshot, focusTapCue, focusTapEntry } from "./focusTapCue";

const TAP_GAP_MS = 800;
const LEDGER_LIMIT = 256;

/** What home tells the companion beside the timer. He speaks only when asked, so he lets most of it pass. */
export interface FocusCompanionHandle {
  /** The callback starts the round. */
  requestStart(start: () => void): void;
  /** The user is about to leave a running round. */
  rescue(isEnding?: boolean): void;
  completed(cycleSeed: number | null, round: number, final: boolean, inForeground: boolean): void;
  abandon(): void;
}

/** The state behind the companion by the pot. The timer is read when needed, so that its ticks draw nothing. */
export function useFocusCompanion(store: WylaHelpStore, isShown: boolean, readSnapshot: () => FocusSnapshot) {
  const voice = useWylaHelpVoice(store);
  const [holder] = useState(createFocusSettingsHolder);
  useEffect(() => holder.start(), [holder]);
  // Only then: the settings' page must hear itself of a change that could not be saved.
  useEffect(() => (isShown ? holder.claim() : undefined), [holder, isShown]);
  const { settings, ready, failed } = useSignal(holder.state);
  const lastTapAt = useRef(-Infinity);

  /** Speaks a word of encouragement and answers its written form; during one it silences him. */
  function encourageInSheet(): string | null {
    const snapshot = readSnapshot();
    const { cycleSeed, round } = snapshot;
    const held = holder.state.get();
    if (!held.loaded || cycleSeed === null || getAppActivity() !== "active") return null;
    if (voice.active) {
      voice.stop();
      return null;
    }
    const now = Date.now();
    if (now >= lastTapAt.current && now - lastTapAt.current < TAP_GAP_MS) return null;
    lastTapAt.current = now;

    const { ledger, tone } = held.settings;
    const history = ledger.cycleSeed === cycleSeed ? ledger.handled : [];
    const cue = focusTapCue(snapshot, history, now);
    if (!cue) return null;
    const clip = focusCompanionRecording(tone, cue);
    voice.play(clip);
    const handled = [...history, focusTapEntry(round, now, cue)].slice(-LEDGER_LIMIT);
    holder.update((current) => ({ ...current, ledger: { ...current.ledger, cycleSeed, handled } }));
    return clip.transcript;
  }

  const controller: FocusCompanionHandle = {
    requestStart: (start) => start(),
    rescue() {},
    completed() {},
    abandon: voice.stop,
  };
  return { controller, voice, settings, ready, failed, retry: holder.retry, encourageInSheet };
}
