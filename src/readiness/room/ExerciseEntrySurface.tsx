import type { PropsWithChildren } from "react";
import { useTheme } from "react-native-paper";
import { CalmReveal, useCalmRevealPresented } from "@/core/waiting/CalmReveal";
import { useCalmWaitStage } from "@/core/waiting/useCalmWaitStage";
import type { AudioPreparationState } from "@/readiness/guidance/watchAudioPreparation";
import { readinessAccentColors } from "@/readiness/look/exerciseColors";

export function ExerciseEntrySurface({ visible, children }: PropsWithChildren<{ visible: boolean }>) {
  const { dark } = useTheme();
  return (
    <CalmReveal color={readinessAccentColors(dark).icon} ready={visible}>
      {children}
    </CalmReveal>
  );
}

export const useExerciseEntryReady = useCalmRevealPresented;

/** Sound that is slow to load holds the screen back only for a moment; then the screen says so itself. */
export function useExerciseAudioEntryReady(state: AudioPreparationState): boolean {
  const stage = useCalmWaitStage(state === "loading");
  return state !== "loading" || stage !== "quiet";
}
