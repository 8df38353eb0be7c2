import type { CampaignRichBody } from "./campaignRichBody";

export const CAMPAIGN_SCREENS = {
  home: "/",
  planning: "/planning",
  breathing: "/breathing",
  meditations: "/meditations",
  library: "/library",
  achievements: "/achievements",
  settings: "/settings",
  notifications: "/settings-section?section=notifications",
} as const;

export const CAMPAIGN_MOMENTS = ["visit", "cycle_complete"] as const;

export type CampaignScreen = keyof typeof CAMPAIGN_SCREENS;
export type CampaignMoment = (typeof CAMPAIGN_MOMENTS)[number];
/** "none" never comes by itself; asked for, it is a dialog. */
export type CampaignPresentation = "modal" | "banner" | "none";

/** Where a button or an image banner leads. */
export type Destination =
  | { type: "screen"; value: CampaignScreen }
  | { type: "content" | "course" | "pack" | "url"; value: string };

export type CampaignButton = { label: string } & (
  | Destination
  | { type: "dismiss"; value: "" }
  | { type: "later"; value: "" }
);

export interface CampaignVideoSource {
  version: 1;
  url: string;
  aspectRatio: number;
}

export interface CampaignImageOnly {
  version: 1;
  aspectRatio: number;
}

/** A message that the content server publishes. Its times are the server's. */
export interface Campaign {
  id: string;
  revision: number;
  title: string;
  body: string;
  bodyRich?: CampaignRichBody;
  presentation: CampaignPresentation;
  /** "primary": a push or a link carries out the first button at once. */
  pushDestination: "campaign" | "primary";
  audience: "all";
  platform: "all" | "ios" | "android";
  minVersion: string;
  startsAt: number;
  endsAt: number;
  showCountdown?: boolean;
  priority: number;
  maxViews: number;
  /** The least gap before it comes again by itself, and the length of "later". */
  cooldownHours: number;
  imageUrl: string | null;
  buttons: CampaignButton[];
  video?: CampaignVideoSource;
  imageOnly?: CampaignImageOnly;
  moments?: CampaignMoment[];
}

export function isCampaignScreen(value: unknown): value is CampaignScreen {
  return typeof value === "string" && Object.hasOwn(CAMPAIGN_SCREENS, value);
}

export function campaignMoments({ moments }: Campaign): readonly CampaignMoment[] {
  return moments ?? ["visit"];
}

/** The layout of a campaign that is its picture alone; null for any other. */
export function campaignImageOnly({
  imageOnly,
  imageUrl,
  video,
  presentation,
}: Campaign): CampaignImageOnly | null {
  return imageOnly && imageUrl !== null && !video && presentation !== "banner" ? imageOnly : null;
}
