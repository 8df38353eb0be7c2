/*
 * Lays out an onboarding step as one column: an optional header, the figure with a bubble, and a
 * rounded panel with the step's content and footer. The layout hook works out the figure's size
 * and the room for speech in the shape that the stage's props take. The stage measures itself on
 * layout, and that measure flows into both bubbles and into the height of the ground, so these
 * settle only after the first layout. While the user types, the stage collapses and the panel
 * grows into its room.
 */
import { type PropsWithChildren, type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useSafeAreaInsets } from "react-native-safe-area-context";
import { liveFrame } from "@/companion/figure/liveWyla";
import { AppBackground } from "@/core/background/AppBackground";
import { KeyboardAvoidingArea } from "@/core/keyboard/KeyboardAvoidingArea";
import { radius, space } from "@/core/look/theme";
import { useResponsiveLayout } from "@/core/look/useResponsiveLayout";
import { useWholeWindow } from "@/platform/keyboard";
import { type HeadAnchor, WYLA_ASPECT, WYLA_HEAD } from "../figure/wylaMeasures";
import { onboardingSceneColors } from "../look/sceneColors";
import type { BubbleSpeech } from "../speech/useOnboardingSpeech";
import { LOW_WINDOW } from "./conversationGeometry";
import { Ground } from "./Ground";
import { ONBOARDING_HEADER } from "./OnboardingHeader";
import { OnboardingSpeechBubble } from "./OnboardingSpeechBubble";
import { onboardingWylaSize, wylaSpeechLane } from "./speechPlacement";
import { WylaSpeechBubble } from "./WylaSpeechBubble";

/** The panel is as high for every step, or figure and ground would jump with it. */
const PANEL_HEIGHT = 460;

/**
 * For a window 800 high, an aspect of 1.375 and a head top of 0.0573636, the width is (288 - 109)
 * / 1.296, rounded to 138; the height is then 189.75 and the lane 99.
 */
export function useOnboardingLayout() {
  const { height: windowHeight } = useWholeWindow();
  const { fontScale } = useResponsiveLayout();
  const wylaWidth = onboardingWylaSize({ windowHeight, aspect: WYLA_ASPECT, head: WYLA_HEAD });
  const wylaHeight = wylaWidth * WYLA_ASPECT;
  // Only the lane follows the text size. The figure is sized for a scale of 1, so larger text adds
  // room above him instead of making him smaller.
  return { wylaWidth, wylaHeight, speechLane: wylaSpeechLane({ wylaHeight, head: WYLA_HEAD, fontScale }) };
}

interface Props {
  header?: ReactNode;
  wyla: ReactNode;
  wylaWidth: number;
  wylaHeight: number;
  /** Room that is kept over the figure. */
  speechLane?: number;
  /**
   * Given in shares of the figure's width and height, so it has to belong to the same picture as
   * `wyla`.
   */
  head: HeadAnchor;
  speech?: BubbleSpeech | null;
  /** A fixed line, which shows while there is no speech. */
  bubble?: string | null;
  bubbleSide?: "left" | "right";
  /** The figure gives its room to the keyboard. */
  typing?: boolean;
  avoidKeyboard?: boolean;
  /** He stands on the islet; without it, before the lake. */
  grounded?: boolean;
  /** Each page begins at its top. */
  page?: string;
  footer?: ReactNode;
}

