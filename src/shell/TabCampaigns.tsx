/*
 * Decides when the tabs beside home may carry a campaign. Focus, the route, a session summary and
 * the keyboard are joined into `allowed`. The overlay scope goes to the host separately as
 * `mayOpen`, so an overlay on top changes that flag alone and leaves `allowed` as it was.
 */
import { useIsFocused, usePathname } from "expo-router";
import { CampaignHost } from "@/campaigns/CampaignHost";
import { CAMPAIGN_TAB_PRESENTATIONS, isCampaignTabPath } from "@/campaigns/campaignTabs";
import { useGuidedTabsDrawn } from "@/campaigns/destinations/guidedTabs";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { useKeyboardVisible } from "@/core/keyboard/useKeyboardVisible";
import { useVererazuFocusDisplay } from "@/timer/session/focusDisplay";

/** Campaigns on the tabs beside home, which has a host of its own. */
export function TabCampaigns() {
  const isFocused = useIsFocused();
  const path = usePathname();
  const { hasSessionSummary } = useVererazuFocusDisplay();
  const isKeyboardVisible = useKeyboardVisible();
  const isUncovered = useIsTopOverlayScope(null);
  useGuidedTabsDrawn();
  return (
    <CampaignHost
      allowed={isFocused && isCampaignTabPath(path) && !hasSessionSummary && !isKeyboardVisible}
      mayOpen={isUncovered}
      presentations={CAMPAIGN_TAB_PRESENTATIONS}
    />
  );
}
