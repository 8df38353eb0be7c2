import { useEffect } from "react";
import { useWylaHelpVoice } from "@/companion/help/useWylaHelpVoice";
import { useWylaHelpStore } from "@/companion/help/WylaHelpProvider";
import { canAnnouncePrayers, prayerRecording } from "@/prayer/spoken/prayerRecording";

/** Lets the companion say one reminder as he would during focus; it ends when it is no longer `wanted`. */
export function usePrayerPreview(wanted: boolean) {
  const { muted, active, play, stop } = useWylaHelpVoice(useWylaHelpStore());
  useEffect(() => (wanted ? stop : undefined), [stop, wanted]);
  return {
    available: canAnnouncePrayers,
    muted,
    playing: active,
    play: () => play(prayerRecording("asr")),
    stop,
  };
}