/** The figure with his bubble, over a panel in the app's own theme. */
export function OnboardingStage(props: PropsWithChildren<Props>) {
  const { header, wyla, wylaWidth, wylaHeight, speechLane = 0, head, speech, bubble, footer } = props;
  const { typing = false, avoidKeyboard = true, grounded = false } = props;
  const insets = useSafeAreaInsets();
  const { colors } = useTheme();
  const window = useWholeWindow();
  const { contentMaxWidth, fontScale } = useResponsiveLayout();
  // The height stays 0 until the first layout, and the speech bubble renders nothing until then.
  // `y` counts from the column's top, which lies below the top inset.
  const [stage, setStage] = useState({ y: 0, height: 0 });
  // What counts is the height inside the safe area: a window of 780 with insets of 47 and 34
  // leaves 699, which is below 740 and brings the closer spacing.
  const isLow = window.height - insets.top - insets.bottom < LOW_WINDOW;
  const contentWidth = Math.min(window.width, contentMaxWidth);
  // Both bubbles get the same measures, and `contentWidth` has to match the real width of the
  // column, because they are placed from its left edge.
  const geometry = { contentWidth, wylaWidth, wylaHeight, head, stageHeight: stage.height };
  // The basis grows with the text but never falls below 460: a scale of 1.2 gives 552, a scale of
  // 0.9 still 460. It may shrink where the window is too low, since the stage keeps its minimum
  // height.
  const panel = {
    // Glass would turn grey over the dark water.
    backgroundColor: colors.surface,
    borderColor: colors.outlineVariant,
    flexBasis: PANEL_HEIGHT * Math.max(1, fontScale),
    flexGrow: typing ? 1 : 0,
    marginBottom: Math.max(insets.bottom, space.sm),
  };

  // Typing sets the stage to height 0 with its overflow hidden instead of removing it, so the
  // figure stays mounted and keeps its state. Both bubbles lose their text meanwhile. The page is
  // the key of the scroll view, so a new page mounts it and the step's content afresh.
  const content = (
    <KeyboardAvoidingArea enabled={avoidKeyboard} style={[styles.fill, { paddingTop: insets.top }]}>
      <View style={[styles.column, { maxWidth: contentMaxWidth }]}>
        {header ? <View style={[styles.header, isLow && styles.lowHeader]}>{header}</View> : null}
        <View
          onLayout={({ nativeEvent: { layout } }) => setStage({ y: layout.y, height: layout.height })}
          style={typing ? styles.noStage : [styles.stage, { minHeight: wylaHeight + speechLane }]}
        >
          {speech && !typing ? <WylaSpeechBubble {...geometry} speech={speech} /> : null}
          <OnboardingSpeechBubble
            {...geometry}
            side={props.bubbleSide ?? "right"}
            text={speech || typing ? null : (bubble ?? null)}
          />
          {wyla}
        </View>
        <View style={[styles.panel, panel]}>
          <ScrollView
            key={props.page}
            contentContainerStyle={[styles.content, isLow && styles.lowContent]}
            showsVerticalScrollIndicator={false}
          >
            {props.children}
          </ScrollView>
          {footer ? <View style={[styles.footer, isLow && styles.lowFooter]}>{footer}</View> : null}
        </View>
      </View>
    </KeyboardAvoidingArea>
  );
  if (!grounded) return <AppBackground backdrop="scene">{content}</AppBackground>;
  // The ground is placed from the window's top, so the inset and the stage's own offset are added.
  // With an inset of 47, a stage at 60 and a height of 290, the stage ends at 397; the empty
  // margin under the feet then goes off that.
  const feetY = insets.top + stage.y + stage.height - liveFrame.footMargin * wylaHeight;
  return (
    <View style={styles.islet}>
      {typing ? null : <Ground feetY={feetY} />}
      {content}
    </View>
  );
}

/**
 * The stage aligns its content to the bottom, which is the edge that the bubbles count from. The
 * header's `zIndex` of 2 keeps it above the speech bubble, which has 1.
 */
const styles = StyleSheet.create({
  fill: { flex: 1 },
  islet: { backgroundColor: onboardingSceneColors.storyBase, flex: 1 },
  column: { alignSelf: "center", flex: 1, width: "100%" },
  header: { minHeight: ONBOARDING_HEADER, zIndex: 2 },
  stage: { alignItems: "center", flexGrow: 1, justifyContent: "flex-end" },
  noStage: { alignItems: "center", height: 0, overflow: "hidden" },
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
