import type { PropsWithChildren, ReactNode } from "react";
import type { AmbientAudioContext } from "./ambientAudioContext";

export function AmbientAudioProvider({ children }: PropsWithChildren<{ renderHelp: () => ReactNode }>) {
  return children;
}

const ambientAudio: AmbientAudioContext = {
  isReady: false,
  activeSounds: {},
  activeCount: 0,
  isMuted: false,
  isPlaying: false,
  isRadioPlaying: false,
  isListeningPaused: false,
  isPanelVisible: false,
  autoplayHint: null,
  openPanel() {},
  revealAutoplayHint() {},
  dismissAutoplayHint() {},
  changeVolume() {},
  setMuted() {},
  toggleListeningPause: () => false,
  stopAllSounds() {},
  activateBreakSoundscape() {},
  activateReadinessSoundscape: () => null,
  setAmbientDucked() {},
  setFocusSessionActive() {},
  setTimerAlarmEndAt() {},
  commandSnapshot: () => ({ sounds: [], active: {}, volume: 0, muted: false }),
  findCommandSound: () => ({ issue: "catalog_loading" }),
  commandSoundTitle: () => null,
  commandSoundIssue: () => "not_found",
  selectSound: async () => false,
};

/** Without a choice the component draws again at every change; choose the value it shows where it shows one. */
export function useAmbientAudio(): AmbientAudioContext;
export function useAmbientAudio<T>(choose: (audio: AmbientAudioContext) => T): T;
export function useAmbientAudio(choose: (audio: AmbientAudioContext) => unknown = (audio) => audio) {
  return choose(ambientAudio);
}
