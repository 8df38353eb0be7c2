import { createQueue } from "@/core/async/queue";
import type { FocusAtmosphereId } from "@/core/background/atmosphereId";
import { knownRemoteMediaCatalog, onRemoteMediaStored, readLocalRemoteMedia } from "@/core/media/remoteMedia";
import type { RemoteMediaKey } from "@/core/media/remoteMediaCatalog";
import { createSignal } from "@/core/state/signal";
import { files } from "@/platform/files";

/** The films of the companions at work are downloaded, each when its atmosphere is chosen. */
export const ATMOSPHERE_MEDIA: Partial<Record<FocusAtmosphereId, RemoteMediaKey>> = {
  lian: "focusAtmosphereWomanWork",
  adam: "focusAtmosphereManWork",
};

interface StoredVideo {
  uri: string;
  playable: string;
}

const videos = createSignal<ReadonlyMap<string, StoredVideo>>(new Map());
const queue = createQueue();

onRemoteMediaStored((key) => {
  if (Object.values(ATMOSPHERE_MEDIA).includes(key)) void remember(key);
});

/** What a player can open; null while the film is not on the device. */
export function downloadedAtmosphereVideo(id: FocusAtmosphereId): string | null {
  return videos.get().get(ATMOSPHERE_MEDIA[id] ?? "")?.playable ?? null;
}

/** A film that isn't downloaded is streamed for a look at it. */
export function atmospherePreviewVideo(id: FocusAtmosphereId): string | null {
  const key = ATMOSPHERE_MEDIA[id];
  return downloadedAtmosphereVideo(id) ?? (key && knownRemoteMediaCatalog()?.[key]?.url) ?? null;
}

export async function loadDownloadedAtmosphereVideos(): Promise<void> {
  await Promise.all(Object.values(ATMOSPHERE_MEDIA).map(remember));
}

export const subscribeAtmosphereVideos = videos.subscribe;

/** One after another, so that an older file never takes the place of a newer one. */
function remember(key: RemoteMediaKey): Promise<void> {
  return queue(async () => {
    const stored = await readLocalRemoteMedia(key).catch(() => null);
    const old = videos.get().get(key);
    if (!stored || stored.uri === old?.uri) return;
    const playable = await files.playable(stored.uri).catch(() => null);
    if (playable === null) return;
    videos.set(new Map(videos.get()).set(key, { uri: stored.uri, playable }));
    if (old) files.release(old.playable);
  });
}
