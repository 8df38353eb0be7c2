/*
 * Lays out a settings page: background, header, save line and a scrolling body that takes the
 * children. The header and the save line stand outside the scroll view, so they keep their place
 * while the body moves. One ref is shared by the scroll view and the hook for the first offset;
 * the hook makes the jump and hands back the function that the scroll view calls whenever its
 * content changes size.
 */
import type { Href } from "expo-router";
import { type PropsWithChildren, useRef } from "react";
import { type ScrollView, StyleSheet, View } from "react-native";
import { AppBackground } from "@/core/background/AppBackground";
import { KeyboardAwareScrollView } from "@/core/keyboard/KeyboardAwareScrollView";
import { navigateBack } from "@/core/kit/pageNavigation";
import { SafeAreaFrame } from "@/core/kit/SafeAreaFrame";
import { pageHeader, ScreenHeader } from "@/core/kit/ScreenHeader";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { PreferencesSaveStatus } from "./PreferencesSaveStatus";
import { settingsColumn } from "./settingsColumn";
import { useInitialScroll } from "./useInitialScroll";

interface Props {
  title: string;
  /** Where back leads when the page was opened by its address. */
  backFallback?: Href;
  /** Only the first value counts. */
  initialScrollOffset?: number;
}

/** The frame of every page of the settings. */
export function SettingsScaffold({
  title,
  backFallback = "/",
  initialScrollOffset,
  children,
}: PropsWithChildren<Props>) {
  const scrollView = useRef<ScrollView>(null);
  // The hook sets its target in an effect, when the ref has been filled. A negative offset becomes
  // 0, and without an offset there is no jump. From 600 ms after the target was set, size changes
  // are ignored, so late growth doesn't pull the user back.
  const followContentSize = useInitialScroll(scrollView, initialScrollOffset);
  return (
    <AppBackground backdrop="canvas">
      <SafeAreaFrame style={styles.fill}>
        <ScreenHeader
          backLabel={appStrings.preferences.settingsNavigation.back}
          onBack={() => navigateBack(backFallback)}
          style={[settingsColumn, pageHeader]}
          title={title}
        />
        <View style={[settingsColumn, styles.status]}>
          <PreferencesSaveStatus />
        </View>
        <KeyboardAwareScrollView
          contentContainerStyle={[settingsColumn, styles.content]}
          onContentSizeChange={followContentSize}
          ref={scrollView}
          showsVerticalScrollIndicator={false}
          style={styles.fill}
        >
          {children}
        </KeyboardAwareScrollView>
      </SafeAreaFrame>
    </AppBackground>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // The line is as high as its button; its words belong close under the title.
  status: { marginTop: -space.sm, paddingLeft: space.gutter, paddingRight: 52 },
  content: { paddingBottom: space.xxxl },
});
