import type { Campaign, CampaignPresentation } from "@/campaigns/records/campaign";

/** The home route's parameters that ask for a campaign. */
export interface CampaignLink {
  campaignId?: string;
  preview?: string;
  fromBanner?: string;
  /** Makes each tap on a banner a request of its own. */
  requestKey?: string;
}

/** What a screen that shows campaigns tells of itself. */
export interface PresentationInputs extends CampaignLink {
  /** While false nothing shows, and what was held is dropped. It must not follow the campaign's own dialog. */
  allowed: boolean;
  /** While false nothing new opens, as under another dialog; what shows stays. */
  mayOpen: boolean;
  /** Another value for each full cycle whose summary was closed. */
  cycleMoment?: number | null;
  /** False for a page that shows what a link asks for: nothing comes by itself at a visit, or goes with the list. */
  automatic?: boolean;
  /** The user has closed the campaign or left by it. A page that passes this makes room for where a button leads. */
  onClosed?(): void;
  /** Only these come by themselves, and stay. */
  presentations?: readonly CampaignPresentation[];
}

/** One showing of a campaign. */
export interface Showing {
  campaign: Campaign;
  preview: boolean;
  /** Begins the id of each of its events. */
  key: string;
  /** For one that was fetched by its id: lists up to this request know less than it does. */
  newerThanList: number | null;
  /** It came at the end of a cycle. */
  ofCycle: boolean;
}

export interface PresentationState {
  showing: Showing | null;
  /** The layout of a countdown that ran out on screen. */
  ended: CampaignPresentation | null;
  busy: boolean;
  hasFailed: boolean;
  /** A push leads straight to the first button's target: the campaign is seen only if that fails. */
  isUnseen: boolean;
  isFullScreen: boolean;
}

export const NOTHING_SHOWN = {
  showing: null,
  ended: null,
  hasFailed: false,
  isUnseen: false,
  isFullScreen: false,
} as const satisfies Partial<PresentationState>;

/** What the surface draws. */
export interface PresentationView {
  campaign: Campaign | null;
  visible: boolean;
  busy: boolean;
  expired: boolean;
  presentation: CampaignPresentation | null;
  error: boolean;
  preview: boolean;
}
