import { asFields } from "@/core/parse";
import type { Campaign } from "./campaign";
import { HOUR_MS, isCampaignId, isTime, isWhole } from "./campaignFields";

/** What the device remembers of one campaign. Its times are the device's. */
export interface CampaignHistoryEntry {
  views: number;
  lastViewedAt: number;
  snoozedUntil: number;
  dismissed: boolean;
}

export type CampaignHistory = Readonly<Record<string, CampaignHistoryEntry>>;

const MAX_ENTRIES = 300;

/** Ids grow over time, so the highest are the ones worth keeping. */
export function parseCampaignHistory(value: unknown): CampaignHistory {
  const newest = Object.entries(asFields(value) ?? {})
    .filter(([id]) => isCampaignId(id))
    .sort(([one], [other]) => Number(other) - Number(one))
    .slice(0, MAX_ENTRIES);
  const history: Record<string, CampaignHistoryEntry> = {};
  for (const [id, entry] of newest) {
    const { views, lastViewedAt, snoozedUntil, dismissed } = asFields(entry) ?? {};
    if (
      isWhole(views, 0, 1_000_000_000) &&
      isTime(lastViewedAt) &&
      isTime(snoozedUntil) &&
      typeof dismissed === "boolean"
    )
      history[id] = { views, lastViewedAt, snoozedUntil, dismissed };
  }
  return history;
}

/** One that was closed, and is opened again from its link, still does not come by itself. */
export function withView(history: CampaignHistory, { id }: Campaign, now: number): CampaignHistory {
  const { views = 0, dismissed = false } = history[id] ?? {};
  return { ...history, [id]: { views: views + 1, lastViewedAt: now, dismissed, snoozedUntil: 0 } };
}

export function withClosing(
  history: CampaignHistory,
  { id, cooldownHours }: Campaign,
  later: boolean,
  now: number,
): CampaignHistory {
  const { views = 1, lastViewedAt = now } = history[id] ?? {};
  const snoozedUntil = later ? now + cooldownHours * HOUR_MS : 0;
  return { ...history, [id]: { views, lastViewedAt, dismissed: !later, snoozedUntil } };
}
