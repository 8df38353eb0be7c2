import { audio, type AudioPlayer } from "@/platform/audio";
import { bundledAudioPlayerOptions } from "@/sound/session/audioPlayers";
import { type ClipSource, isSpoken } from "./clip";
import { createSpokenPlayer } from "./createSpokenPlayer";

/** A player for a line, recorded or not. Its owner releases it. */
export function createClipPlayer(source: ClipSource, { volume = 1 }: { volume?: number } = {}): AudioPlayer {
  if (isSpoken(source)) return createSpokenPlayer(source.speak, volume);
  return audio.createPlayer({ ...bundledAudioPlayerOptions, source, volume });
}
