import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import { createGuidanceMute } from "./guidanceMute";

/** The switch of the spoken guidance, read anew whenever the screen comes to the front. */
export function useGuidanceMute(focused: boolean) {
  const [mute] = useState(createGuidanceMute);
  useEffect(() => (focused ? mute.read() : undefined), [focused, mute]);
  const { toggleMuted, continueSilent, dismissError } = mute;
  return { ...useSignal(mute.state), toggleMuted, continueSilent, dismissError };
}
