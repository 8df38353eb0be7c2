/*
 * Turns the server's list of sounds into a checked, sorted catalog and keeps a copy on the device.
 * A fetched document and a stored text go through the same parser, so a catalog from either has
 * passed the same checks. The parser takes each entry's download details strictly, but fills gaps
 * in its presentation from what the app knows about the id. Storing is left to the caller:
 * fetching alone writes nothing.
 */
import { clamp } from "@/core/clamp";
import {
  asArray,
  asFields,
  asFinite,
  asInteger,
  asOneOf,
  asServerAddress,
  asString,
  type Fields,
  isSha256,
} from "@/core/parse";
import { fetchWithin } from "@/core/requests/transferLimit";
import { CONTENT_API_BASE } from "@/core/settings";
import { cutText } from "@/core/texts/cutText";
import { keyValueStore } from "@/platform/keyValue";
import {
  type AmbientSound,
  getKnownDownloadableSound,
  isAmbientSoundCategory,
  resolveAmbientSoundIcon,
} from "./ambientSounds";
import { isBundledSoundId, isRetiredSoundId, isSafeSoundId } from "./soundIds";

export interface AmbientSoundCatalogItem extends AmbientSound {
  /**
   * Only a premium sound may come without an audioUrl; for the other tiers that refuses the list.
   */
  accessTier: "free" | "preview" | "premium";
  /** The exact size of the file. */
  audioBytes: number;
  /** Null when the server gives the address on request only. */
  audioUrl: string | null;
  previewUrl: string | null;
  /**
   * Belongs to this sound's file and is part of its name on the device; the catalog has a revision
   * of its own.
   */
  revision: string;
  /** Lower-case hex. */
  sha256: string;
}

/** The sounds that the server offers, in their order. */
export interface AmbientSoundCatalog {
  items: readonly AmbientSoundCatalogItem[];
  revision: string;
}

/** Stands until a catalog has been read; compared by identity. */
export const EMPTY_AMBIENT_SOUND_CATALOG: AmbientSoundCatalog = { items: [], revision: "empty" };

export const MAX_AMBIENT_SOUND_AUDIO_BYTES = 16 * 1024 * 1024;
/**
 * Counts the entries as received, including those that are skipped later.
 */
const MAX_ITEMS = 64;
const MAX_URL_LENGTH = 2048;
const REQUEST_TIMEOUT_MS = 15_000;
const CATALOG_KEY = "@vererazu/ambient-audio/catalog-v1";

export function fetchAmbientSoundCatalog(): Promise<AmbientSoundCatalog> {
  const address = `${CONTENT_API_BASE}/ambient-sounds?categories=brainwaves`;
  const init: RequestInit = { cache: "no-cache", headers: { Accept: "application/json" } };
  return fetchWithin(REQUEST_TIMEOUT_MS, address, init, async (response) => {
    // An error answer must not reach the parser, where it would pass for a faulty catalog.
    if (!response.ok) throw new Error(`Ambient sound catalog request failed: ${response.status}`);
    return parseAmbientSoundCatalog(await response.json());
  });
}

/** Null when none is stored; rejects when the stored one is damaged or can't be read. */
export async function loadStoredAmbientSoundCatalog(): Promise<AmbientSoundCatalog | null> {
  const text = await keyValueStore.getItem(CATALOG_KEY);
  // An empty text counts as nothing stored. Broken JSON throws here, and a list that no longer
  // passes the checks throws in the parser.
  return text ? parseAmbientSoundCatalog(JSON.parse(text)) : null;
}

export function storeAmbientSoundCatalog(catalog: AmbientSoundCatalog): Promise<void> {
  return keyValueStore.setItem(CATALOG_KEY, JSON.stringify(catalog));
}

