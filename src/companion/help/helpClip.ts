import { type Clip, createClip } from "@/companion/voice/clip";
import { wylaHelp } from "@/core/texts/app/wylaHelp";
import { HELP_CUE_SECONDS, type WylaHelpCue } from "./helpCues";

export function helpClip(cue: WylaHelpCue): Clip {
  // The exercises' tab introduces itself with the same words.
  const file = cue === "readiness_overview" ? "intro_readiness_tab" : cue;
  return createClip(`companion/${file}`, HELP_CUE_SECONDS[cue], wylaHelp.transcripts[cue]);
}
