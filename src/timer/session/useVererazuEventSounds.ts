import { useEffect, useRef } from "react";
import type { TimerSoundCue } from "@/timer/engine/vererazuTimer";
import { createTimerEventSounds } from "./timerEventSounds";

/** For the timer's own screen: the players live as long as it does. */
export function useVererazuEventSounds() {
  const sounds = useRef<ReturnType<typeof createTimerEventSounds> | null>(null);
  useEffect(() => {
    const created = createTimerEventSounds();
    sounds.current = created;
    return () => {
      sounds.current = null;
      created.dispose();
    };
  }, []);
  return {
    play: (cue: TimerSoundCue) => sounds.current?.play(cue),
    stop: () => sounds.current?.stop(),
  };
}
