import { useIsFocused } from "expo-router";
import { useEffect, useEffectEvent } from "react";
import { useAppBackgroundMotionSuppressed } from "@/core/background/backgroundMotion";
import { useScreenAwake } from "@/core/kit/useScreenAwake";
import { onAppActivityChange } from "@/platform/appState";
import { useVererazuSessionCardHidden } from "@/timer/session/focusDisplay";

export interface ExerciseRoomOptions {
  keepAwakeTag: string;
  keepAwake: boolean;
  /** The running timer's card is to stay out of the way. */
  immersive: boolean;
  onBackground(): void;
  onBlur(): void;
}

/** Keeps the rest of the app quiet round a full-screen exercise. Answers whether its screen is in front. */
export function useExerciseRoom(options: ExerciseRoomOptions): boolean {
  const focused = useIsFocused();
  useAppBackgroundMotionSuppressed(focused);
  useVererazuSessionCardHidden(focused && options.immersive);
  useScreenAwake(focused && options.keepAwake, options.keepAwakeTag);

  const onBlur = useEffectEvent(options.onBlur);
  useEffect(() => {
    if (!focused) onBlur();
  }, [focused]);

  const onBackground = useEffectEvent(options.onBackground);
  useEffect(() => onAppActivityChange((activity) => activity === "background" && onBackground()), []);
  return focused;
}
