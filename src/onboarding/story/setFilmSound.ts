import type { VideoPlayer } from "@/platform/video";

export function setFilmSound(player: VideoPlayer, on: boolean): void {
  try {
    player.setMuted(!on);
    if (on) player.setVolume(1);
  } catch {
    // The picture matters more than its sound.
  }
}
