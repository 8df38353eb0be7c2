import { useEffect } from "react";
import { useCampaignStore } from "@/campaigns/CampaignProvider";
import type { Signal } from "@/core/state/signal";
import { BannerArea } from "./BannerArea";
import { type BannerStore, createBannerStore } from "./bannerStore";

/** The view comes with the store: loaded apart, it could arrive after the catalog and push a list down. */
export type KeptBanners = Signal<{ store: BannerStore; Area: typeof BannerArea } | null>;

/** Runs the store for the provider, which must stay small: it is part of the app's start. */
export function BannerKeeper({ kept }: { kept: KeptBanners }) {
  const campaigns = useCampaignStore();
  useEffect(() => {
    if (!campaigns) return;
    const store = createBannerStore(campaigns);
    kept.set({ store, Area: BannerArea });
    return store.start();
  }, [campaigns, kept]);
  return null;
}
