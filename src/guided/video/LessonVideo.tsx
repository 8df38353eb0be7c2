import { useEffect, useEffectEvent, useRef, useState } from "react";
import { contentMediaBytes, type GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { useGuidedCatalogSignal } from "@/guided/GuidedContentProvider";
import type { LessonDetails } from "@/guided/lesson/lessonDetails";
import { canAutomaticallyRenew } from "@/guided/playback/playbackRules";
import { LessonVideoSession } from "./LessonVideoSession";
import { createVideoDownload } from "./videoDownload";

interface Props {
  item: GuidedContentItem;
  details: LessonDetails | null;
}

/** One for each revision of a lesson. A retry or a renewal makes a fresh session; the download outlives them. */
export function LessonVideo({ item, details }: Props) {
  const catalog = useGuidedCatalogSignal();
  const [download] = useState(() => createVideoDownload(catalog));
  const [attempt, setAttempt] = useState<{ number: number; position?: number }>({ number: 0 });
  const lastRenewAt = useRef<number | null>(null);

  // Every return to the app brings a new record of the same lesson, which must cancel nothing.
  const read = useEffectEvent(() => download.read(item));
  const expectedBytes = contentMediaBytes(item);
  useEffect(() => {
    void read();
    return download.cancel;
  }, [download, expectedBytes]);

  function retry(position: number | undefined) {
    setAttempt(({ number }) => ({ number: number + 1, position }));
  }

  function renew(position: number | undefined) {
    if (!canAutomaticallyRenew(lastRenewAt.current)) return false;
    lastRenewAt.current = Date.now();
    retry(position);
    return true;
  }

  return (
    <LessonVideoSession
      autoPlay={attempt.number > 0}
      details={details}
      download={download}
      item={item}
      key={attempt.number}
      onRenew={renew}
      onRetry={retry}
      resumePosition={attempt.position}
    />
  );
}
