import { ReadinessCompanion } from "@/companion/floating/ReadinessCompanion";
import { useWylaHelpPreferences } from "@/companion/help/helpPreferences";
import { useCompanionVoice } from "@/companion/voice/useCompanionVoice";

/** Wyla on the sheet of the kept thoughts. A tap makes him tell what to do with them. */
export function ReviewCompanion({ active }: { active: boolean }) {
  const { preferences, ready } = useWylaHelpPreferences();
  const isShown = active && ready && preferences.showInPages;
  const voice = useCompanionVoice(isShown);
  return <ReadinessCompanion active={isShown} cue="review" placement="vault" voice={voice} />;
}
