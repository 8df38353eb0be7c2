/*
 * Keeps the playback speed in the view and in storage. The stored value is read once at creation,
 * and each accepted choice is shown first and saved afterwards.
 */
import { asOneOf } from "@/core/parse";
import { changeFields, type Signal } from "@/core/state/signal";
import { createRecord } from "@/core/storage/record";
import type { PlaybackView } from "@/guided/guidedViews";
import { PLAYBACK_RATES } from "./playbackRules";

const storedRate = createRecord<number>({
  key: "@vererazu/guided-content/playback-rate-v1",
  empty: () => 1,
  parse: (stored) => asOneOf(stored, PLAYBACK_RATES),
});

/** The one speed of meditations, audio lessons and videos; their players follow the view. */
export function createPlaybackRate(view: Signal<PlaybackView>) {
  // Once true, the stored speed is dropped even if its read ends later.
  let isChosen = false;
  storedRate.read().then(
    (playbackRate) => isChosen || changeFields(view, { playbackRate }),
    () => undefined,
  );
  return {
    setPlaybackRate(playbackRate: number) {
      if (!PLAYBACK_RATES.includes(playbackRate)) return;
      isChosen = true;
      changeFields(view, { playbackRate });
      // A failed write leaves the chosen speed in force and only raises the flag, which the next
      // successful write lowers.
      storedRate.write(playbackRate).then(
        () => changeFields(view, { rateSaveFailed: false }),
        () => changeFields(view, { rateSaveFailed: true }),
      );
    },
  };
}
