/*
 * Checks an unknown value field by field and gives back a typed campaign, or null. parseCampaign
 * first takes out the rich body, the picture layout and the moments, which have parsers of their
 * own, and puts the rest through one shape check. That check leans on smaller ones for buttons,
 * video and ratios. The parts are joined again only when the plain fields have passed.
 */
import { asBoolean, asFields } from "@/core/parse";
import { type Check, hasShape, isAbsentOr, isNullOr, isOneOf, passes } from "@/core/shape";
import {
  type Campaign,
  CAMPAIGN_MOMENTS,
  type CampaignButton,
  type CampaignImageOnly,
  type CampaignMoment,
  type CampaignVideoSource,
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

type PlainCampaign = Omit<Campaign, "bodyRich" | "imageOnly" | "moments">;

const BUTTON_VALUES: Record<CampaignButton["type"], Check<string>> = {
  dismiss: isOneOf([""]),
  later: isOneOf([""]),
  screen: isCampaignScreen,
  content: (value) => matches(value, /^[\w.:$-]{1,128}$/),
  course: isCourseId,
  // One to 15 digits without a leading zero, so the number stays below Number.MAX_SAFE_INTEGER:
  // cp-7 passes, cp-0 and cp-07 do not.
  pack: (value) => matches(value, /^cp-[1-9]\d{0,14}$/),
  url: isHttpsUrl,
};

const isVideo = hasShape<CampaignVideoSource>({
  version: isOneOf([1]),
  url: isPlainHttpsUrl,
  aspectRatio: (value) => isRatio(value, 0.25, 4),
});

const isPlainCampaign = hasShape<PlainCampaign>({
  id: isCampaignId,
  revision: (value) => isWhole(value, 1, 1_000_000_000),
  title: (value) => isText(value, 120),
  body: (value) => isText(value, MAX_BODY_CHARACTERS),
  presentation: isOneOf(["modal", "banner", "none"]),
  pushDestination: isOneOf(["campaign", "primary"]),
  audience: isOneOf(["all"]),
  platform: isOneOf(["all", "ios", "android"]),
  minVersion: isVersion,
  startsAt: isTime,
  endsAt: isTime,
  showCountdown: isAbsentOr(passes(asBoolean)),
  priority: (value) => isWhole(value, 0, 100),
  maxViews: (value) => isWhole(value, 1, 100),
  cooldownHours: (value) => isWhole(value, 1, 8760),
  imageUrl: isNullOr(isHttpsUrl),
  // isList must stand first: every can only be called on an array.
  buttons: (value) => isList(value, 1, 2) && value.every(isButton),
  video: isAbsentOr(isVideo),
});

/** A faulty rich body or picture layout is dropped; any other fault refuses the whole campaign. */
export function parseCampaign(value: unknown): Campaign | null {
  const {
    bodyRich: givenBody,
    imageOnly: givenLayout,
    moments: givenMoments,
    ...plain
  } = asFields(value) ?? {};
  const moments = givenMoments === undefined ? undefined : parseMoments(givenMoments);
  // Absent moments are undefined and pass; faulty ones are null and refuse the campaign. The times
  // are compared last, once the shape check has shown that they are there.
  if (moments === null || !isPlainCampaign(plain) || plain.endsAt <= plain.startsAt) return null;
  const bodyRich = parseCampaignRichBody(givenBody, plain.body);
  const imageOnly = parseImageOnly(givenLayout);
  return {
    ...plain,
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
  // The result follows the order of CAMPAIGN_MOMENTS, not that of the input.
  const known = CAMPAIGN_MOMENTS.filter((moment) => value.includes(moment));
  // If no name is known, null refuses the campaign; undefined would pass it on as one without
  // moments.
  return known.length > 0 ? known : null;
}

function isButton(button: unknown): button is CampaignButton {
  const { type, label, value } = asFields(button) ?? {};
  return isText(label, 60) && isButtonType(type) && BUTTON_VALUES[type](value);
}

function isButtonType(type: unknown): type is CampaignButton["type"] {
  // An own key is required, so that a type such as toString cannot reach an inherited function in
  // the table.
  return typeof type === "string" && Object.hasOwn(BUTTON_VALUES, type);
}

function isRatio(value: unknown, least: number, most: number): value is number {
  // NaN fails both comparisons, so it needs no check of its own.
  return typeof value === "number" && value >= least && value <= most;
}
