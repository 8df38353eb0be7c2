import { StyleSheet, View } from "react-native";
import { ImageBannerSlot } from "@/campaigns/banners/ImageBannerSlot";
import { space } from "@/core/look/theme";
import { createSignal } from "@/core/state/signal";
import { KeepClear } from "@/home/lake/KeepClear";
import { useHome } from "@/home/session/useHome";
import { useIsAtRest } from "./useIsAtRest";

/** 0 without one. Home's rows make room for it. */
export const homeBannerHeight = createSignal(0);

/** Last on the page, so that it never moves the dial, and may come as soon as a cycle is over. */
export function HomeBanner() {
  const { timer } = useHome();
  const isAtRest = useIsAtRest();
  return (
    <KeepClear isFloor>
      <View onLayout={({ nativeEvent }) => homeBannerHeight.set(nativeEvent.layout.height)}>
        <ImageBannerSlot
          adoptOnPresent
          allowed={isAtRest}
          placement="home"
          present={!timer.isCycleInProgress}
          style={styles.banner}
        />
      </View>
    </KeepClear>
  );
}

const styles = StyleSheet.create({
  // As wide as the intention's field, and close under the sheet's handle: so a phone shows it whole.
  banner: { marginBottom: 0, marginTop: -space.xs, maxWidth: 480, paddingHorizontal: space.xl },
});
