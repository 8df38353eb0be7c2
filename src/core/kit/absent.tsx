import type { PropsWithChildren } from "react";
import { StyleSheet, View } from "react-native";
import { useAppLaunchScreenReady } from "@/core/launch/AppLaunchProvider";
import { appStrings } from "@/core/texts/appStrings";
import { AppBackground } from "@/core/background/AppBackground";
import { AppText } from "./AppText";
import { navigateBack } from "./pageNavigation";
import { SafeAreaFrame } from "./SafeAreaFrame";
import { ScreenHeader } from "./ScreenHeader";
import { fontFamilies } from "./theme";

/** Stands in a feature's place in the provider tree until the feature is there. */
export function AbsentProvider({ children }: PropsWithChildren) {
  return children;
}

/** The screen of a feature that is not there yet: it says so in one line. */
export function AbsentScreen({ title, isTab = false }: { title: string; isTab?: boolean }) {
  useAppLaunchScreenReady(true);
  return (
    <AppBackground backdrop={isTab ? "scene" : "canvas"}>
      <SafeAreaFrame style={styles.fill}>
        {isTab ? (
          <AppText accessibilityRole="header" style={styles.title} variant="headlineSmall">
            {title}
          </AppText>
        ) : (
          <ScreenHeader backLabel={appStrings.common.back} onBack={() => navigateBack()} title={title} />
        )}
        <View style={styles.middle}>
          <AppText variant="bodyLarge">{appStrings.common.nothingHereYet}</AppText>
        </View>
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  title: { fontFamily: fontFamilies.extraBold, paddingHorizontal: 20, paddingTop: 16 },
  middle: { alignItems: "center", flex: 1, justifyContent: "center", padding: 24 },
});
