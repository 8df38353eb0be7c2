import type { PropsWithChildren, ReactNode } from "react";

export function AmbientAudioProvider({ children }: PropsWithChildren<{ renderHelp: () => ReactNode }>) {
  return children;
}

const ambientAudio = { activateBreakSoundscape() {} };

export function useAmbientAudio() {
  return ambientAudio;
}
