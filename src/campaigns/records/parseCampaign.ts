import { asFields, asOneOf } from "@/core/parse";
import {
  type Campaign,
  CAMPAIGN_MOMENTS,
  type CampaignImageOnly,
  type CampaignMoment,
  isCampaignScreen,
} from "./campaign";
import {
  isCampaignId,
  isCourseId,
  isDistinct,
  isHttpsUrl,
  isList,
  isPlainHttpsUrl,
  isText,
  isTime,
  isVersion,
  isWhole,
  matches,
} from "./campaignFields";
import { MAX_BODY_CHARACTERS, parseCampaignRichBody } from "./campaignRichBody";

/** A faulty rich body or picture layout is dropped; any other fault refuses the whole campaign. */
export function parseCampaign(value: unknown): Campaign | null {
  const fields = asFields(value);
  if (!fields) return null;
  const { bodyRich: givenBody, imageOnly: givenLayout, moments: givenMoments, ...plain } = fields;
  const moments = givenMoments === undefined ? undefined : parseMoments(givenMoments);
  const isValid =
    isCampaignId(plain.id) &&
    isWhole(plain.revision, 1, 1_000_000_000) &&
    isText(plain.title, 120) &&
    isText(plain.body, MAX_BODY_CHARACTERS) &&
    asOneOf(plain.presentation, ["modal", "banner", "none"]) &&
    asOneOf(plain.pushDestination, ["campaign", "primary"]) &&
    plain.audience === "all" &&
    asOneOf(plain.platform, ["all", "ios", "android"]) &&
    isVersion(plain.minVersion) &&
    isTime(plain.startsAt) &&
    isTime(plain.endsAt) &&
    plain.endsAt > plain.startsAt &&
    (plain.showCountdown === undefined || typeof plain.showCountdown === "boolean") &&
    isWhole(plain.priority, 0, 100) &&
    isWhole(plain.maxViews, 1, 100) &&
    isWhole(plain.cooldownHours, 1, 8760) &&
    (plain.imageUrl === null || isHttpsUrl(plain.imageUrl)) &&
    isList(plain.buttons, 1, 2) &&
    plain.buttons.every(isButton) &&
    (plain.video === undefined || isVideo(plain.video));
  if (!isValid || moments === null) return null;

  const campaign = plain as unknown as Campaign;
  const bodyRich = parseCampaignRichBody(givenBody, campaign.body);
  const imageOnly = parseImageOnly(givenLayout);
  return {
    ...campaign,
    ...(bodyRich && { bodyRich }),
    ...(imageOnly && { imageOnly }),
    ...(moments && { moments }),
  };
}

export function parseImageOnly(value: unknown): CampaignImageOnly | undefined {
  const { version, aspectRatio } = asFields(value) ?? {};
  return version === 1 && isRatio(aspectRatio, 0.5, 2) ? { version, aspectRatio } : undefined;
}

/** Moments that only a later app knows are passed over. */
function parseMoments(value: unknown): CampaignMoment[] | null {
  if (!isList(value, 1, 8) || !isDistinct(value) || value.some((name) => typeof name !== "string"))
    return null;
  const known = CAMPAIGN_MOMENTS.filter((moment) => value.includes(moment));
  return known.length > 0 ? known : null;
}

function isButton(button: unknown): boolean {
  const { type, label, value } = asFields(button) ?? {};
  if (!isText(label, 60)) return false;
  switch (type) {
    case "dismiss":
    case "later":
      return value === "";
    case "screen":
      return isCampaignScreen(value);
    case "content":
      return matches(value, /^[\w.:$-]{1,128}$/);
    case "course":
      return isCourseId(value);
    case "pack":
      return matches(value, /^cp-[1-9]\d{0,14}$/);
    case "url":
      return isHttpsUrl(value);
    default:
      return false;
  }
}

function isVideo(video: unknown): boolean {
  const { version, url, aspectRatio } = asFields(video) ?? {};
  return version === 1 && isPlainHttpsUrl(url) && isRatio(aspectRatio, 0.25, 4);
}

function isRatio(value: unknown, least: number, most: number): value is number {
  return typeof value === "number" && value >= least && value <= most;
}
