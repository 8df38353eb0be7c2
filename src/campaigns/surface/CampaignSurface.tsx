/*
 * Decides where and in which form the controller's current campaign appears. A banner becomes a
 * bar above the tabs in a portal, and other presentations use a dialog; either holds the ended
 * offer, a picture alone, or the full content. The choice of content and the height limit are
 * worked out first and then handed to whichever frame is in use. A failure notice gets a portal of
 * its own, independent of both.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import type { CampaignController } from "@/campaigns/presentation/useCampaignPresentation";
import { campaignImageOnly } from "@/campaigns/records/campaign";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { SwipeDismissableDialog } from "@/core/dialogs/SwipeDismissableDialog";
import { DoubleTapGuard, useDoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { GlassSurface } from "@/core/look/GlassSurface";
import { radius, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { appStrings } from "@/core/texts/appStrings";
import { useWindowSize } from "@/platform/view/window";
import { CampaignContent, EndedOffer } from "./CampaignContent";
import { campaignImageWindowSize } from "./campaignImageWindowSize";
import { CampaignPicture } from "./CampaignPicture";

const NOTICE_MS = 6000;
const BAR_LIFT = 85;

/**
 * A constant outside the component, so the dialog gets the same function on every render. It
 * refuses each request to start a drag from the content.
 */
const never = () => false;

/** The campaign that the controller holds, the view of one that has ended, and the notice of a failure. */
export function CampaignSurface({ controller }: { controller: CampaignController }) {
  const { campaign, visible, busy, expired, presentation, error, dismiss, closeNotice } = controller;
  const { colors } = useTheme();
  const window = useWindowSize();
  const { isShortWindow } = useResponsiveLayout();
  const insets = useSafeAreaInsets();
  const tabInset = useTabContentInset();
  // Holds the key of the one picture that failed, not a plain flag, so that a failure does not
  // carry over to the next campaign.
  const [failedPicture, setFailedPicture] = useState("");
  const isBar = presentation === "banner";
  const showsBar = visible && isBar;
  // The guard can outlast the bar, which is why the portal below is mounted for either of them.
  const isBarGuarded = useDoubleTapGuard(showsBar);

  // A new revision or another address changes the key, and the picture gets another try without
  // any reset.
  const pictureKey = campaign ? `${campaign.id}:${campaign.revision}:${campaign.imageUrl}` : "";
  // After a failed load this turns null, and the same campaign is drawn as full content with its
  // title, words and buttons.
  const imageOnly = campaign && pictureKey !== failedPicture ? campaignImageOnly(campaign) : null;
  // The tab bar can be higher than usual, and a mini player can stand on it.
  const barBottom = Math.max(insets.bottom + BAR_LIFT, tabInset - space.xs);
  // Space kept free under the content: a bar must clear the tabs, a dialog only the bottom inset
  // and a margin.
  const below = isBar ? barBottom : insets.bottom + space.gutter;
  // The clamp keeps a very low window from giving a negative height.
  const maxHeight = Math.max(0, window.height - insets.top - space.gutter - below);

  // The ended offer is tested first, so it wins even while a campaign is still held. With neither,
  // the content stays null.
  let content = null;
  if (expired) content = <EndedOffer controller={controller} maxHeight={maxHeight} />;
  else if (campaign && imageOnly) {
    content = (
      <CampaignPicture
        aspectRatio={imageOnly.aspectRatio}
        campaign={campaign}
        controller={controller}
        onError={() => setFailedPicture(pictureKey)}
      />
    );
  } else if (campaign)
    content = (
      <CampaignContent
        campaign={campaign}
        controller={controller}
        isCompact={isBar && isShortWindow}
        maxHeight={maxHeight}
      />
    );

  // Null unless a picture stands alone; the dialog then gets no exact width and keeps its own
  // sizing.
  const pictureWidth = imageOnly && campaignImageWindowSize(window, insets, imageOnly.aspectRatio).width;
  return (
    <>
      <SwipeDismissableDialog
        canStartContentDrag={never}
        exactWidth={pictureWidth ?? undefined}
        onDismiss={() => dismiss()}
        onDismissRequest={(proceed) => {
          // While an action runs, the request is dropped, so the dialog cannot be dismissed in the
          // middle of it.
          if (!busy) proceed();
        }}
        opaque
        showDragHandle={false}
        visible={visible && !isBar}
      >
        {content}
      </SwipeDismissableDialog>
      {showsBar || isBarGuarded ? (
        <AppPortal>
          {showsBar ? (
            <View style={[styles.barPlace, { bottom: barBottom }]}>
              {/* Nothing blurs what lies behind it, so the words there must not shine through. */}
              <GlassSurface style={[styles.bar, { backgroundColor: `${colors.surface}FA` }]}>
                {content}
              </GlassSurface>
            </View>
          ) : null}
          {isBarGuarded ? <DoubleTapGuard /> : null}
        </AppPortal>
      ) : null}
      {/* Portals stack in the order of their mounting: only one that comes last lies above the dialog. */}
      {error ? (
        <AppPortal>
          <AppSnackbar
            duration={NOTICE_MS}
            onDismiss={closeNotice}
            tone="error"
            visible
            wrapperStyle={visible && !isBar ? null : { bottom: tabInset - insets.bottom - space.md }}
          >
            {appStrings.campaigns.unavailable}
          </AppSnackbar>
        </AppPortal>
      ) : null}
    </>
  );
}

/**
 * The place spans the width between the margins, but box-none lets touches beside the bar reach
 * the screen behind. The bar is centred there and stops growing at 640.
 */
const styles = StyleSheet.create({
  barPlace: {
    alignItems: "center",
    left: space.gutter,
    pointerEvents: "box-none",
    position: "absolute",
    right: space.gutter,
  },
  bar: { borderRadius: radius.card, boxShadow: "0 8px 18px rgba(0,0,0,0.18)", maxWidth: 640, width: "100%" },
});
