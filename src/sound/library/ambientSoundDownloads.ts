/*
 * Remembers which sound files are on the device, as one stored map from sound id to file details.
 * Single downloads are merged into the map through an update, while a replacement takes the whole
 * map at once. Whatever is read is checked entry by entry. The record speaks only for the time of
 * the download: whether the file is still there is not looked up here.
 */
import { asFields, asInteger, isSha256 } from "@/core/parse";
import { createRecord } from "@/core/storage/record";
import { isSafeRevision } from "./ambientSoundCatalog";
import { isSafeSoundId } from "./soundIds";

/** A checked file on the device. */
export interface AmbientSoundDownload {
  audioBytes: number;
  revision: string;
  sha256: string;
  /** Begins with "file://". */
  uri: string;
}

/** By sound id. */
export type AmbientSoundDownloads = Readonly<Record<string, AmbientSoundDownload>>;

const record = createRecord<AmbientSoundDownloads>({
  key: "@vererazu/ambient-audio/downloads-v1",
  empty: () => ({}),
  parse: parseDownloads,
});

/** Rejects when the storage can't be read. */
export const loadStoredAmbientSoundDownloads = record.read;

/** Rejects without writing when the other downloads can't be read. */
export async function storeAmbientSoundDownload(id: string, download: AmbientSoundDownload): Promise<void> {
  await record.update((downloads) => ({ ...downloads, [id]: download }));
}

export const replaceStoredAmbientSoundDownloads = record.write;

/**
 * One faulty entry is dropped and the others stay, whereas a faulty catalog is refused whole. A
 * stored value without fields gives an empty map.
 */
function parseDownloads(stored: unknown): AmbientSoundDownloads | null {
  const entries = Object.entries(asFields(stored) ?? {}).flatMap(([id, value]) => {
    const download = parseDownload(value);
    return isSafeSoundId(id) && download ? [[id, download] as const] : [];
  });
  return Object.fromEntries(entries);
}

function parseDownload(value: unknown): AmbientSoundDownload | null {
  const fields = asFields(value);
  const audioBytes = asInteger(fields?.audioBytes, 1);
  if (!fields || audioBytes === null) return null;
  const { revision, sha256, uri } = fields;
  if (!isSafeRevision(revision) || !isSha256(sha256)) return null;
  if (typeof uri !== "string" || !uri.startsWith("file://")) return null;
  // Copies just the four checked fields, so anything else in the stored entry is left behind.
  return { audioBytes, revision, sha256, uri };
}
