import { useEffect, useState } from "react";
import { useAppActive } from "@/core/state/useAppActive";
import { useAfterPause } from "@/settings/frame/useAfterPause";
import { offeredWhatsNewRelease } from "./offeredWhatsNewRelease";
import { getUnseenWhatsNewRelease, type WhatsNewRelease } from "./whatsNewRelease";
import { loadLastSeenWhatsNewRevision, markWhatsNewRevisionSeen } from "./whatsNewStorage";

interface Options {
  isPresentationAllowed: boolean;
  /** Something else tells the news, so that this release counts as seen. */
  isReplaced?: boolean;
}

/** The news of an update, offered once. It counts as seen when it is dismissed, not when it shows. */
export function useWhatsNew({ isPresentationAllowed, isReplaced = false }: Options) {
  const [release, setRelease] = useState<WhatsNewRelease | null>(null);
  const [isVisible, setVisible] = useState(false);
  const [seenRevision, setSeenRevision] = useState<number | null>(null);
  const isWaiting = release !== null && !isVisible;
  const isActive = useAppActive();
  if (useAfterPause(isWaiting && !isReplaced && isActive && isPresentationAllowed)) setVisible(true);

  useEffect(() => {
    findNews().then(setRelease, () => undefined);
  }, []);

  function dismiss() {
    setVisible(false);
    setRelease(null);
    if (release) setSeenRevision(release.revision);
  }

  if (isWaiting && isReplaced) dismiss();
  useEffect(() => {
    if (seenRevision !== null) markWhatsNewRevisionSeen(seenRevision).catch(() => undefined);
  }, [seenRevision]);

  return { release, isVisible, dismiss };
}

async function findNews(): Promise<WhatsNewRelease | null> {
  const release = offeredWhatsNewRelease();
  const lastSeen = await loadLastSeenWhatsNewRevision();
  // To someone who has just installed the app, nothing of it is news.
  if (lastSeen === null) await markWhatsNewRevisionSeen(release.revision);
  return getUnseenWhatsNewRelease(lastSeen, release);
}
