/*
 * Draws the campaign surface once a campaign store exists, and nothing before.
 */
import { useCampaignStore } from "./CampaignProvider";
import { type HostOptions, useCampaignPresentation } from "./presentation/useCampaignPresentation";
import type { CampaignStore } from "./store/campaignStore";
import { CampaignSurface } from "./surface/CampaignSurface";

/** Shows campaigns over the screen that it stands in. */
export function CampaignHost(options: HostOptions) {
  const store = useCampaignStore();
  return store ? <Presented options={options} store={store} /> : null;
}

/**
 * A component of its own, so that the presentation hook runs with a store and is not called
 * conditionally.
 */
function Presented({ store, options }: { store: CampaignStore; options: HostOptions }) {
  return <CampaignSurface controller={useCampaignPresentation(store, options)} />;
}
