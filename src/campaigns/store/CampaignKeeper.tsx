import { useEffect } from "react";
import type { Signal } from "@/core/state/signal";
import { type CampaignStore, createCampaignStore } from "./campaignStore";
import type { CampaignView } from "./campaignView";

export interface KeptCampaigns {
  view: Signal<CampaignView>;
  store: Signal<CampaignStore | null>;
}

/** Runs the store for the provider, which must stay small: it is part of the app's start. */
export function CampaignKeeper({ view, store }: KeptCampaigns) {
  useEffect(() => {
    const campaigns = createCampaignStore(view);
    store.set(campaigns);
    return campaigns.start();
  }, [store, view]);
  return null;
}
