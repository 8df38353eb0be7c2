import first from "@assets/sounds/companion/wyla_pop_out_1.wav";
import second from "@assets/sounds/companion/wyla_pop_out_2.wav";
import third from "@assets/sounds/companion/wyla_pop_out_3.wav";
import { getAppActivity } from "@/platform/appState";
import { followScreenReader } from "@/platform/screenReader";
import { playOnce } from "@/readiness/guidance/playOnce";
import { isAudioCaptureActive } from "@/sound/session/audioSession";
import { isRecitationActive, subscribeRecitationPlayback } from "@/sound/session/recitationPolicy";

const POPS = [first, second, third];

let turn = -1;

const maySound = () => getAppActivity() === "active" && !isAudioCaptureActive() && !isRecitationActive();

/** Each pop has a player of its own, so quick ones overlap. */
export async function playThoughtBubblePop(): Promise<void> {
  if (!maySound()) return;
  turn = (turn + 1) % POPS.length;
  const source = POPS[turn]!;
  if ((await mayScreenReaderSpeak()) || !maySound()) return;
  let stop = () => {};
  const onOver = subscribeRecitationPlayback(() => stop());
  stop = playOnce(source, { volume: 0.3, limitMs: 2000, mayStart: maySound, onOver });
}

function mayScreenReaderSpeak(): Promise<boolean> {
  let stopFollowing = () => {};
  return new Promise<boolean>((resolve) => {
    stopFollowing = followScreenReader(resolve, () => resolve(true));
  }).finally(() => stopFollowing());
}
