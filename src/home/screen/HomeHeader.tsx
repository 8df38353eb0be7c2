/*
 * Lays out the bar at the top of home, with settings and achievements at one end, the lake
 * selector and the sound button at the other, and open sky between them. Quiet stops the sound
 * button's animation and keeps its hint away. The hint is a lazily loaded part and is positioned
 * by calculation from the measures below, not by measuring the button.
 */
import { useIsFocused } from "expo-router";
import { StyleSheet, View } from "react-native";
import { openPage } from "@/core/kit/pageNavigation";
import { ProfileSettingsButton } from "@/core/kit/ProfileSettingsButton";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useScreenReader } from "@/core/kit/useScreenReader";
import { lazyPart } from "@/core/launch/lazyPart";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { KeepClear } from "@/home/lake/KeepClear";
import { LakeSelectorSlot } from "@/home/lake/lakeSlots";
import { useHome } from "@/home/session/useHome";
import { toCycleParams } from "@/settings/settingsRoute";
import { AmbientSoundButton } from "@/sound/views/AmbientSoundButton";
import { AchievementsButton } from "@/statistics/AchievementsButton";

const AmbientAutoplayHint = lazyPart(
  () => import("@/sound/views/AmbientAutoplayHint"),
  "AmbientAutoplayHint",
);

/**
 * The height of the bar, which is also the base for the hint's vertical position.
 */
export const HEADER_HEIGHT = 56;
const SIDE_MARGIN = 16;
/**
 * The width assumed for the sound button when the hint is placed. It isn't applied to the button,
 * so a change of its size has to be repeated here.
 */
const SOUND_BUTTON = 52;

export function HomeHeader() {
  const { quiet, timer, isFirstCycle } = useHome();
  const params = toCycleParams({ cycleActive: timer.isCycleInProgress, firstCycle: isFirstCycle });
  return (
    <View style={styles.header}>
      <View style={styles.side}>
        <ProfileSettingsButton onPress={() => openPage({ pathname: "/settings", params })} />
        <AchievementsButton />
      </View>
      <KeepClear isSky style={styles.middle} />
      <View style={styles.side}>
        <LakeSelectorSlot />
        <AmbientSoundButton animated={!quiet.isOn} />
      </View>
      <SoundHint canShow={!quiet.isOn} />
    </View>
  );
}

/** Under the sound button, which stands at the left end. */
function SoundHint({ canShow }: { canShow: boolean }) {
  const { width } = useResponsiveLayout();
  // The anchor is the middle of the button, at 16 + 52 / 2 = 42 from the edge and at 56 - 6 = 50
  // from the top. It holds only while the sound button is the outermost item on its side.
  return (
    <AmbientAutoplayHint
      anchor={{ x: SIDE_MARGIN + SOUND_BUTTON / 2, y: HEADER_HEIGHT - 6, containerWidth: width }}
      canShow={useIsFocused() && canShow}
      reduceMotion={useReduceMotion(true)}
      screenReaderEnabled={useScreenReader()}
    />
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    height: HEADER_HEIGHT,
    justifyContent: "space-between",
    paddingHorizontal: SIDE_MARGIN,
  },
  middle: { alignSelf: "stretch", flex: 1, pointerEvents: "none" },
  side: { alignItems: "center", flexDirection: "row-reverse", gap: 4 },
});
