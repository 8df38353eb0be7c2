/*
 * Holds the news of the current release and works out what a platform and a reader get of it.
 * whatsNewReleaseForPlatform drops what the platform lacks; getUnseenWhatsNewRelease refuses an
 * invalid release and keeps what came after the last seen revision. Both return a copy with its
 * own list of items and leave the constant as it is.
 */
import { appStrings } from "@/core/texts/appStrings";

export const MAX_WHATS_NEW_ITEMS = 3;

export interface WhatsNewItem {
  /**
   * Also the key by which platform lists and availability checks leave an item out, so a renamed
   * id must be changed there too.
   */
  id: string;
  icon: string;
  title: string;
  description: string;
  action?: "enable-cards";
  /** The earlier revision that announced it first. */
  announcedInRevision?: number;
}

export interface WhatsNewRelease {
  /** Only an "automatic" one shows by itself after an update. */
  presentation: string;
  /**
   * Compared with the stored revision: news shows only to someone whose stored number is lower.
   */
  revision: number;
  items: readonly WhatsNewItem[];
}

const texts = appStrings.whatsNew.releases.current;

export const currentWhatsNewRelease: WhatsNewRelease = {
  presentation: "automatic",
  revision: 125,
  items: [
    { id: "mistake-corrector", icon: "camera-outline", ...texts.mistakeCorrector },
    {
      id: "quick-readiness-moods",
      icon: "weather-sunset-up",
      ...texts.quickReadinessMoods,
      announcedInRevision: 124,
    },
    {
      id: "card-subjects",
      icon: "bookshelf",
      ...texts.cardSubjects,
      action: "enable-cards",
      announcedInRevision: 123,
    },
  ],
};

/**
 * Ids that the current release doesn't contain have no effect here.
 */
const missingItems: Record<"android" | "ios" | "web", readonly string[]> = {
  ios: [],
  android: ["watch-companion"],
  web: [
    "mistake-corrector",
    "quick-readiness-moods",
    "prayer-reminders",
    "planning-and-habits",
    "account-backup",
    "wyla-companion",
    "cards",
    "my-exam",
    "card-subjects",
    "protection-in-dial",
    "smart-wyla",
    "focus-rooms",
    "intention-voice",
    "data-backup",
    "watch-companion",
    "study-mixes",
  ],
};

export function whatsNewReleaseForPlatform(platform: keyof typeof missingItems): WhatsNewRelease {
  const items = currentWhatsNewRelease.items.filter(({ id }) => !missingItems[platform].includes(id));
  return { ...currentWhatsNewRelease, items };
}

/**
 * Collects the errors instead of stopping at the first; two incomplete items give the same message
 * twice.
 */
export function getWhatsNewReleaseValidationErrors({ revision, items }: WhatsNewRelease): string[] {
  const errors: string[] = [];
  if (!Number.isInteger(revision) || revision < 1)
    errors.push("The release revision must be a positive integer.");
  if (items.length > MAX_WHATS_NEW_ITEMS)
    errors.push(`A release must contain at most ${MAX_WHATS_NEW_ITEMS} items.`);
  if (new Set(items.map(({ id }) => id)).size < items.length) errors.push("Release item ids must be unique.");
  for (const { id, icon, title, description } of items) {
    if ([id, icon, title, description].some((text) => !text.trim())) {
      errors.push("Release items must have complete content.");
    }
  }
  return errors;
}

/** What of a release is news to someone who last saw that revision; null when nothing is. */
export function getUnseenWhatsNewRelease(
  lastSeen: number | null,
  release: WhatsNewRelease,
): WhatsNewRelease | null {
  if (release.presentation !== "automatic" || getWhatsNewReleaseValidationErrors(release).length > 0)
    return null;
  // Null means no revision is known, as after a fresh install, and then nothing counts as news.
  if (lastSeen === null || lastSeen >= release.revision) return null;
  // An item without its own revision takes the release's. After 124, an item from 124 is dropped
  // and one without a number, counted as 125, stays.
  const items = release.items.filter((item) => (item.announcedInRevision ?? release.revision) > lastSeen);
  return items.length > 0 ? { ...release, items } : null;
}
