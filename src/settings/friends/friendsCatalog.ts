/*
 * Defines the shape of the friends catalog and turns unknown data into it, or throws. Parsing goes
 * from the whole to the parts, from the envelope to each friend and on to the links. The result is
 * built anew from the checked fields, so extra fields are dropped.
 */
import { asArray, asFields, asInteger, asOneOf, asString } from "@/core/parse";
import { asOutsideUrl } from "@/settings/frame/asOutsideUrl";

export const SOCIAL_PLATFORMS = ["instagram", "facebook", "tiktok"] as const;
export type SocialPlatform = (typeof SOCIAL_PLATFORMS)[number];

/**
 * Whole host names are compared, so a subdomain that is not listed is refused.
 */
const hosts: Record<SocialPlatform, readonly string[]> = {
  instagram: ["instagram.com", "www.instagram.com"],
  facebook: ["facebook.com", "www.facebook.com", "m.facebook.com"],
  tiktok: ["tiktok.com", "www.tiktok.com", "vm.tiktok.com", "vt.tiktok.com"],
};

export interface FriendLink {
  platform: SocialPlatform;
  url: string;
}

export interface Friend {
  id: number;
  name: string;
  imageUrl: string | null;
  links: readonly FriendLink[];
}

export interface FriendsCatalog {
  schemaVersion: 1;
  /** False switches the page off. */
  enabled?: boolean;
  friends: readonly Friend[];
}

export function isHttpsUrl(value: unknown): value is string {
  return asOutsideUrl(value) !== null;
}

/** An account on the very service that its button names. */
export function isFriendLink(value: unknown): value is FriendLink {
  const link = asFields(value);
  const platform = asOneOf(link?.platform, SOCIAL_PLATFORMS);
  const url = asOutsideUrl(link?.url);
  // An address without a path still has the pathname "/", of length 1: tiktok.com/ is refused,
  // while vm.tiktok.com/a has length 2 and passes.
  return (
    platform !== null && url !== null && hosts[platform].includes(url.hostname) && url.pathname.length > 1
  );
}

/** One bad entry refuses the whole catalog. */
export function parseFriendsCatalog(value: unknown): FriendsCatalog {
  const { schemaVersion, enabled, friends: listed } = asFields(value) ?? {};
  const entries = asArray(listed);
  if (schemaVersion !== 1 || !entries || entries.length > 500) throw new Error("Invalid friends catalog");
  if (enabled !== undefined && typeof enabled !== "boolean") throw new Error("Invalid friends availability");
  // Entries are parsed even when the catalog is switched off, so a bad one throws there as well.
  const friends = entries.map(parseFriend);
  // The set keeps one of each id: ids 1, 1 and 2 leave a size of 2 against 3 friends. The screen
  // uses the id as the key of its rows.
  if (new Set(friends.map(({ id }) => id)).size < friends.length) throw new Error("Invalid friend");
  return {
    schemaVersion,
    ...(enabled !== undefined && { enabled }),
    friends: enabled === false ? [] : friends,
  };
}

function parseFriend(value: unknown): Friend {
  const friend = asFields(value) ?? {};
  const id = asInteger(friend.id, 1);
  const name = asString(friend.name) ?? "";
  const links = asArray(friend.links) ?? [];
  const { imageUrl } = friend;
  // The length is taken before trimming, so outer spaces count towards the 120.
  const hasName = name.trim() !== "" && name.length <= 120;
  const hasLinks = links.length >= 1 && links.length <= 10;
  if (
    id === null ||
    !hasName ||
    !(imageUrl === null || isHttpsUrl(imageUrl)) ||
    !hasLinks ||
    !links.every(isFriendLink)
  ) {
    throw new Error("Invalid friend");
  }
  return { id, name: name.trim(), imageUrl, links: links.map(({ platform, url }) => ({ platform, url })) };
}
