/*
 * Places the orb and its caption on the stage and turns touches into the start and end of a hold.
 * Size and position are computed from the measured stage and from the part that a sheet covers,
 * and the orb glides between its two places. Phase, ripple and the first finger together give the
 * orb's mode. The phase itself belongs to the Stillness object; the one state kept here is whether
 * the finger that began the hold still lies on the orb.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { Easing, useAnimatedStyle, withTiming } from "react-native-reanimated";
import { clamp } from "@/core/clamp";
import { AppText } from "@/core/look/AppText";
import { space } from "@/core/look/theme";
import { appStrings } from "@/core/texts/appStrings";
import { nightRoomColors as night } from "@/readiness/look/exerciseColors";
import type { DisconnectPhase } from "./disconnectState";
import { HeldOrb } from "./HeldOrb";
import type { StillnessOrbMode } from "./StillnessOrb";
import { useReadableCaption } from "./useReadableCaption";
import type { Stillness } from "./useStillness";

const { captions } = appStrings.mentalExercises.disconnect;
/** Below the orb, for the longest caption. */
const CAPTION_ROOM = 170;
const GLIDE = { duration: 600, easing: Easing.inOut(Easing.cubic) };

/**
 * The looks that follow from the phase alone. While running, the stage chooses between rippled,
 * waiting and still itself.
 */
const ORB_MODES: Record<DisconnectPhase, StillnessOrbMode> = {
  setup: "idle",
  holding: "holding",
  running: "still",
  complete: "complete",
  interrupted: "idle",
};

interface Props {
  stillness: Stillness;
  isRippled: boolean;
  width: number;
  height: number;
  /** How much of the stage's lower end a sheet or card covers. */
  covered: number;
}

/** The orb and the words under it. Before and after the stillness the orb makes room for the sheet. */
export function StillnessStage({ stillness, isRippled, width, height, covered }: Props) {
  const { phase, focused, guidance, isUnderWay, notice, beginHold, cancelHold } = stillness;
  const isRunning = phase === "running";
  const [isFirstFingerDown, setFirstFingerDown] = useState(false);
  // Clears the mark during render, so a finger noted in one run cannot make the next one begin as
  // waiting. The check of the flag keeps this from rendering in a loop.
  if (!isUnderWay && isFirstFingerDown) setFirstFingerDown(false);
  const caption = useReadableCaption(guidance.caption, isRunning);
  // Whoever does not hear the instruction, for whatever reason, must still find the way in.
  const words = isUnderWay && phase === "setup" ? (notice ?? captions.hold) : caption && captions[caption];

  // The largest circle that leaves room for the caption, held between 120 and 420. A stage 500
  // high allows 330 if the width does too; one 250 high would allow 80 and gets 120.
  const size = Math.round(clamp(Math.min(width - 2 * space.gutter, height - CAPTION_ROOM), 120, 420));
  // Centres orb and caption room together. On a low stage the difference turns negative, and 0
  // keeps the orb from leaving the top edge.
  const top = Math.max(0, (height - CAPTION_ROOM - size) / 2);
  const free = Math.max(0, height - covered);
  // Moves the orb's centre to the middle of the uncovered part. With height 700, size 330 and top
  // 100, a sheet of 500 leaves 200 free: the shift is 100 - 100 - 165 = -165, and the scale 230 /
  // 330, about 0.7. The factor 1.15 lets the orb reach slightly past the free part.
  const shift = isUnderWay ? 0 : free / 2 - top - size / 2;
  const scale = isUnderWay ? 1 : Math.min(1, (1.15 * free) / size);
  const place = useAnimatedStyle(() => ({
    transform: [{ translateY: withTiming(shift, GLIDE) }, { scale: withTiming(scale, GLIDE) }],
  }));

  // A ripple outranks a resting finger, and that outranks plain stillness.
  const runningMode = isRippled ? "rippled" : isFirstFingerDown ? "waiting" : "still";
  return (
    <View style={[styles.stage, { paddingTop: top }]}>
      <Animated.View style={place}>
        <HeldOrb
          disabled={!isUnderWay}
          mode={isRunning ? runningMode : ORB_MODES[phase]}
          onActivate={beginHold}
          onDown={() => {
            // Just a touch from before the run counts as the first finger; one that lands during
            // the run must not bring the waiting look back.
            setFirstFingerDown(!isRunning);
            beginHold();
          }}
          onUp={() => {
            setFirstFingerDown(false);
            cancelHold();
          }}
          size={size}
          visible={focused}
        />
      </Animated.View>
      <AppText
        aria-live="polite"
        maxFontSizeMultiplier={1.3}
        style={[styles.words, { color: notice ? night.mist : night.text }]}
        variant="bodyLarge"
      >
        {words}
      </AppText>
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { alignItems: "center", gap: space.xs, inset: 0, position: "absolute" },
  words: { fontSize: 17, lineHeight: 30, maxWidth: 460, paddingHorizontal: 28, textAlign: "center" },
});
