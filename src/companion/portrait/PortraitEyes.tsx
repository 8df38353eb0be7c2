/*
 * Lays lids, light and drawn expressions over the painted eyes of a still picture. Blinking, a new
 * expression and the first light all feed one shut state, which decides for each eye whether the
 * lid or what lies beneath is seen. Boxes come from the artwork's pixels and are scaled to the
 * portrait's size. The lids wait until the closed picture has loaded for each eye.
 */
import { Image } from "expo-image";
import { useEffect, useState } from "react";
import { Animated, Easing, StyleSheet, View } from "react-native";
import { clamp } from "@/core/clamp";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";
import { type Artwork, placeArtwork } from "./artwork";
import type { EyeLight } from "./aura";
import { DrawnEye, EYE_GLOW, EYE_LIGHT } from "./DrawnEye";
import { between, useAfterChange, useEased } from "./motions";

const BLINK_MS = 140;
/**
 * Slightly shorter than a blink; the new expression is drawn when the lids open again.
 */
const SWITCH_MS = 120;
const COVER_MARGIN = 6;
/** More would wash out his pupils. */
const BRIGHTEST = 0.45;
/**
 * The pulse multiplies the eased light, because it sits on a view inside the one that carries the
 * glow.
 */
const pulse = { curve: thereAndBack, opacity: [1, 0.55] } as const;
const useSpeechPulse = createEndlessMotion({ ...pulse, roundMs: 840 });
const useSlowPulse = createEndlessMotion({ ...pulse, roundMs: 2500 });

interface Props {
  artwork: Artwork;
  size: number;
  active: boolean;
  /** Motion is allowed, and the app is in front. */
  mayMove: boolean;
  calm: boolean;
  closed: boolean;
  expression: string;
  light: Partial<EyeLight>;
}

/** The eyes of a still picture: they blink, glow and take an expression. */
export function PortraitEyes({ artwork, size, active, mayMove, calm, closed, expression, light }: Props) {
  const { box, picture } = placeArtwork(artwork, size);
  // A voice makes the light flicker, so it counts only where motion is allowed. Glow 0.5 and voice
  // 0.35 give 0.85 with motion and 0.5 without.
  const target = clamp((light.glow ?? 0) + (mayMove ? (light.voice ?? 0) : 0), 0, 1);
  const isLit = target > 0;
  const isBlinking = useBlinking(active && mayMove && !closed, calm);
  // A blink hides each change.
  const isSwitching = useAfterChange(expression, SWITCH_MS, mayMove);
  // Enabled only while lit, so light coming on gets a blink and light going out does not.
  const isLightingUp = useAfterChange(isLit, BLINK_MS, isLit && active && mayMove);
  const isShut = closed || isBlinking || isSwitching || isLightingUp;

  // Held at 0 during that blink, so the light starts to rise only as the eyes open. Without motion
  // it jumps to its target.
  const glow = useEased(
    isLightingUp ? 0 : target,
    (from) => (mayMove ? (from ? 240 : 300) : 0),
    Easing.out(Easing.quad),
  );
  // Both hooks run on each render, as hooks must; the flag decides which one moves.
  const speechPulse = useSpeechPulse(mayMove && light.pulse === "speech");
  const slowPulse = useSlowPulse(mayMove && light.pulse === "slow");
  const [loaded, setLoaded] = useState<readonly number[]>([]);
  // Waits for the lids of all eyes, or one eye could close before the other.
  const showsLids = isShut && artwork.eyes.every((_, index) => loaded.includes(index));

  return artwork.eyes.map(([x, y, width, height], index) => {
    const frame = box([x, y, width, height]);
    const warmth = {
      borderRadius: frame.width,
      boxShadow: `0 0 ${Math.max(4, 0.9 * frame.width)}px ${EYE_GLOW}F2`,
    };
    // The lid is a small window onto the whole closed-eyes picture, which is shifted back by the
    // window's own offset: a picture at -10 behind a window at 40 gets left -50. The picture's top
    // is 0, so there the offset alone is enough.
    return (
      <View key={index} style={StyleSheet.absoluteFill}>
        {artwork.closedEyes ? (
          <View style={[styles.lid, frame, !showsLids && styles.hidden]} testID="companion-eyelid">
            <Image
              accessibilityLabel=""
              contentFit="fill"
              onLoad={() => setLoaded((now) => [...now, index])}
              source={artwork.closedEyes}
              style={[styles.placed, { ...picture, left: picture.left - frame.left, top: -frame.top }]}
              transition={0}
            />
          </View>
        ) : null}
        {artwork.skin && expression !== "open" ? (
          isShut ? null : (
            <DrawnEye
              cover={box([
                x - COVER_MARGIN,
                y - COVER_MARGIN,
                width + 2 * COVER_MARGIN,
                height + 2 * COVER_MARGIN,
              ])}
              face={expression}
              frame={frame}
              glow={isLit}
              outer={index === 0 ? "left" : "right"}
              skin={artwork.skin}
            />
          )
        ) : (
          // Hidden while it is shut, not removed: on a phone its pulse would then stop for good.
          <Animated.View
            style={[styles.placed, frame, { opacity: isShut ? 0 : between(glow, 0, BRIGHTEST) }]}
          >
            <Animated.View
              style={[styles.warm, warmth, light.pulse === "speech" ? speechPulse : slowPulse]}
            />
          </Animated.View>
        )}
      </View>
    );
  });
}

function useBlinking(blinks: boolean, calm: boolean): boolean {
  const [isShut, setShut] = useState(false);
  // Starts open, then takes turns: open for 3.2 to 6 seconds, or 6 to 10 when calm, and shut for
  // 140 ms. One variable holds whichever timer is pending, so the cleanup has just one to clear.
  useEffect(() => {
    if (!blinks) return;
    let timer: ReturnType<typeof setTimeout>;
    function open() {
      setShut(false);
      timer = setTimeout(shut, calm ? 6000 + Math.random() * 4000 : 3200 + Math.random() * 2800);
    }
    function shut() {
      setShut(true);
      timer = setTimeout(open, BLINK_MS);
    }
    open();
    return () => clearTimeout(timer);
  }, [blinks, calm]);
  // If blinking stops in mid-blink, the timer is gone and the state stays shut; the flag keeps the
  // eyes from staying closed with it.
  return blinks && isShut;
}

const styles = StyleSheet.create({
  placed: { position: "absolute" },
  lid: { overflow: "hidden", position: "absolute" },
  hidden: { opacity: 0 },
  warm: { backgroundColor: EYE_LIGHT, inset: 0, position: "absolute" },
});
