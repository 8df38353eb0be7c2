import { useLayoutEffect } from "react";
import { useWylaHelpStore } from "@/companion/help/WylaHelpProvider";
import { WylaPageHost } from "@/companion/help/WylaPageHost";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";

/** The one voice through which the help on every page speaks. */
export function WylaVoiceHost() {
  const store = useWylaHelpStore();
  const voice = useCompanionVoice(true);
  // Before the frame is drawn, so that no help element shows an old state.
  useLayoutEffect(() => store?.setVoice(voice), [store, voice]);
  useLayoutEffect(() => () => store?.setVoice(null), [store]);
  return store ? <WylaPageHost store={store} /> : null;
}
