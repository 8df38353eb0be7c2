import { type GuidedContentItem, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import { findDownload } from "@/guided/downloads/guidedFiles";
import { loadPlaybackState } from "@/guided/playback/playbackRecords";
import { fetchLessonDetails, type LessonFailure, type LessonRequestError } from "./fetchLessonDetails";
import type { LessonDetails } from "./lessonDetails";
import { loadLessonDetails, removeLessonDetails, storeLessonDetails } from "./storedLessonDetails";

export interface LessonState {
  details: LessonDetails | null;
  /** The details are the device's copy, which the server has not confirmed. */
  cached: boolean;
  failure: LessonFailure | null;
  saveFailed: boolean;
}

export const NO_LESSON: LessonState = { details: null, cached: false, failure: null, saveFailed: false };

interface Options {
  signal: AbortSignal;
  /** Text that is on screen stays there until the server has answered: the reader keeps their place. */
  update(change: (shown: LessonState) => LessonState): void;
  /** The lesson can now be read offline, or no longer. */
  onHeldChange(): void;
}

/** Shows the stored text, asks the server for the fresh one, and stores that. */
export async function loadLesson(item: GuidedContentItem, { signal, update, onHeldChange }: Options) {
  const show = (change: Partial<LessonState>) =>
    signal.aborted || update((shown) => ({ ...shown, ...change }));
  const isText = mediaTypeOf(item) === "text";
  const stored = await loadLessonDetails(item);
  const isHeldInRegion = item.regionRestricted && (isText ? stored !== null : await hasFile(item));
  if (signal.aborted) return;
  if (stored && (!item.regionRestricted || isHeldInRegion))
    update((shown) => (shown.details ? shown : { ...shown, details: stored, cached: true }));
  if (item.offlineOnly) return show({ failure: !isHeldInRegion ? "region" : stored ? null : "connection" });

  let details: LessonDetails;
  try {
    details = await fetchLessonDetails(item.id, signal);
  } catch (error) {
    const failure = (error as LessonRequestError).reason;
    if (signal.aborted) return;
    if (failure === "region" && isHeldInRegion) return show({ failure: stored ? null : "connection" });
    show(failure === "region" || failure === "unavailable" ? { ...NO_LESSON, failure } : { failure });
    if (failure === "unavailable") await removeLessonDetails(item).then(onHeldChange, () => undefined);
    return;
  }

  if (signal.aborted) return;
  show({ ...NO_LESSON, details });
  await storeLessonDetails(item, details).then(
    () => isText && onHeldChange(),
    () => show({ saveFailed: true }),
  );
}

function hasFile(item: GuidedContentItem): Promise<boolean> {
  return loadPlaybackState(item.id)
    .then((stored) => findDownload(item, stored))
    .then(Boolean, () => false);
}
