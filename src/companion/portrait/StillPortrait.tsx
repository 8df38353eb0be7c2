/*
 * Animates a flat picture by moving it as a whole and leaves the finer life to its eyes.
 * Breathing, the speech bob and the nod are idle moves that give way to one another, while lifting
 * and attention are added on top. Nested views split the work: the outermost bobs everything, and
 * within it the picture and the plant get separate transforms.
 */
import { Image } from "expo-image";
import { Animated, Easing, StyleSheet } from "react-native";
import { motion } from "@/core/look/theme";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";
import { placeArtwork } from "./artwork";
import { between, glide, sway, useAfterChange, useEased, useMotion } from "./motions";
import { PortraitEyes } from "./PortraitEyes";
import type { SettledPortraitProps } from "./portraitProps";
import { Spark } from "./Spark";

const NOD = { upMs: 180, downMs: 260 };
const bob = { curve: thereAndBack, translateY: [0, 2] } as const;
const useBreath = createEndlessMotion({ ...bob, roundMs: 5200 });
const useSpeechBob = createEndlessMotion({ ...bob, roundMs: 1400 });

/** A picture brought to life by small moves of the whole, and by its eyes. */
export function StillPortrait(props: SettledPortraitProps) {
  const { artwork, size, active, speaking = false, attentive = false, calm = false, closed = false } = props;
  const { acknowledged = 0, lifting = false, expression = "open", spark = 0, overlay } = props;
  const { height, point } = placeArtwork(artwork, size);
  const mayMove = props.isInFront && !props.reduceMotion;
  // Closed eyes mean rest, so none of the larger moves run then; only the leaning of attention
  // does not ask for this.
  const isLively = active && mayMove && !closed;

  const isNodding = useAfterChange(acknowledged, NOD.upMs + NOD.downMs);
  const isIdle = isLively && !attentive;
  // Nods only when he is neither attentive nor speaking. The value of acknowledged is the key, so
  // another touch starts a new nod.
  const nod = useMotion(isIdle && !speaking && isNodding ? acknowledged : null, (value) =>
    sway(value, NOD.upMs, NOD.downMs),
  );
  const speechBob = useSpeechBob(isIdle && speaking);
  // The least urgent move: it yields to speech, a nod, calm and power saving. The speech bob goes
  // on under power saving.
  const breath = useBreath(isIdle && !speaking && !isNodding && !calm && !props.powerSaving);
  // Rises, stays up for 520 ms and sinks back. At a size of 88 the height is 4.4.
  const lift = useMotion(isLively && lifting ? "lift" : null, (value) =>
    Animated.sequence([
      glide(value, 1, motion.gentle, Easing.out(Easing.cubic)),
      Animated.delay(520),
      glide(value, 0, motion.gentle, Easing.inOut(Easing.cubic)),
    ]),
  );
  // Reduced motion drops the lean altogether, and the duration of 0 keeps him from easing out of
  // it when the setting changes.
  const attention = useEased(Number(attentive && !props.reduceMotion), props.reduceMotion ? 0 : 320);

  const transformOrigin = [size / 2, 0.38 * height, 0];
  // Positive is down: a nod dips by 2 while a lift goes up, and both may add up.
  const rise = [{ translateY: between(nod, 0, 2) }, { translateY: between(lift, 0, -0.05 * size) }];
  const scale = { scale: between(attention, 1, 1.05) };
  const turn = { rotate: between(attention, "0deg", "3deg") };
  const { chest, soil } = artwork;
  // The plant's view repeats the rise and scale about the same origin, so it stays with him, but
  // leaves out the turn. Without a given eye light, attention alone lights the eyes: 0.55, or 0.8
  // while he also speaks. Readiness is reported when the body picture loads, without waiting for
  // the lids.
  return (
    <Animated.View style={[StyleSheet.absoluteFill, speaking ? speechBob : breath]}>
      <Animated.View
        style={[StyleSheet.absoluteFill, { transformOrigin, transform: [...rise, scale, turn] }]}
      >
        <Image
          accessibilityLabel=""
          contentFit="cover"
          onLoad={() => props.onPresentationReady?.(true)}
          source={artwork.body}
          style={StyleSheet.absoluteFill}
          transition={0}
        />
        <PortraitEyes
          active={active}
          artwork={artwork}
          calm={calm}
          closed={closed}
          expression={expression}
          light={props.eyeLight ?? { glow: attentive ? (speaking ? 0.8 : 0.55) : 0 }}
          mayMove={mayMove}
          size={size}
        />
      </Animated.View>
      {overlay || soil ? (
        // The plant does not lean with him.
        <Animated.View style={[StyleSheet.absoluteFill, { transformOrigin, transform: [...rise, scale] }]}>
          {overlay}
          {chest && soil ? (
            <Spark count={spark} from={point(chest)} mayMove={mayMove} to={point(soil)} />
          ) : null}
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}
