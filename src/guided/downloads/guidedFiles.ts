import { contentMediaBytes, type GuidedContentItem, mediaTypeOf } from "@/guided/catalog/guidedCatalog";
import { files } from "@/platform/files";

export interface DownloadedFile {
  uri: string;
  bytes: number;
}

/** The first two come together or not at all. */
export interface DownloadRecord {
  downloadedRevision?: string;
  downloadedUri?: string;
  /** Tells which list must name the item for its file to stay; older records lack it. */
  downloadedKind?: GuidedContentItem["kind"];
}

/** Files being written, and finished ones that their caller has not recorded yet. */
const activeUris = new Set<string>();
/** One set for each cleanup under way: every file that has been active since it began. */
const sparedByCleanups = new Set<Set<string>>();

export const GUIDED_FOLDER = "guided-content";

export const guidedFileUri = (...name: string[]) => files.uri("documents", GUIDED_FOLDER, ...name);

/** False when one of them is taken. There is no wait between the test and the claim. */
export function claimGuidedFiles(uris: readonly string[]): boolean {
  if (uris.some((uri) => activeUris.has(uri))) return false;
  for (const held of [activeUris, ...sparedByCleanups]) for (const uri of uris) held.add(uri);
  return true;
}

export function releaseGuidedContentDownload(uri: string): void {
  activeUris.delete(uri);
}

/** Null for a file that is missing, empty, or of another size than the expected one. */
export async function getDownloadedFile(
  uri: string | undefined,
  expectedBytes: number | null = null,
): Promise<DownloadedFile | null> {
  const bytes = uri ? await files.size(uri) : null;
  return uri && bytes && (!expectedBytes || bytes === expectedBytes) ? { uri, bytes } : null;
}

/** An older revision's file serves until the new one has come, unless sound has become film or text. */
export function isOfItem(item: GuidedContentItem, stored: DownloadRecord): boolean {
  const mediaType = mediaTypeOf(item);
  const isFilm = stored.downloadedUri?.endsWith(".mp4") === true;
  return (
    stored.downloadedRevision === item.revision || mediaType === "audio" || (mediaType === "video" && isFilm)
  );
}

export async function findDownload(item: GuidedContentItem, stored: DownloadRecord | null | undefined) {
  if (!stored || !isOfItem(item, stored)) return null;
  const isNewest = stored.downloadedRevision === item.revision;
  return getDownloadedFile(stored.downloadedUri, isNewest ? contentMediaBytes(item) : null);
}

/** Only files of the guided folder, whatever a stored record names. Never rejects. */
export async function deleteGuidedContentFiles(uris: readonly string[]): Promise<void> {
  const folder = `${guidedFileUri()}/`;
  const isInside = (uri: string) => uri.startsWith(folder) && /^[\w-][\w.-]*$/.test(uri.slice(folder.length));
  await Promise.allSettled(uris.filter(isInside).map((uri) => files.remove(uri)));
}

/**
 * Deletes every file that `listKept` does not name with its size (null for any), and answers those.
 * A download that ends meanwhile is missing from that list, so it is spared by name.
 */
export async function cleanupGuidedContentDownloadDirectory(
  listKept: () => Promise<ReadonlyMap<string, number | null>>,
): Promise<string[]> {
  const spared = new Set(activeUris);
  sparedByCleanups.add(spared);
  try {
    const kept = await listKept();
    const deleted: string[] = [];
    const sweep = async (uri: string) => {
      const bytes = await files.size(uri);
      const isKept = bytes && kept.has(uri) && (kept.get(uri) ?? bytes) === bytes;
      if (bytes === null || isKept || spared.has(uri)) return;
      await files.remove(uri);
      deleted.push(uri);
    };
    await Promise.allSettled((await files.list(guidedFileUri())).map((name) => sweep(guidedFileUri(name))));
    return deleted;
  } finally {
    sparedByCleanups.delete(spared);
  }
}
