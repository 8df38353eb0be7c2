/*
 * Plays a short pop if neither a screen reader nor the caller's own condition speaks against it.
 * The sound itself runs through `playOnce`.
 */
import { followScreenReader } from "@/platform/view/screenReader";
import { subscribeRecitationPlayback } from "@/sound/session/recitationPolicy";
import first from "@assets/sounds/companion/wyla_pop_out_1.wav";
import second from "@assets/sounds/companion/wyla_pop_out_2.wav";
import third from "@assets/sounds/companion/wyla_pop_out_3.wav";
import { playOnce } from "./playOnce";

export const POP_SOUNDS = [first, second, third];

/** Never over a screen reader's voice, and cut off when a recitation starts. */
export async function playPop(source: number, volume: number, maySound: () => boolean): Promise<void> {
  // `maySound` is asked after the wait, since things may have changed meanwhile, and again by
  // `playOnce` once the sound has loaded.
  if ((await mayScreenReaderSpeak()) || !maySound()) return;
  // Filled in last: `playOnce` needs the unsubscribe function as `onOver`, so the subscription
  // comes first and its callback looks `stop` up when called.
  let stop = () => {};
  const onOver = subscribeRecitationPlayback(() => stop());
  stop = playOnce(source, { volume, limitMs: 2000, mayStart: maySound, onOver });
}

function mayScreenReaderSpeak(): Promise<boolean> {
  let stopFollowing = () => {};
  return new Promise<boolean>((resolve) => {
    // The first answer counts, and the second callback answers true, which means silence.
    // `finally` runs after the assignment, even if the answer came at once.
    stopFollowing = followScreenReader(resolve, () => resolve(true));
  }).finally(() => stopFollowing());
}
