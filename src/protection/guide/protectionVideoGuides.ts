/*
 * Builds the table of guide films and says which of them can be offered. Each row holds the facts
 * of one film; its file name and address are derived from them, and its digest is looked up by
 * that name in the build's settings. The origin worked out here is used for the addresses and
 * again by the downloader, which refuses a film from elsewhere.
 */
import { asUrl, isServerUrl, isSha256 } from "@/core/parse";
import { CONTENT_API_BASE, PROTECTION_GUIDE_DIGESTS } from "@/core/settings";

export interface ProtectionVideoGuide {
  /** The family of devices. */
  id: string;
  language: "ar" | "en";
  /**
   * Serves as the key of the digest, the end of the address and the file name in the cache, and
   * has to fit the downloader's pattern.
   */
  name: string;
  /**
   * The exact size: the downloader uses it as the upper limit of the transfer and then compares
   * the file with it.
   */
  bytes: number;
  /** Empty when the build's settings don't give it. */
  sha256: string;
  durationSeconds: number;
  /** Its number in the maker's media library. */
  attachmentId: number;
  url: string;
}

type Row = [id: string, language: "ar" | "en", bytes: number, durationSeconds: number, attachmentId: number];

/**
 * The sizes must stay within the downloader's limit of 1,048,576 bytes; the largest here is
 * 440,503.
 */
const ROWS: Row[] = [
  ["samsung", "ar", 404268, 24, 3197],
  ["pixel", "ar", 432292, 24, 3198],
  ["xiaomi", "ar", 377400, 30, 3199],
  ["oppo", "ar", 309331, 24, 3200],
  ["realme", "ar", 375951, 24, 3201],
  ["huawei", "ar", 375863, 24, 3202],
  ["honor", "ar", 335083, 24, 3203],
  ["vivo", "ar", 341176, 24, 3204],
  ["sony", "ar", 307483, 24, 3205],
  ["oneplus", "ar", 440503, 24, 3206],
  ["iphone", "ar", 359962, 22, 3207],
  ["samsung", "en", 328602, 24, 3208],
  ["pixel", "en", 403426, 24, 3209],
  ["xiaomi", "en", 411427, 30, 3210],
  ["oppo", "en", 319609, 24, 3211],
  ["realme", "en", 338630, 24, 3212],
  ["huawei", "en", 337879, 24, 3213],
  ["honor", "en", 290257, 24, 3214],
  ["vivo", "en", 343860, 24, 3215],
  ["sony", "en", 312770, 24, 3216],
  ["oneplus", "en", 275613, 24, 3217],
  ["iphone", "en", 376491, 22, 3218],
];

const contentRoot = asUrl(CONTENT_API_BASE);
/** Empty without a content server. */
export const GUIDE_ORIGIN = isServerUrl(contentRoot) ? contentRoot.origin : "";

/**
 * The setting is a list such as "a.mp4=AB12, b.mp4=cd34", which gives ab12 for a.mp4 and cd34 for
 * b.mp4. Lower case matters because the downloader compares digests exactly. For a repeated name
 * the last pair wins.
 */
const digests = new Map(
  PROTECTION_GUIDE_DIGESTS.split(",").map((pair) => {
    const [name = "", digest = ""] = pair.split("=");
    return [name.trim(), digest.trim().toLowerCase()];
  }),
);

export const protectionVideoGuides = {
  revision: 1,
  items: ROWS.map(([id, language, bytes, durationSeconds, attachmentId]): ProtectionVideoGuide => {
    // "samsung" and "ar" give focus-protection-samsung-ar-v1.mp4. The v1 also stands in the
    // downloader's pattern, so the two have to change together.
    const name = `focus-protection-${id}-${language}-v1.mp4`;
    const url = `${GUIDE_ORIGIN}/wp-content/uploads/2026/10/${name}`;
    return { id, language, name, bytes, sha256: digests.get(name) ?? "", durationSeconds, attachmentId, url };
  }),
};

/** A film that cannot be fetched and checked is not offered. */
export function canWatchGuide(guide: ProtectionVideoGuide | null): guide is ProtectionVideoGuide {
  // For a null guide the digest is undefined, which `isSha256` has to refuse for the type guard to
  // hold.
  return GUIDE_ORIGIN !== "" && isSha256(guide?.sha256);
}
