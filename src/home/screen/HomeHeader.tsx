import { Animated, StyleSheet, View } from "react-native";
import { openPage } from "@/core/kit/pageNavigation";
import { ProfileSettingsButton } from "@/core/kit/ProfileSettingsButton";
import { useHome } from "@/home/session/useHome";
import { LakeModeSelector } from "@/rooms/entry";
import { AmbientSoundButton } from "@/sound/views/AmbientSoundButton";
import { AchievementsButton } from "@/statistics/entry";

export const HEADER_HEIGHT = 56;

export function HomeHeader() {
  const { quiet } = useHome();
  return (
    <Animated.View
      aria-hidden={quiet.isOn}
      importantForAccessibility={quiet.isOn ? "no-hide-descendants" : "auto"}
      style={[styles.header, { opacity: quiet.content, pointerEvents: quiet.isOn ? "none" : "box-none" }]}
    >
      <View style={styles.side}>
        <ProfileSettingsButton onPress={() => openPage("/settings")} />
        <AchievementsButton />
      </View>
      <View style={styles.side}>
        <LakeModeSelector />
        <AmbientSoundButton animated={!quiet.isOn} />
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  header: {
    alignItems: "center",
    flexDirection: "row-reverse",
    height: HEADER_HEIGHT,
    justifyContent: "space-between",
    paddingHorizontal: 16,
  },
  side: { alignItems: "center", flexDirection: "row-reverse", gap: 4 },
});
