/*
 * Gives a screen the state of one lesson and a `retry`. The effect hands the state setter to
 * `loadLesson`; a new item, another attempt or unmounting aborts the load that came before.
 */
import { useEffect, useState } from "react";
import type { GuidedContentItem } from "@/guided/catalog/guidedCatalog";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { loadLesson, NO_LESSON } from "./loadLesson";

/** Loads again for every new record of the lesson, which each refresh of the catalog makes. */
export function useLessonDetails(item: GuidedContentItem) {
  const refreshDownloads = useGuidedContentCatalog((view) => view.refreshDownloads);
  const [state, setState] = useState(NO_LESSON);
  const [attempt, setAttempt] = useState(0);
  const [revision, setRevision] = useState(item.revision);
  // Set while rendering, so the old revision's text is gone before the effect runs. A new record
  // with the same revision keeps its text on screen.
  if (revision !== item.revision) {
    setRevision(item.revision);
    setState(NO_LESSON);
  }

  useEffect(() => {
    const load = new AbortController();
    const onHeldChange = () => void refreshDownloads().catch(() => undefined);
    void loadLesson(item, { signal: load.signal, update: setState, onHeldChange });
    return () => load.abort();
  }, [item, attempt, refreshDownloads]);

  function retry() {
    // Clears the notices but keeps the text; the changed attempt is what runs the effect again.
    setState({ ...state, failure: null, saveFailed: false });
    setAttempt(attempt + 1);
  }

  return { ...state, retry };
}
