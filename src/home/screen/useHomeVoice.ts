import { useLayoutEffect } from "react";
import { openMenus } from "@/core/dialogs/openMenus";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { createSignal, useSignal } from "@/core/state/signal";
import { useHome } from "@/home/session/useHome";
import { chooseHomeVoice, type HomeVoice, staysOnceShown } from "./homeVoices";
import { useIsAtRest } from "./useIsAtRest";

const waitingVoices = createSignal<readonly HomeVoice[]>([]);
const stayingVoice = createSignal<HomeVoice | null>(null);

function useHomeScene() {
  return {
    isInFront: useHome().isFocused,
    isAtRest: useIsAtRest(),
    isCovered: !useIsTopOverlayScope(null),
    isMenuOpen: useSignal(openMenus, (count) => count > 0),
  };
}

/** Whether the voice would get its turn, for one that finds out only then what it has to say. */
export function useIsHomeVoiceNext(voice: HomeVoice): boolean {
  const waiting = [...useSignal(waitingVoices), voice];
  return chooseHomeVoice(waiting, useSignal(stayingVoice), useHomeScene()) === voice;
}

/** Asks for a turn on home while there is something to say; true while it is this voice's turn. */
export function useHomeVoice(voice: HomeVoice, hasSomethingToSay: boolean): boolean {
  const scene = useHomeScene();
  const chosen = chooseHomeVoice(useSignal(waitingVoices), useSignal(stayingVoice), scene);
  const isSpeaking = hasSomethingToSay && chosen === voice;

  useLayoutEffect(() => {
    if (!hasSomethingToSay) return;
    waitingVoices.set([...waitingVoices.get(), voice]);
    return () => waitingVoices.set(waitingVoices.get().filter((other) => other !== voice));
  }, [hasSomethingToSay, voice]);

  useLayoutEffect(() => {
    if (!isSpeaking || !staysOnceShown(voice)) return;
    stayingVoice.set(voice);
    return () => stayingVoice.set(null);
  }, [isSpeaking, voice]);

  return isSpeaking;
}
