/*
 * Shows one line of speech beside the head and swaps lines by fading the old one out. The outer
 * component keeps the current bubble and the one before it; each is drawn by `Measured`, which
 * first lays the text out unseen to learn its height and then places it with its tail. The
 * `revision` string joins the two: it tells when a bubble is a new one, serves as its key and
 * names its measurement.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import { useLayoutStabilityProbe } from "@/companion/speech/layoutStability";
import { SpeechTail } from "@/companion/speech/SpeechTail";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { AppText } from "@/core/look/AppText";
import { motion, radius, space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { Fade } from "../look/Fade";
import { onboardingBubbleAnchor, onboardingBubbleFrame, type StageGeometry } from "./speechPlacement";

interface Stage extends StageGeometry {
  /** The side of the head on which it stands. */
  side: "left" | "right";
}

interface Bubble extends Stage {
  text: string;
  /** Another one is another bubble, which is measured anew. */
  revision: string;
}

const SLOTS = ["bubble"] as const;

/** A fixed line beside the companion's head. Without a text, the last one fades away. */
export function OnboardingSpeechBubble({ text, ...stage }: Stage & { text: string | null }) {
  const { fontScale } = useWindowSize();
  const { left, width } = onboardingBubbleFrame(stage);
  // Before the stage has a size there is no place to reckon, so no bubble is made.
  const isPossible = width > 0 && stage.stageHeight > 0;
  // Holds what can change how the text wraps, and the side. If the stage's height alone changes
  // while `left` and `width` stay, the same bubble moves without a new measurement or fade.
  const revision = JSON.stringify([text, stage.side, left, width, fontScale]);
  const current: Bubble | null = text && isPossible ? { ...stage, text, revision } : null;
  const [drawn, setDrawn] = useState({ current, leaving: null as Bubble | null });
  // Set during rendering, so React renders again at once, and equal revisions then end the loop.
  // Going from A to B leaves A fading while B is measured; a C after that drops A.
  if (drawn.current?.revision !== current?.revision) setDrawn({ current, leaving: drawn.current });

  // The key lets a bubble stay mounted as it turns from current to leaving, so `Fade` sees
  // `visible` change. The revision check keeps two children from sharing a key.
  return [drawn.leaving, current].map((bubble) =>
    bubble && (bubble === current || bubble.revision !== current?.revision) ? (
      <Measured {...bubble} key={bubble.revision} visible={bubble === current} />
    ) : null,
  );
}

/** It is measured first, and so appears in its place. */
function Measured({ text, revision, visible, ...stage }: Bubble & { visible: boolean }) {
  const { colors } = useTheme();
  const { left, width, headFromBottom, tailSide } = onboardingBubbleFrame(stage);
  const { snapshot, onLayout } = useSettledLayout({ layoutKey: revision, requiredSlots: SLOTS });
  const probe = useLayoutStabilityProbe({
    id: "onboarding-speech",
    layoutKey: revision,
    visible: snapshot !== null,
  });
  // Shared by the unseen and the visible pass, so the height measured is the height drawn.
  const body = (
    <View style={[styles.body, { backgroundColor: colors.surface, borderColor: colors.outlineVariant }]}>
      <AppText style={styles.text} variant="bodySmall">
        {text}
      </AppText>
    </View>
  );
  // Laid out at the final `left` and `width`, as these decide the wrapping; just the bottom edge
  // is still unknown.
  if (!snapshot) {
    return (
      <View
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        onLayout={onLayout("bubble")}
        style={[styles.place, { left, width, opacity: 0 }]}
        testID="onboarding-bubble-measure"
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
      onLayout={probe}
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
