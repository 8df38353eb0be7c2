import { LATEST_TIME, isWhole } from "@/campaigns/records/campaignFields";

let offset = 0;

/** The server's time, by which campaigns begin and end. */
export function campaignNow(): number {
  return Date.now() + offset;
}

/** The answer is taken to have been under way for half of the exchange. */
export function syncCampaignClock(serverNow: unknown, sentAt: number, receivedAt: number): void {
  offset = isWhole(serverNow, 1, LATEST_TIME)
    ? serverNow + Math.max(0, receivedAt - sentAt) / 2 - receivedAt
    : 0;
}
