import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { SpeechTail } from "@/companion/speech/SpeechTail";
import { AppText } from "@/core/look/AppText";
import { motion, radius, space } from "@/core/look/theme";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { useWindowSize } from "@/platform/window";
import { Fade } from "../look/Fade";
import { onboardingBubbleAnchor, onboardingBubbleFrame, type StageGeometry } from "./speechPlacement";

interface Props extends StageGeometry {
  text: string;
  /** The side of the head on which it stands. */
  side: "left" | "right";
  visible?: boolean;
}

const SLOTS = ["bubble"] as const;

/** A fixed line beside the companion's head. It is measured first, and so appears in its place. */
export function OnboardingSpeechBubble({ text, visible = true, ...stage }: Props) {
  const { colors } = useTheme();
  const { left, width, headFromBottom, tailSide } = onboardingBubbleFrame(stage);
  const layoutKey = JSON.stringify([text, width, useWindowSize().fontScale]);
  const { snapshot, onLayout } = useSettledLayout({ layoutKey, requiredSlots: SLOTS });
  if (width <= 0 || stage.stageHeight <= 0) return null;

  const body = (
    <View style={[styles.body, { backgroundColor: colors.surface, borderColor: colors.outlineVariant }]}>
      <AppText style={styles.text} variant="bodySmall">
        {text}
      </AppText>
    </View>
  );
  if (!snapshot) {
    return (
      <View
        key={layoutKey}
        aria-hidden
        onLayout={onLayout("bubble")}
        style={[styles.place, { left, width, opacity: 0 }]}
      >
        {body}
      </View>
    );
  }
  const { bottom, tailAlong } = onboardingBubbleAnchor(
    stage.stageHeight,
    headFromBottom,
    snapshot.bubble.height,
  );
  return (
    <Fade
      aria-live="polite"
      inMs={200}
      outMs={motion.quick}
      style={[styles.place, { left, width, bottom }]}
      testID="onboarding-speech-bubble"
      visible={visible}
    >
      {body}
      <SpeechTail along={tailAlong} fill={colors.surface} side={tailSide} stroke={colors.outlineVariant} />
    </Fade>
  );
}

const styles = StyleSheet.create({
  place: { pointerEvents: "none", position: "absolute", zIndex: 1 },
  body: {
    borderCurve: "continuous",
    borderRadius: radius.row,
    borderWidth: StyleSheet.hairlineWidth,
    boxShadow: "0 4px 14px rgba(3,12,10,0.18)",
    paddingHorizontal: space.sm,
    paddingVertical: space.xs,
  },
  text: { fontSize: 13, lineHeight: 19 },
});