/** All or nothing: a list with one faulty sound is refused, so that the last good one stays. */
export function parseAmbientSoundCatalog(document: unknown): AmbientSoundCatalog {
  const fields = asFields(document);
  const entries = asArray(fields?.items);
  const revision = clean(fields?.revision, 80);
  if (!entries || entries.length > MAX_ITEMS || !revision) throw new Error("Invalid ambient sound catalog");

  const items = new Map<string, AmbientSoundCatalogItem>();
  for (const entry of entries) {
    const id = asFields(entry)?.id;
    // Comes before parseItem, so a built-in or retired sound may be incomplete without costing the
    // whole list. An unsafe id is not skipped: it goes on to parseItem and is refused there.
    if (isSafeSoundId(id) && (isBundledSoundId(id) || isRetiredSoundId(id))) continue;
    const item = parseItem(entry);
    if (!item) throw new Error("Incomplete ambient sound catalog");
    // Of two entries with one id the first stays, whatever their sortOrder.
    if (!items.has(item.id)) items.set(item.id, item);
  }
  // Equal orders fall back to the id, so the result doesn't depend on the order in which the
  // server lists them.
  const sorted = [...items.values()].sort((a, b) => a.sortOrder - b.sortOrder || a.id.localeCompare(b.id));
  return { items: sorted, revision };
}

function parseItem(entry: unknown): AmbientSoundCatalogItem | null {
  const fields = asFields(entry);
  if (!fields || !isSafeSoundId(fields.id)) return null;
  const accessTier = asOneOf(fields.accessTier, ["free", "preview", "premium"] as const);
  const audioBytes = asInteger(fields.audioBytes, 1, MAX_AMBIENT_SOUND_AUDIO_BYTES);
  const revision = clean(fields.revision, 80);
  const sha256 = clean(fields.sha256, 64).toLowerCase();
  const audioUrl = asServerAddress(fields.audioUrl, MAX_URL_LENGTH);
  if (accessTier === null || audioBytes === null) return null;
  if (!isSafeRevision(revision) || !isSha256(sha256)) return null;
  if (audioUrl === null && accessTier !== "premium") return null;

  const presentation = parsePresentation(fields.id, fields);
  if (!presentation) return null;
  // A preview address that isn't accepted becomes null and doesn't refuse the sound, unlike a
  // missing audioUrl.
  const previewUrl = asServerAddress(fields.previewUrl, MAX_URL_LENGTH);
  return { ...presentation, accessTier, audioBytes, audioUrl, previewUrl, revision, sha256 };
}

/** What the server leaves out, the app may know by itself. */
function parsePresentation(id: string, fields: Fields): AmbientSound | null {
  const known = getKnownDownloadableSound(id);
  const title = clean(fields.title, 80) || known?.title;
  const ownColor = clean(fields.color, 7);
  // A colour of the wrong form gives way to the known one: "#aabbcc" becomes "#AABBCC", while null
  // for "oceanWaves" gives "#3F6F91". An unknown sound without a colour is refused.
  const color = /^#[0-9a-f]{6}$/i.test(ownColor) ? ownColor.toUpperCase() : known?.color;
  if (!title || !color) return null;
  // Null means that the server gave no usable number; then the known value or a default stands. A
  // number out of range is not refused but clamped, so 7 becomes 1.
  const multiplier = asFinite(fields.outputMultiplier);
  const order = asFinite(fields.sortOrder);
  return {
    id,
    title,
    color,
    icon: resolveAmbientSoundIcon(fields.icon, known?.icon),
    category: isAmbientSoundCategory(fields.category) ? fields.category : (known?.category ?? "nature"),
    outputMultiplier: multiplier === null ? (known?.outputMultiplier ?? 1) : clamp(multiplier, 0.05, 1),
    sortOrder: order === null ? (known?.sortOrder ?? 1000) : clamp(Math.round(order), 0, 100_000),
  };
}

/**
 * The revision becomes part of a file name, so it can hold no slash, space or percent sign.
 */
export function isSafeRevision(value: unknown): value is string {
  return typeof value === "string" && /^[A-Za-z0-9._-]{1,80}$/.test(value);
}

/**
 * Anything but a string becomes "", which callers treat like a missing value. Runs of white space
 * shrink to one space before the text is cut to its length.
 */
function clean(value: unknown, maxLength: number): string {
  return cutText((asString(value) ?? "").replace(/\s+/g, " ").trim(), maxLength);
}
