import type { Campaign } from "@/campaigns/records/campaign";
import type { CampaignState } from "./campaignState";

export type PushRegistrationStatus =
  | "checking"
  | "idle"
  | "ready"
  | "permission-required"
  | "offline"
  | "token-error"
  | "server-error";

export interface CampaignView {
  state: CampaignState | null;
  /** Of the last refresh; empty when that failed. */
  campaigns: readonly Campaign[];
  /** The number of the request that brought `campaigns`; 0 when none did. */
  listRequest: number;
  /** Counts the user's visits to the app. */
  session: number;
  /** The visit that has had its one campaign. */
  presentedSession: number;
  syncStatus: "loading" | "ready" | "error";
  permissionGranted: boolean;
  pushRegistrationStatus: PushRegistrationStatus;
  pushRegistrationErrorCode: string | null;
  isChangingConsent: boolean;
  /** A campaign is on some screen, or is being opened. */
  presentationBusy: boolean;
}

export const STARTING_CAMPAIGNS: CampaignView = {
  state: null,
  campaigns: [],
  listRequest: 0,
  session: 0,
  presentedSession: -1,
  syncStatus: "loading",
  permissionGranted: false,
  pushRegistrationStatus: "checking",
  pushRegistrationErrorCode: null,
  isChangingConsent: false,
  presentationBusy: false,
};
