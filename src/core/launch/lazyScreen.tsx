import { usePathname } from "expo-router";
import { type ComponentType, useState } from "react";
import { StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import type { Backdrop } from "@/core/background/surfaceBackdrop";
import { AppButton } from "@/core/kit/AppButton";
import { isTabPath, navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { AppText } from "@/core/look/AppText";
import { appStrings } from "@/core/texts/appStrings";
import { CalmWait } from "@/core/waiting/CalmWait";
import { useAppLaunchScreenReady } from "./AppLaunchProvider";
import { createLazyCode, type PropsOf, useLazyCode } from "./lazyCode";

interface Options {
  /** Shown in the screen's place until its code is there: what the screen will draw itself, so that nothing flashes. */
  backdrop?: Backdrop;
  /** The screen waits for data, and calls `useAppLaunchScreenReady` itself once it shows them. */
  tellsWhenReady?: boolean;
}

/**
 * A screen whose code is loaded when it is first opened; every route but home's names its screen so.
 * When the app opens on it, the launch screen gives way as soon as the code is there.
 */
export function lazyScreen<Module, Name extends keyof Module>(
  importModule: () => Promise<Module>,
  name: Name,
  { backdrop = "canvas", tellsWhenReady = false }: Options = {},
): ComponentType<PropsOf<Module, Name>> {
  const code = createLazyCode(importModule, name);
  return function LazyScreen(props) {
    const state = useLazyCode(code, true);
    useAppLaunchScreenReady(state.status === "failed" || (state.status === "loaded" && !tellsWhenReady));
    if (state.status === "loaded") return <state.Component {...props} />;
    return (
      <AppBackground backdrop={backdrop}>
        {state.status === "failed" ? <LoadFailure onRetry={code.retry} /> : <CalmWait />}
      </AppBackground>
    );
  };
}

function LoadFailure({ onRetry }: { onRetry: () => void }) {
  const { back, loadFailed, retry } = appStrings.common;
  // The address changes while this screen still slides away.
  const [isTab] = useState(isTabPath(usePathname()));
  return (
    <SafeAreaFrame style={styles.fill}>
      {isTab ? null : (
        <ScreenHeader backLabel={back} onBack={() => navigateBack()} style={pageHeader} title="" />
      )}
      <View style={styles.middle}>
        <AppText role="alert" style={styles.message} variant="bodyLarge">
          {loadFailed}
        </AppText>
        <AppButton mode="contained" onPress={onRetry}>
          {retry}
        </AppButton>
      </View>
    </SafeAreaFrame>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  middle: { alignItems: "center", flex: 1, gap: 16, justifyContent: "center", padding: 24 },
  message: { textAlign: "center" },
});
