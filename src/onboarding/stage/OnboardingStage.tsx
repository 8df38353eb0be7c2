import { type PropsWithChildren, type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { liveFrame } from "@/companion/figure/liveWyla";
import { radius, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useWholeWindow } from "@/platform/keyboard";
import { type HeadAnchor, WYLA_ASPECT, WYLA_HEAD } from "../figure/wylaMeasures";
import { onboardingSceneColors } from "../look/sceneColors";
import type { BubbleSpeech } from "../speech/useOnboardingSpeech";
import { LOW_WINDOW } from "./conversationGeometry";
import { Ground } from "./Ground";
import { ONBOARDING_HEADER } from "./OnboardingHeader";
import { onboardingWylaSize, wylaSpeechLane } from "./speechPlacement";
import { WylaSpeechBubble } from "./WylaSpeechBubble";

/** The panel is as high for every step, or figure and ground would jump with it. */
const PANEL_HEIGHT = 460;

export function useOnboardingLayout() {
  const { height: windowHeight } = useWholeWindow();
  const { fontScale } = useResponsiveLayout();
  const wylaWidth = onboardingWylaSize({ windowHeight, aspect: WYLA_ASPECT, head: WYLA_HEAD });
  const wylaHeight = wylaWidth * WYLA_ASPECT;
  return { wylaWidth, wylaHeight, speechLane: wylaSpeechLane({ wylaHeight, head: WYLA_HEAD, fontScale }) };
}

interface Props extends ReturnType<typeof useOnboardingLayout> {
  header: ReactNode;
  wyla: ReactNode;
  head: HeadAnchor;
  speech?: BubbleSpeech | null;
  /** Each page begins at its top. */
  page?: string;
  footer?: ReactNode;
}

/** The figure with his bubble on the islet, over a panel in the app's own theme. */
export function OnboardingStage(props: PropsWithChildren<Props>) {
  const { header, wyla, wylaWidth, wylaHeight, speechLane, head, speech, footer, children } = props;
  const insets = useSafeAreaInsets();
  const { colors } = useTheme();
  const window = useWholeWindow();
  const { contentMaxWidth, fontScale } = useResponsiveLayout();
  const [stage, setStage] = useState({ y: 0, height: 0 });
  const isLow = window.height - insets.top - insets.bottom < LOW_WINDOW;
  const contentWidth = Math.min(window.width, contentMaxWidth);
  const geometry = { contentWidth, wylaWidth, wylaHeight, head, stageHeight: stage.height };
  const panel = {
    // Glass would turn grey over the dark water.
    backgroundColor: colors.surface,
    borderColor: colors.outlineVariant,
    flexBasis: PANEL_HEIGHT * Math.max(1, fontScale),
    marginBottom: Math.max(insets.bottom, space.sm),
  };

  return (
    <View style={styles.frame}>
      <Ground feetY={insets.top + stage.y + stage.height - liveFrame.footMargin * wylaHeight} />
      <View style={[styles.column, { marginTop: insets.top, maxWidth: contentMaxWidth }]}>
        <View style={[styles.header, isLow && styles.lowHeader]}>{header}</View>
        <View
          onLayout={({ nativeEvent: { layout } }) => setStage({ y: layout.y, height: layout.height })}
          style={[styles.stage, { minHeight: wylaHeight + speechLane }]}
        >
          {speech ? <WylaSpeechBubble {...geometry} speech={speech} /> : null}
          {wyla}
        </View>
        <View style={[styles.panel, panel]}>
          <ScrollView
            key={props.page}
            contentContainerStyle={[styles.content, isLow && styles.lowContent]}
            showsVerticalScrollIndicator={false}
          >
            {children}
          </ScrollView>
          {footer ? <View style={[styles.footer, isLow && styles.lowFooter]}>{footer}</View> : null}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  frame: { backgroundColor: onboardingSceneColors.storyBase, flex: 1 },
  column: { alignSelf: "center", flex: 1, width: "100%" },
  header: { minHeight: ONBOARDING_HEADER, zIndex: 2 },
  stage: { alignItems: "center", flexGrow: 1, justifyContent: "flex-end" },
  panel: {
    borderCurve: "continuous",
    borderRadius: radius.sheet,
    boxShadow: "0 -8px 28px rgba(3,12,10,0.28)",
    borderWidth: 1,
    flexShrink: 1,
    overflow: "hidden",
    marginHorizontal: space.sm,
  },
  content: {
    flexGrow: 1,
    gap: space.lg,
    justifyContent: "center",
    paddingBottom: space.md,
    paddingHorizontal: space.lg,
    paddingTop: space.xl,
  },
  lowHeader: { marginBottom: -space.xs },
  lowContent: { gap: space.xs, paddingBottom: space.xs, paddingHorizontal: space.sm, paddingTop: space.sm },
  lowFooter: { gap: 0, paddingBottom: 0 },
  footer: { gap: space.xxs, paddingBottom: space.xs, paddingHorizontal: space.lg },
});
