import { asArray, asFields, asInteger, asUrl, isServerUrl } from "@/core/parse";
import { CONTENT_API_BASE } from "@/core/settings";

export interface QuranRadioStation {
  id: string;
  title: string;
  streamUrl: string;
  fallbackUrl: string | null;
  sortOrder: number;
}

export interface QuranRadioCatalog {
  schemaVersion: 1;
  revision: string;
  /** When false, no station is offered at all. */
  enabled: boolean;
  /** Ambient sounds that may go on while a station recites. */
  compatibleAmbientSoundIds: readonly string[];
  items: readonly QuranRadioStation[];
}

export const emptyQuranRadioCatalog: QuranRadioCatalog = {
  schemaVersion: 1,
  revision: "empty",
  enabled: false,
  compatibleAmbientSoundIds: [],
  items: [],
};

const MAX_STATIONS = 64;
const MAX_COMPATIBLE_SOUNDS = 68;
const ID = /^[A-Za-z][A-Za-z0-9_-]{2,63}$/;

export function quranRadioCatalogUrl(): string {
  return `${CONTENT_API_BASE}/quran-radios`;
}

/** Null when the catalog that the tag stands for is still the newest. */
export async function fetchQuranRadioCatalog(
  signal: AbortSignal,
  etag?: string,
): Promise<{ catalog: QuranRadioCatalog; etag?: string } | null> {
  const response = await fetch(quranRadioCatalogUrl(), {
    cache: "no-cache",
    headers: { Accept: "application/json", ...(etag && { "If-None-Match": etag }) },
    signal,
  });
  if (response.status === 304) return null;
  if (!response.ok) throw new Error(`Radio catalog HTTP ${response.status}`);
  const catalog = parseQuranRadioCatalog(await response.json());
  return { catalog, etag: response.headers.get("ETag") ?? undefined };
}

/** All or nothing: one faulty station refuses the whole document. */
export function parseQuranRadioCatalog(document: unknown): QuranRadioCatalog {
  const fields = asFields(document);
  const entries = asArray(fields?.items);
  const soundIds = asArray(fields?.compatibleAmbientSoundIds);
  const { enabled, revision } = fields ?? {};
  if (
    fields?.schemaVersion !== 1 ||
    typeof enabled !== "boolean" ||
    typeof revision !== "string" ||
    !/^[A-Za-z0-9._-]{1,80}$/.test(revision) ||
    !entries ||
    entries.length > MAX_STATIONS ||
    !soundIds ||
    soundIds.length > MAX_COMPATIBLE_SOUNDS
  )
    throw new Error("Invalid Quran radio catalog");

  const items = new Map<string, QuranRadioStation>();
  for (const entry of entries) {
    const station = parseStation(entry);
    if (!station || items.has(station.id)) throw new Error("Invalid Quran station");
    items.set(station.id, station);
  }
  if (!soundIds.every(isId)) throw new Error("Invalid radio mix policy");
  return {
    schemaVersion: 1,
    revision,
    enabled,
    compatibleAmbientSoundIds: [...new Set(soundIds)],
    items: [...items.values()].sort((a, b) => a.sortOrder - b.sortOrder || a.id.localeCompare(b.id)),
  };
}

function parseStation(entry: unknown): QuranRadioStation | null {
  const fields = asFields(entry);
  if (!fields || !isId(fields.id)) return null;
  const { title } = fields;
  if (typeof title !== "string" || title.trim() === "" || title.length > 120 || /[<>]/.test(title))
    return null;
  const streamUrl = parseStreamUrl(fields.streamUrl);
  const fallbackUrl = parseStreamUrl(fields.fallbackUrl);
  const sortOrder = asInteger(fields.sortOrder, 0);
  if (streamUrl === null || sortOrder === null) return null;
  if (fallbackUrl === null && fields.fallbackUrl !== null) return null;
  return { id: fields.id, title: title.trim(), streamUrl, fallbackUrl, sortOrder };
}

function isId(value: unknown): value is string {
  return typeof value === "string" && ID.test(value);
}

/** The address in its standard form; null when it is not one that may be played. */
export function parseStreamUrl(value: unknown): string | null {
  if (typeof value !== "string" || value.length > 2048 || /[\s\\]/.test(value)) return null;
  const url = asUrl(value);
  const isPlain = isServerUrl(url) && url.hostname !== "" && url.username === "" && url.password === "";
  return isPlain ? url.href : null;
}
