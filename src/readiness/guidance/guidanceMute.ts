import { createLatest } from "@/core/async/latest";
import { waitForNativeOperation } from "@/core/async/waitForNativeOperation";
import { changeFields, createSignal } from "@/core/state/signal";
import { createStoredSwitch } from "@/core/storage/storedSwitch";

const READ_LIMIT_MS = 2500;

const stored = createStoredSwitch("@vererazu/mental-exercises/guidance-muted-v1", false);
export const loadGuidanceMuted = stored.read;
export const saveGuidanceMuted = stored.write;

export interface GuidanceMuteState {
  /** The switch is on, or the user goes on without sound in this room. */
  muted: boolean;
  /** The switch was read, given up on, or set. */
  settled: boolean;
  saveFailed: boolean;
}

/** One room's view of the switch that silences the spoken guidance of all exercises. */
export function createGuidanceMute() {
  const state = createSignal<GuidanceMuteState>({ muted: false, settled: false, saveFailed: false });
  const begin = createLatest();
  let continuesSilently = false;

  return {
    state,
    /** Reads the switch, each time the room comes to the front. Answers the function for leaving it. */
    read(): () => void {
      const isLatest = begin();
      const settle = (muted: boolean, saveFailed: boolean) =>
        isLatest() && changeFields(state, { muted: muted || continuesSilently, settled: true, saveFailed });
      changeFields(state, { settled: continuesSilently });
      waitForNativeOperation(loadGuidanceMuted(), { timeoutMs: READ_LIMIT_MS }).then(
        (muted) => settle(muted, false),
        // Better silent than speaking against a choice that could not be read.
        () => settle(true, true),
      );
      return () => void begin();
    },
    toggleMuted(): void {
      const isLatest = begin();
      const muted = !state.get().muted;
      continuesSilently = false;
      changeFields(state, { muted, settled: true, saveFailed: false });
      saveGuidanceMuted(muted).catch(() => isLatest() && changeFields(state, { saveFailed: true }));
    },
    /** For this room only; never stored. */
    continueSilent(): void {
      continuesSilently = true;
      changeFields(state, { muted: true, settled: true });
    },
    dismissError: () => changeFields(state, { saveFailed: false }),
  };
}
