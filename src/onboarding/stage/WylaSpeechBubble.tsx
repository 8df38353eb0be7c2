/*
 * Shows a spoken line beside or over the figure and colours its words as the voice reaches them.
 * The text is first laid out unseen at the width of each usable place; the measured heights then
 * decide which place the visible bubble takes. A key made of text, widths and font scale starts
 * that measuring again whenever one of them changes. Word timing and the breathing dot run on top
 * and leave the bubble's size alone.
 */
import { useEffect } from "react";
import { StyleSheet, Text, View } from "react-native";
import { useTheme } from "react-native-paper";
import Animated, {
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withTiming,
} from "react-native-reanimated";
import { useLayoutStabilityProbe } from "@/companion/speech/layoutStability";
import { SpeechTail } from "@/companion/speech/SpeechTail";
import { cleanTranscript, wordTimeline } from "@/companion/speech/transcript";
import { useReduceMotion } from "@/core/kit/useReduceMotion";
import { useSettledLayout } from "@/core/kit/useSettledLayout";
import { AppText } from "@/core/look/AppText";
import { wylaSpeechColors } from "@/core/look/colorSets";
import { fontFamilies, motion, space } from "@/core/look/theme";
import { useWindowSize } from "@/platform/view/window";
import { Entrance } from "../look/Entrance";
import type { BubbleSpeech } from "../speech/useOnboardingSpeech";
import { useSpokenWords } from "../speech/useSpokenWords";
import {
  placeWylaSpeech,
  type StageGeometry,
  usableWylaSpeechPlacements,
  WYLA_SPEECH_BORDER,
  WYLA_SPEECH_LINE_HEIGHT,
  WYLA_SPEECH_PADDING_VERTICAL,
  wylaSpeechWidths,
} from "./speechPlacement";

type Props = StageGeometry & { speech: BubbleSpeech };

/** What the companion says. It is measured in every place that it may take, and shows in the best. */
export function WylaSpeechBubble({ speech, ...stage }: Props) {
  const { fontScale } = useWindowSize();
  // Before the stage is measured no place could be judged to fit, so nothing is mounted yet.
  if (stage.stageHeight <= 0) return null;
  // The stage's height changes only the place, so a bubble that shows stays through it.
  const revision = JSON.stringify([speech.text, wylaSpeechWidths({ ...stage, fontScale }), fontScale]);
  // As the key, the revision throws the old measurements away together with the component. Heights
  // taken at another width or text size would put the bubble in the wrong place.
  return <Prepared {...stage} key={revision} fontScale={fontScale} revision={revision} speech={speech} />;
}

function Prepared({ speech, revision, ...stage }: Props & { fontScale: number; revision: string }) {
  const colors = wylaSpeechColors(useTheme().dark);
  // Places narrower than 96 are left out, but the list is never empty: it falls back to the one
  // over the head. So there is at least one copy to measure.
  const slots = usableWylaSpeechPlacements(stage);
  const { snapshot, onLayout } = useSettledLayout({ layoutKey: speech.text, requiredSlots: slots });
  const probe = useLayoutStabilityProbe({
    id: "wyla-speech",
    layoutKey: revision,
    visible: snapshot !== null,
  });
  // With reduced motion, or speech that is not to be followed, the word hook gets "all" instead of
  // a start time, and the dot rests.
  const follows = !useReduceMotion() && speech.follow;
  const timeline = wordTimeline(speech.text, speech.duration);
  const spoken = useSpokenWords(timeline, follows ? speech.startedAt : "all");

  // The unseen copies share `Body` and the box widths with the final bubble, so their heights hold
  // for it. Passing 0 spoken words does no harm, because progress changes only colours.
  if (!snapshot) {
    const boxes = wylaSpeechWidths(stage);
    return slots.map((slot) => (
      <View
        key={slot}
        aria-hidden
        onLayout={onLayout(slot)}
        style={[styles.place, styles.measured, boxes[slot]]}
      >
        <Body spoken={0} words={timeline.words} />
      </View>
    ));
  }
  const heights = Object.fromEntries(slots.map((slot) => [slot, snapshot[slot].height]));
  // This runs on each render with the current stage height, so a stage that grows or shrinks can
  // move the bubble without a new measurement. Places that were not measured are absent from
  // `heights` and are passed over.
  const { left, width, bottom, tailSide, tailAlong } = placeWylaSpeech({ ...stage, heights });
  return (
    <Entrance
      accessible
      aria-label={cleanTranscript(speech.text)}
      aria-live="polite"
      duration={220}
      onLayout={probe}
      rise={4}
      style={[styles.place, { left, width, bottom }]}
      testID="wyla-speech-bubble"
    >
      <Body spoken={spoken} words={timeline.words} />
      <VoiceDot color={colors.voiceDot} isBreathing={follows && speech.speaking} />
      <SpeechTail along={tailAlong} fill={colors.surface} side={tailSide} stroke={colors.border} />
    </Entrance>
  );
}

/**
 * Words with an index below `spoken` take the spoken colour: with 2 of 5 spoken, indexes 0 and 1.
 * The space belongs to the word after it, so the nested texts still wrap as one sentence.
 */
function Body({ words, spoken }: { words: readonly string[]; spoken: number }) {
  const colors = wylaSpeechColors(useTheme().dark);
  // The 59 is a hexadecimal alpha, 89 of 255 or about 35 %, so the shadow colour has to be a
  // six-digit hex value.
  const look = {
    backgroundColor: colors.surface,
    borderColor: colors.border,
    boxShadow: `0 6px 20px ${colors.shadow}59`,
  };
  return (
    <View style={[styles.body, look]}>
      <AppText style={styles.text}>
        {words.map((word, index) => (
          <Text key={index} style={{ color: index < spoken ? colors.spoken : colors.ahead }}>
            {index === 0 ? word : ` ${word}`}
          </Text>
        ))}
      </AppText>
    </View>
  );
}

function VoiceDot({ color, isBreathing }: { color: string; isBreathing: boolean }) {
  const opacity = useSharedValue(1);
  // Breathing fades to 0.45 and back, 700 ms each way, without end. The cleanup cancels it, or the
  // endless repeat would outlive the dot; a dot that stops breathing returns to full opacity.
  useEffect(() => {
    opacity.set(
      isBreathing
        ? withRepeat(withTiming(0.45, { duration: 700 }), -1, true)
        : withTiming(1, { duration: motion.quick }),
    );
    return () => cancelAnimation(opacity);
  }, [opacity, isBreathing]);
  const breath = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  return <Animated.View style={[styles.dot, { backgroundColor: color }, breath]} />;
}

/**
 * The bubble is positioned absolutely and lets touches through, so neither it nor the unseen
 * copies push the figure aside or block what lies below.
 */
const styles = StyleSheet.create({
  place: { pointerEvents: "none", position: "absolute", zIndex: 1 },
  measured: { bottom: 0, opacity: 0 },
  body: {
    borderCurve: "continuous",
    borderRadius: 22,
    borderWidth: WYLA_SPEECH_BORDER,
    paddingHorizontal: space.md,
    paddingVertical: WYLA_SPEECH_PADDING_VERTICAL,
  },
  text: { fontFamily: fontFamilies.medium, fontSize: 15.5, lineHeight: WYLA_SPEECH_LINE_HEIGHT },
  dot: { borderRadius: 3, height: 6, position: "absolute", right: 7, top: 9, width: 6 },
});
