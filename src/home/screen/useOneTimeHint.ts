import { useEffect, useState } from "react";

interface Mark {
  hasSeen: () => Promise<boolean>;
  markSeen: () => Promise<unknown>;
}

/** A hint for someone who has not yet done the thing; a mark that can't be kept shows it again another day. */
export function useOneTimeHint({ hasSeen, markSeen }: Mark): [shows: boolean, hide: () => void] {
  const [shows, setShows] = useState(false);
  useEffect(() => {
    hasSeen().then(
      (isSeen) => setShows(!isSeen),
      () => undefined,
    );
  }, [hasSeen]);
  function hide() {
    if (!shows) return;
    setShows(false);
    markSeen().catch(() => undefined);
  }
  return [shows, hide];
}
