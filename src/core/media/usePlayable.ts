import { useEffect, useState } from "react";
import { files } from "@/platform/files";

/** What a player or a picture can open of a stored file, for as long as it is asked for; null until it is known. */
export function usePlayable(uri: string | null): string | null {
  const [found, setFound] = useState<{ uri: string; address: string } | null>(null);
  useEffect(() => {
    if (uri === null) return;
    let isCurrent = true;
    const opening = files.playable(uri).catch(() => null);
    // A file that has gone fails in the player, which has a way on for that.
    void opening.then((address) => isCurrent && setFound({ uri, address: address ?? uri }));
    return () => {
      isCurrent = false;
      setFound(null);
      void opening.then((address) => address !== null && files.release(address));
    };
  }, [uri]);
  return found?.uri === uri ? found.address : null;
}
