import { useEffect, useState } from "react";
import { useSignal } from "@/core/state/signal";
import type { RemoteMediaKey } from "./remoteMediaCatalog";
import { createRemoteMediaWatch, type RemoteMediaState } from "./remoteMediaWatch";

/** One downloadable file as a screen shows it; without a key there is nothing to look for. */
export function useRemoteMedia(key: RemoteMediaKey | null): RemoteMediaState {
  const [watch, setWatch] = useState(() => createRemoteMediaWatch(key));
  // Another key starts afresh, before anything of the old one is drawn.
  if (watch.key !== key) setWatch(createRemoteMediaWatch(key));
  useEffect(() => watch.start(), [watch]);
  return useSignal(watch.state);
}
