/*
 * Draws the banner of one placement and passes what happens on the screen to a banner slot, which
 * decides what is shown. Focus, presence and permission to interact go into the slot through
 * update; room, banner, interactivity and notice come back through its view. Closing a banner also
 * puts up a short guard against a second tap. Notices and the guard are drawn in portals, outside
 * the layout of the banner.
 */
import { useIsFocused } from "expo-router";
import { useEffect, useLayoutEffect, useState } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { useTheme } from "react-native-paper";
import { AppPortal } from "@/core/dialogs/AppPortal";
import { AppSnackbar } from "@/core/dialogs/AppSnackbar";
import { useIsTopOverlayScope } from "@/core/dialogs/overlayScope";
import { DOUBLE_TAP_MS } from "@/core/kit/doubleTap";
import { DoubleTapGuard } from "@/core/kit/DoubleTapGuard";
import { useTabContentInset } from "@/core/kit/tabMetrics";
import { radius } from "@/core/look/theme";
import { useSignal } from "@/core/state/signal";
import { appStrings } from "@/core/texts/appStrings";
import { useGuidedContentCatalog } from "@/guided/GuidedContentProvider";
import { BannerPicture } from "./BannerPicture";
import { createBannerSlot } from "./bannerSlot";
import type { BannerStore } from "./bannerStore";
import type { ImageBannerPlacement } from "./imageBanner";

export interface ImageBannerSlotProps {
  /** Read once. */
  placement: ImageBannerPlacement;
  /** False while the screen covers its content: the slot is then empty. */
  present?: boolean;
  /** While false, as under any dialog, the banner stays but takes no press and counts no view. */
  allowed?: boolean;
  /** Takes a banner up also when `present` turns true on a screen that is in front already. */
  adoptOnPresent?: boolean;
  /** For the room round the picture. */
  style?: StyleProp<ViewStyle>;
}

export function BannerArea({
  store,
  placement,
  present = true,
  allowed = true,
  adoptOnPresent = false,
  style,
}: ImageBannerSlotProps & { store: BannerStore }) {
  const { colors } = useTheme();
  // Selects the function alone, so that other changes in the catalog do not draw the banner anew.
  const refreshCatalog = useGuidedContentCatalog((catalog) => catalog.refreshCatalog);
  // Made once per mount: a later change of store or placement does not reach the slot.
  const [slot] = useState(() => createBannerSlot(store, placement, refreshCatalog));
  const isFocused = useIsFocused();
  const isUncovered = useIsTopOverlayScope(null);
  const tabInset = useTabContentInset();
  // Stands before the update below, because effects run in order on mount and the slot is to be
  // started first. What start returns serves as the cleanup.
  useLayoutEffect(() => slot.start(), [slot]);
  // A layout effect, so that the slot knows the new state before the screen is painted. The banner
  // is interactive only if the caller allows it and no overlay scope lies on top.
  useLayoutEffect(
    () => slot.update({ isFocused, present, allowed: allowed && isUncovered, adoptOnPresent }),
    [adoptOnPresent, allowed, isFocused, isUncovered, present, slot],
  );
  const { hasRoom, banner, interactive, busy, notice } = useSignal(slot.view);

  // What lay below moves under the finger that has closed the banner.
  const [isJustClosed, setJustClosed] = useState(false);
  // The guard goes after DOUBLE_TAP_MS. Unmounting clears the timer.
  useEffect(() => {
    if (!isJustClosed) return;
    const timer = setTimeout(() => setJustClosed(false), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, [isJustClosed]);

  function close() {
    // Set in the same press as the closing, so that the guard is there when the banner goes.
    setJustClosed(true);
    slot.close();
  }

  // Offered for the storage notice alone; the other notice can just be dismissed.
  const retry = { label: appStrings.campaigns.retry, onPress: () => void store.refresh() };
  // hasRoom and banner are separate: the box can hold its place while no picture is there. The
  // notice stands outside that room, so it can be shown even when the room is gone.
  return (
    <>
      {hasRoom ? (
        <View style={[styles.area, style]} testID={`image-banner-${placement}`}>
          <View style={[styles.box, { backgroundColor: colors.surfaceVariant }]}>
            {banner ? (
              <BannerPicture
                banner={banner}
                busy={busy}
                interactive={interactive}
                onClose={close}
                onOpen={() => void slot.open()}
                onSeen={slot.impression}
              />
            ) : null}
          </View>
        </View>
      ) : null}
      {notice ? (
        <AppPortal>
          <AppSnackbar
            action={notice === "storage" ? retry : undefined}
            onDismiss={slot.dismissError}
            tone="error"
            visible
            wrapperStyle={{ bottom: tabInset }}
          >
            {notice === "storage" ? appStrings.imageBanners.storageError : appStrings.campaigns.unavailable}
          </AppSnackbar>
        </AppPortal>
      ) : null}
      {isJustClosed ? (
        <AppPortal>
          <DoubleTapGuard />
        </AppPortal>
      ) : null}
    </>
  );
}

/**
 * The box is three times as wide as high: 360 wide gives 120 high, and the widest, 720, gives 240.
 */
const styles = StyleSheet.create({
  area: { alignSelf: "center", marginVertical: 18, maxWidth: 720, width: "100%" },
  box: { aspectRatio: 3, borderRadius: radius.row, overflow: "hidden", width: "100%" },
});
