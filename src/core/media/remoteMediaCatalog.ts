import { asFields, asInteger, asString, asUrl, isServerUrl, isSha256 } from "@/core/parse";
import { CONTENT_API_BASE } from "@/core/settings";

const MIB = 1024 * 1024;

/** The large files that the content server may offer, each with the most bytes that are accepted. */
export const REMOTE_MEDIA_MAX_BYTES = {
  quickFilmAnxious: 15 * MIB,
  quickFilmScattered: 15 * MIB,
  quickFilmLowEnergy: 15 * MIB,
  quickVoiceAnxious: 2 * MIB,
  quickVoiceScattered: 2 * MIB,
  quickVoiceLowEnergy: 2 * MIB,
  quickEndingGeneral: MIB,
  quickEndingIntention: MIB,
  focusAtmosphereWomanWork: 10 * MIB,
  focusAtmosphereManWork: 10 * MIB,
  prayerCities: 4 * MIB,
} as const;

export type RemoteMediaKey = keyof typeof REMOTE_MEDIA_MAX_BYTES;

const KEYS = Object.keys(REMOTE_MEDIA_MAX_BYTES) as RemoteMediaKey[];

export interface RemoteMediaItem {
  url: string;
  bytes: number;
  /** Lower-case hex. */
  sha256: string;
  version: number;
}

export type RemoteMediaCatalog = Partial<Record<RemoteMediaKey, RemoteMediaItem>>;

/** Without a content server there is nothing to offer. */
export const hasRemoteMedia = CONTENT_API_BASE !== "";

export function remoteMediaApiUrl(): string {
  const root = asUrl(CONTENT_API_BASE.trim());
  if (!isServerUrl(root) || hasExtras(root)) throw new Error("Invalid media source");
  return `${root.href.replace(/\/+$/, "")}/app-media`;
}

/** Keeps the items that can be trusted; what the app doesn't know is left out. */
export function parseRemoteMediaCatalog(payload: unknown): RemoteMediaCatalog {
  const reply = asFields(payload);
  const media = reply?.schemaVersion === 1 ? asFields(reply.media) : null;
  const catalog: RemoteMediaCatalog = {};
  for (const key of KEYS) {
    const item = media && parseRemoteMediaItem(key, media[key]);
    if (item) catalog[key] = item;
  }
  return catalog;
}

export function parseRemoteMediaItem(key: RemoteMediaKey, value: unknown): RemoteMediaItem | null {
  const fields = asFields(value);
  if (!fields || !KEYS.includes(key)) return null;
  const url = asString(fields.url);
  const bytes = asInteger(fields.bytes, 1, REMOTE_MEDIA_MAX_BYTES[key]);
  const version = asInteger(fields.version, 1);
  if (url === null || !isMediaUrl(url) || bytes === null || version === null) return null;
  const { sha256 } = fields;
  return isSha256(sha256) ? { url, bytes, sha256, version } : null;
}

/** Only uploads of the content server itself, written exactly as they are asked for. */
function isMediaUrl(text: string): boolean {
  if (text.length > 2048 || text.includes("..")) return false;
  const url = asUrl(text);
  const server = asUrl(CONTENT_API_BASE);
  return (
    isServerUrl(url) &&
    url.href === text &&
    // Only a server on this device, the one kind that goes without encryption, may name a port.
    (url.port === "" || url.protocol === "http:") &&
    url.host === server?.host &&
    !hasExtras(url) &&
    /^\/wp-content\/uploads\/[A-Za-z0-9._/-]+$/.test(url.pathname)
  );
}

function hasExtras(url: URL): boolean {
  return [url.username, url.password, url.search, url.hash].some((part) => part !== "");
}

/** "10.0" for ten mebibytes. */
export function megabytes(bytes: number): string {
  return (bytes / MIB).toFixed(1);
}
