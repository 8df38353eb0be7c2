import { getAppActivity } from "@/platform/appState";
import { playPop, POP_SOUNDS } from "@/readiness/guidance/playPop";
import { isAudioCaptureActive } from "@/sound/session/audioSession";
import { isRecitationActive } from "@/sound/session/recitationPolicy";

let turn = -1;

const maySound = () => getAppActivity() === "active" && !isAudioCaptureActive() && !isRecitationActive();

/** Each pop has a player of its own, so quick ones overlap. */
export async function playThoughtBubblePop(): Promise<void> {
  if (!maySound()) return;
  turn = (turn + 1) % POP_SOUNDS.length;
  await playPop(POP_SOUNDS[turn]!, 0.3, maySound);
}
