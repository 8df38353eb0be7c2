/*
 * Describes an image banner and checks one that came from the server, field by field, before the
 * rest of the app sees it. parseImageBanner() looks at the flat fields itself and leaves the rules
 * and the destinations to the helpers below. One wrong field refuses the whole banner. The rules
 * are tied to the banner around them: their platforms must name its very placements, and a
 * campaign as destination must be the campaign of the rules.
 */
import { type Destination, isCampaignScreen } from "@/campaigns/records/campaign";
import {
  isCampaignId,
  isCourseId,
  isDistinct,
  isList,
  isPlainHttpsUrl,
  isText,
  isTime,
  isVersion,
  isWhole,
  matches,
} from "@/campaigns/records/campaignFields";
import { asFields, asOneOf } from "@/core/parse";

export const IMAGE_BANNER_PLACEMENTS = [
  "home",
  "planning",
  "habits",
  "breathing",
  "library",
  "meditations",
  "cards",
  "readiness",
] as const;
const PLATFORMS = ["android", "ios"] as const;

export type ImageBannerPlacement = (typeof IMAGE_BANNER_PLACEMENTS)[number];
type Platform = (typeof PLATFORMS)[number];

export type ImageBannerDestination = Destination | { type: "campaign"; value: string };

export interface ImageBannerRules {
  version: 2;
  /**
   * Has one key for each of the banner's placements, no more and no fewer; areRules() sees to it.
   */
  placementPlatforms: Partial<Record<ImageBannerPlacement, Platform[]>>;
  /** In place of the banner's own, on that platform. */
  destinations: Partial<Record<Platform, ImageBannerDestination>>;
  campaignId: string | null;
  dismissWithCampaign: boolean;
  audience: "all";
  minVersion: string;
  /** Whether it comes back after it was closed: in the next visit, or after so many hours. */
  recurrence: { mode: "never" | "visit" | "delay"; hours: number };
}

/** A wide picture for fixed places of the app. Its times are the server's. */
export interface ImageBanner {
  id: string;
  imageUrl: string;
  accessibilityLabel: string;
  placements: ImageBannerPlacement[];
  startsAt: number | null;
  endsAt: number | null;
  priority: number;
  sponsored: boolean;
  destination: ImageBannerDestination;
  rules?: ImageBannerRules;
  preview?: true;
}

/** The very record that came, or null: a tap compares it with the server's as text. */
export function parseImageBanner(value: unknown): ImageBanner | null {
  const {
    id,
    imageUrl,
    accessibilityLabel,
    placements,
    startsAt,
    endsAt,
    priority,
    sponsored,
    destination,
    rules,
    preview,
  } = asFields(value) ?? {};
  // The order matters: areRules() takes the length of the placements and walks through them, so
  // they must have passed isChoiceOf() first. When both times are given, the end must lie after
  // the start; equal times are refused.
  const isValid =
    isCampaignId(id) &&
    isPlainHttpsUrl(imageUrl) &&
    isText(accessibilityLabel, 200) &&
    isChoiceOf(placements, IMAGE_BANNER_PLACEMENTS) &&
    (startsAt === null || isTime(startsAt)) &&
    (endsAt === null || (isTime(endsAt) && (startsAt === null || endsAt > startsAt))) &&
    isWhole(priority, 0, 100) &&
    typeof sponsored === "boolean" &&
    (rules === undefined || areRules(rules, placements)) &&
    (preview === undefined || preview === true) &&
    isDestination(destination, asFields(rules)?.campaignId);
  // Neither copied nor trimmed: fields that are not known here stay in the record, and
  // isSameRecord() would miss them in its comparison of texts.
  return isValid ? (value as ImageBanner) : null;
}

/**
 * An empty list and a repeated name are refused, so the answer is a true subset of the allowed
 * names.
 */
function isChoiceOf(value: unknown, allowed: readonly string[]): value is string[] {
  return (
    isList(value, 1, allowed.length) && isDistinct(value) && value.every((name) => asOneOf(name, allowed))
  );
}

function areRules(value: unknown, placements: string[]): boolean {
  const rules = asFields(value) ?? {};
  const platforms = asFields(rules.placementPlatforms);
  const destinations = asFields(rules.destinations);
  const { mode, hours } = asFields(rules.recurrence) ?? {};
  // Equal counts and a hit for each distinct placement together make the keys the same set: home
  // and cards against keys home and library fail at cards. The hours go with the mode: 1 to 8760
  // for a delay, exactly 0 for the other two.
  return (
    rules.version === 2 &&
    platforms !== null &&
    Object.keys(platforms).length === placements.length &&
    placements.every((placement) => isChoiceOf(platforms[placement], PLATFORMS)) &&
    destinations !== null &&
    Object.entries(destinations).every(
      ([platform, destination]) =>
        asOneOf(platform, PLATFORMS) && isDestination(destination, rules.campaignId),
    ) &&
    (rules.campaignId === null || isCampaignId(rules.campaignId)) &&
    typeof rules.dismissWithCampaign === "boolean" &&
    rules.audience === "all" &&
    isVersion(rules.minVersion) &&
    (mode === "delay" ? isWhole(hours, 1, 8760) : (mode === "never" || mode === "visit") && hours === 0)
  );
}

/**
 * `campaignId` is the one in the rules. A banner without rules, or with null there, can therefore
 * not lead to a campaign, as no valid id equals undefined or null.
 */
function isDestination(destination: unknown, campaignId: unknown): boolean {
  const { type, value } = asFields(destination) ?? {};
  switch (type) {
    case "url":
      return isPlainHttpsUrl(value);
    case "screen":
      return isCampaignScreen(value);
    case "course":
      return isCourseId(value);
    case "content":
      // The number has 1 to 15 digits and no leading zero: p-10 passes, p-0 and p-01 do not.
      return matches(value, /^p-[1-9]\d{0,14}$/);
    case "campaign":
      return isCampaignId(value) && value === campaignId;
    default:
      return false;
  }
}
