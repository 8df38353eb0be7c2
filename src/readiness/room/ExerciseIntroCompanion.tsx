/*
 * Joins the companion figure of an exercise to its spoken introduction. The figure gets
 * `figureVoice` rather than the plain voice, so that a tap on it counts as the attempt.
 */
import { useIsFocused } from "expo-router";
import type { CompanionPlacement } from "@/companion/floating/companionSpot";
import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";
import { type IntroCue, useCompanionIntro } from "./useCompanionIntro";

interface Props {
  cue: IntroCue;
  available: boolean;
  placement?: CompanionPlacement;
}

/** Wyla at the edge of an exercise, with a voice of his own. */
export function ExerciseIntroCompanion({ cue, available, placement = "setup" }: Props) {
  const focused = useIsFocused();
  const active = focused && available;
  const voice = useCompanionVoice(active);
  // `focused` goes along besides `active` because a change of focus allows a new attempt, while a
  // change of `available` alone does not.
  const { figureVoice } = useCompanionIntro(cue, voice, active, focused);
  return <ReadinessCompanion active={active} cue={cue} placement={placement} voice={figureVoice} />;
}
