import { useSyncExternalStore } from "react";
import { type FocusAtmosphereId, isCompanionAtmosphere } from "@/core/background/atmosphereId";
import { subscribeRemoteMediaCatalog } from "@/core/media/remoteMedia";
import { atmospherePreviewVideo, subscribeAtmosphereVideos } from "./atmosphereVideos";
import { getFocusAtmosphere } from "./focusAtmospheres";

/** The film of the focus scene; it comes as soon as it is downloaded. */
export function useAtmosphereVideo(id: FocusAtmosphereId) {
  const read = () => getFocusAtmosphere(id).video;
  return useSyncExternalStore(subscribeAtmosphereVideos, read, read);
}

/** The same, but a companion's film may also be streamed. */
export function useAtmospherePreviewVideo(id: FocusAtmosphereId) {
  const read = () => (isCompanionAtmosphere(id) ? atmospherePreviewVideo(id) : getFocusAtmosphere(id).video);
  return useSyncExternalStore(subscribePreviews, read, read);
}

function subscribePreviews(listener: () => void): () => void {
  const stops = [subscribeAtmosphereVideos(listener), subscribeRemoteMediaCatalog(listener)];
  return () => stops.forEach((stop) => stop());
}
