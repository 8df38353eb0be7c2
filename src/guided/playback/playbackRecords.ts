/*
 * Keeps, in one stored record, a map from an item's id to its download and its last position.
 * Reading passes through a parser that judges entry by entry, so one bad entry does not cost the
 * others. Loading picks one entry out of that map, and updating merges the given fields into one
 * entry and leaves the rest alone.
 */
import { asFields, asFinite, asOneOf, asString } from "@/core/parse";
import { inPresentFolder } from "@/core/storage/inPresentFolder";
import { createRecord } from "@/core/storage/record";
import { contentId, contentRevision } from "@/guided/catalog/contentValues";
import { type DownloadRecord, GUIDED_FOLDER } from "@/guided/downloads/guidedFiles";

/** What the device keeps of one item. */
export interface GuidedPlaybackState extends DownloadRecord {
  positionSeconds?: number;
}

export type PlaybackMap = ReadonlyMap<string, GuidedPlaybackState>;

/**
 * Spread into an update, the three undefined values overwrite the download; the position stays, as
 * its key is absent here.
 */
export const NO_DOWNLOAD = {
  downloadedRevision: undefined,
  downloadedUri: undefined,
  downloadedKind: undefined,
};

export const playbackRecords = createRecord<PlaybackMap>({
  key: "@vererazu/guided-content/playback-v1",
  empty: () => new Map(),
  parse: parsePlaybackMap,
  serialize: (records) => Object.fromEntries(records),
});

function parsePlaybackMap(value: unknown): PlaybackMap {
  const records = new Map<string, GuidedPlaybackState>();
  for (const [id, entry] of Object.entries(asFields(value) ?? {})) {
    const stored = asFields(entry);
    if (!stored || !contentId(id)) continue;
    const downloadedRevision = contentRevision(stored.downloadedRevision);
    const downloadedUri = asString(stored.downloadedUri);
    const downloadedKind = asOneOf(stored.downloadedKind, ["lesson", "meditation"] as const);
    // Judged apart from the download, so either can be kept without the other. A stored -3 becomes
    // 0.
    const position = asFinite(stored.positionSeconds);
    records.set(id, {
      ...(downloadedRevision &&
        downloadedUri?.startsWith("file://") && {
          downloadedRevision,
          downloadedUri: inPresentFolder(downloadedUri, GUIDED_FOLDER),
          ...(downloadedKind && { downloadedKind }),
        }),
      ...(position !== null && { positionSeconds: Math.max(0, position) }),
    });
  }
  return records;
}

export async function loadPlaybackState(id: string): Promise<GuidedPlaybackState | null> {
  return (await playbackRecords.read()).get(id) ?? null;
}

/** A field that is given as undefined is removed. */
export async function updatePlaybackState(id: string, fields: GuidedPlaybackState): Promise<void> {
  // Given fields are spread last and win, so { positionSeconds: 30 } keeps the download. Map and
  // entry are copied, which leaves a map already handed to a reader unchanged.
  await playbackRecords.update((records) => new Map(records).set(id, { ...records.get(id), ...fields }));
}
