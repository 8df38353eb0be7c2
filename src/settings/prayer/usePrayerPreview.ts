import { useEffect, useState, useSyncExternalStore } from "react";
import { useWylaHelpStore } from "@/companion/entry";
import { prayerRecording } from "@/prayer/spoken/prayerRecording";

const noChanges = () => () => {};

/** Lets the companion say one reminder as he would during focus; it ends when it is no longer `wanted`. */
export function usePrayerPreview(wanted: boolean) {
  const store = useWylaHelpStore();
  const [owner] = useState(() => Symbol("prayer-preview"));
  const subscribe = store?.subscribe ?? noChanges;
  const muted = useSyncExternalStore(subscribe, () => store?.get().voice?.muted ?? true);
  const playing = useSyncExternalStore(subscribe, () => {
    const now = store?.get();
    return now?.owner === owner && Boolean(now.voice?.speaking || now.voice?.pending);
  });
  useEffect(() => (wanted ? () => store?.stop(owner) : undefined), [owner, store, wanted]);

  const { source, duration } = prayerRecording("asr");
  return {
    /** It takes the companion, and a recording of him. */
    available: store !== null && source !== null,
    muted,
    playing,
    play: () => source !== null && store?.play(owner, { source, duration }, false, false),
    stop: () => store?.stop(owner),
  };
}
