import type { AudioPlayer, AudioPlayerOptions } from "@/platform/audio";

/** For the sounds that ship with the app: the app keeps the device's sound when they end. */
export const bundledAudioPlayerOptions = { keepsSession: true } as const satisfies AudioPlayerOptions;

/** For short ones, whose position nobody shows. */
export const quietStatusAudioPlayerOptions = {
  ...bundledAudioPlayerOptions,
  updateInterval: 15_000,
} as const satisfies AudioPlayerOptions;

/** `context` names the sound in the log; false when it could not start. */
export function playAudioPlayer(player: AudioPlayer, context: string): boolean {
  try {
    player.play();
    return true;
  } catch (error) {
    console.warn(`[audio] Failed to play ${context}.`, error);
    return false;
  }
}

interface Replay {
  context: string;
  /** Asked again once the player is wound back. */
  shouldPlay?: () => boolean;
}

export async function replayAudioPlayer(
  player: AudioPlayer,
  { context, shouldPlay = () => true }: Replay,
): Promise<void> {
  player.pause();
  try {
    await player.seek(0);
  } catch (error) {
    console.warn(`[audio] Failed to restart ${context}.`, error);
  }
  if (shouldPlay()) playAudioPlayer(player, context);
}
