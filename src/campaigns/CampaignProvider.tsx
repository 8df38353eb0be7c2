/*
 * Keeps the campaign view and the campaign store in two signals and shares them through a context.
 * The lazily loaded CampaignKeeper gets the same signals beside the children, so that the children
 * are drawn without waiting for it.
 */
import { createContext, type PropsWithChildren, use, useState } from "react";
import { lazyPart } from "@/core/launch/lazyPart";
import { CONTENT_API_BASE } from "@/core/settings";
import { createSignal, useSignal } from "@/core/state/signal";
import type { KeptCampaigns } from "./store/CampaignKeeper";
import type { CampaignStore } from "./store/campaignStore";
import { type CampaignView, STARTING_CAMPAIGNS } from "./store/campaignView";

const CampaignKeeper = lazyPart(() => import("./store/CampaignKeeper"), "CampaignKeeper");

const CampaignContext = createContext<KeptCampaigns | null>(null);
/**
 * Gives useSignal something to read where no provider stands, since a hook cannot be skipped.
 */
const noStore = createSignal<CampaignStore | null>(null);

export function CampaignProvider({ children }: PropsWithChildren) {
  // The initialiser runs once per mount, so the signals keep their identity and readers stay
  // subscribed.
  const [kept] = useState<KeptCampaigns>(() => ({
    view: createSignal(STARTING_CAMPAIGNS),
    store: createSignal<CampaignStore | null>(null),
  }));
  return (
    <CampaignContext value={kept}>
      <CampaignKeeper {...kept} />
      {children}
    </CampaignContext>
  );
}

/**
 * Unlike useCampaignStore, this throws without a provider.
 */
export function useCampaigns<T>(select: (view: CampaignView) => T): T {
  const kept = use(CampaignContext);
  if (!kept) throw new Error("CampaignProvider is required");
  return useSignal(kept.view, select);
}

/** Null until the first screen stands, and for good without a content server. */
export function useCampaignStore(): CampaignStore | null {
  const store = useSignal(use(CampaignContext)?.store ?? noStore);
  return CONTENT_API_BASE ? store : null;
}
