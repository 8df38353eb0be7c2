import { createContext, type PropsWithChildren, use, useLayoutEffect, useState } from "react";
import { useAppPreferences } from "@/core/preferences/AppPreferencesProvider";
import { createSignal, type ReadonlySignal } from "@/core/state/signal";
import { createSignalHook } from "@/core/state/storeContext";
import { useQuranRadioSignal } from "@/sound/radio/QuranRadioProvider";
import { type AmbientAudio, createAmbientAudio } from "./ambientAudio";
import type { AmbientAudioContext } from "./ambientAudioContext";

const AudioContext = createContext<AmbientAudio | null>(null);

export function AmbientAudioProvider({ children }: PropsWithChildren) {
  const radio = useQuranRadioSignal();
  const isFocusOnly = useAppPreferences((preferences) => preferences.ambientAudioFocusOnlyEnabled);
  const [audio] = useState(() => createAmbientAudio(radio));
  // Before the stored mix can start.
  useLayoutEffect(() => audio.setFocusOnly(isFocusOnly), [audio, isFocusOnly]);
  useLayoutEffect(() => audio.start(), [audio]);
  return <AudioContext value={audio}>{children}</AudioContext>;
}

export const useAmbientAudio = createSignalHook(useAmbientAudioSignal);

/** For a view that may stand outside the provider, where there are no sounds: null then. */
export const useOptionalAmbientAudio = createSignalHook<AmbientAudioContext | null>(
  () => use(AudioContext)?.context ?? absent,
);

const absent = createSignal(null);

/** For work that outlives a drawing and needs the sounds as they are then. */
export function useAmbientAudioSignal(): ReadonlySignal<AmbientAudioContext> {
  return useAmbientAudioStore().context;
}

export function useAmbientAudioStore(): AmbientAudio {
  const audio = use(AudioContext);
  if (!audio) throw new Error("Ambient audio controls must be inside AmbientAudioProvider.");
  return audio;
}
