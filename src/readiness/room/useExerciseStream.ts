import { useEffect } from "react";
import { useAmbientAudioSignal } from "@/sound/mixer/AmbientAudioProvider";

/** Lets a soft stream run beside an exercise for as long as `isOn`, if nothing else plays. */
export function useExerciseStream(isOn: boolean): void {
  const sounds = useAmbientAudioSignal();
  useEffect(() => {
    const giveWay = isOn ? sounds.get().activateReadinessSoundscape() : null;
    return () => giveWay?.();
  }, [isOn, sounds]);
}
