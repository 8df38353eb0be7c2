/*
 * Wraps the device's player so that callers can use it before it exists: until the first load the
 * status is SILENT and commands do nothing. Its reports are kept as the latest status and passed
 * on together with the one before.
 */
import { appStrings } from "@/core/texts/appStrings";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { audio, type AudioPlayer } from "@/platform/audio";
import { type AudioStatus, SILENT } from "@/platform/playback";
import { FORWARD_BUFFER_SECONDS } from "./playbackRules";

/** The device's player, made at the first load: most runs of the app never need one. */
export function createGuidedPlayer(onStatus: (status: AudioStatus, before: AudioStatus) => void) {
  let player: AudioPlayer | undefined;
  let status = SILENT;
  let rate = 1;
  let shownItem: GuidedContentItem | null = null;

  function create() {
    const created = audio.createPlayer({ keepsSession: true, forwardBuffer: FORWARD_BUFFER_SECONDS });
    created.subscribe((next) => {
      const before = status;
      // Stored before the listener is called, because the listener asks status() again while it
      // handles the report.
      status = next;
      onStatus(next, before);
    });
    return created;
  }

  return {
    status: () => status,
    load(address: string, playbackRate: number) {
      player ??= create();
      player.setRate((rate = playbackRate));
      player.setSource(address);
    },
    /** Nothing that the old source still has to tell may pass for news of the next one. */
    unload: () => player?.setSource(null),
    play: () => player?.play(),
    pause: () => player?.pause(),
    seek: async (seconds: number) => player?.seek(seconds),
    setRate(next: number) {
      if (next !== rate) player?.setRate((rate = next));
    },
    showOnLockScreen(item: GuidedContentItem | null) {
      // This is called with every published report, so an unchanged item must not reach the device
      // again.
      if (item === shownItem) return;
      shownItem = item;
      const artist = appStrings.app.name;
      // A failure here is only logged, so that the caller can go on and publish its state.
      try {
        player?.setLockScreen(item && { title: item.title, artist, artwork: item.artworkUrl ?? undefined });
      } catch (error) {
        console.warn("[audio] Failed to change the lock-screen controls.", error);
      }
    },
    release: () => player?.release(),
  };
}
