/*
 * Turns the player's layers into stacked clip views, with a drawn shadow beneath them. Inputs go
 * down to the player, which decides what shows and publishes it through a signal; each clip view
 * reports back under its layer's key when its picture is there or its fade is over. The player
 * waits for these reports before it moves on, so a layer that stayed silent would hold up the
 * change until a timeout. The posture is passed on to the parent, and null when the figure goes.
 */
import { useEffect, useEffectEvent, useLayoutEffect, useState } from "react";
import { Animated, StyleSheet, View } from "react-native";
import { glide } from "@/companion/portrait/motions";
import { useSignal } from "@/core/state/signal";
import { AnimatedPicture } from "@/platform/view/AnimatedPicture";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { clipFiles } from "./clipFiles";
import type { FigureInputs, FigurePosture } from "./figureInputs";
import { createFigurePlayer } from "./figurePlayer";
import { systemClock } from "./keyedTimers";
import { VIDEO_WYLA_CANVAS, VIDEO_WYLA_FEET, VIDEO_WYLA_SEAT_FEET, videoWylaBox } from "./videoWylaBox";
import { VIDEO_WYLA_BREATH, VIDEO_WYLA_FADE_MS, videoWylaBreath, type WylaClip } from "./wylaClips";

const SHADOWS = {
  dark: { fill: "rgba(6,16,16,0.28)", glow: "rgba(6,16,16,0.32)" },
  light: { fill: "rgba(18,32,26,0.22)", glow: "rgba(18,32,26,0.26)" },
};
const { periodMs, easeMs, widen, rise } = VIDEO_WYLA_BREATH;
const useBodyBreath = createEndlessMotion({
  roundMs: periodMs,
  // The share of a round is turned back into milliseconds, which the breath curve expects.
  curve: (share) => videoWylaBreath(share * periodMs),
  scaleX: [1, 1 + widen],
  scaleY: [1, 1 + rise],
});

interface Props {
  /** Of the stage. */
  width: number;
  height: number;
  dark: boolean;
  inputs: FigureInputs;
  onPosture?(posture: FigurePosture | null): void;
}

/** The figure, drawn from its clips: a base, and at most one shot over it. */
export function VideoWyla({ width, height, dark, inputs, onPosture }: Props) {
  // Made once per mounted figure; later inputs reach it through the effect below, not through this
  // call.
  const [player] = useState(() => createFigurePlayer(inputs, systemClock, Math.random));
  // Also runs on mount with the inputs the player already has. That call is needed, because
  // creating the player does not yet start its timers.
  useLayoutEffect(() => player.setInputs(inputs), [inputs, player]);
  useLayoutEffect(() => player.stop, [player]);
  const { base, oldBase, shot, posture } = useSignal(player.layers);
  useLayoutEffect(() => onPosture?.(posture), [onPosture, posture]);
  // Kept apart from the effect above, so that a change of posture does not report null in between.
  useLayoutEffect(() => () => onPosture?.(null), [onPosture]);

  const box = videoWylaBox(width, height);
  // Stage pixels for one pixel of the source clip; the feet are measured in source pixels.
  const unit = box.width / VIDEO_WYLA_CANVAS.source.width;
  const feet = base.clip === "seat" || base.clip === "heed" ? VIDEO_WYLA_SEAT_FEET : VIDEO_WYLA_FEET;
  const [x, y, across] = [feet.x * unit, feet.y * unit, feet.width * unit];
  // For feet 100 pixels wide the shadow is 14 high, with a blur of 14 and a spread of 5.
  const deep = 0.14 * across;
  const { fill, glow } = SHADOWS[dark ? "dark" : "light"];
  const shadow = {
    backgroundColor: fill,
    boxShadow: `0 0 ${Math.round(deep)}px ${Math.round(0.35 * deep)}px ${glow}`,
    height: deep,
    left: x - across / 2,
    top: y - deep / 2,
    width: across,
  };
  const isAtRest = base.clip === "rest" || base.clip === "seat";
  // Stilled, the breath stops with no easing; if a shot or another base takes over while live, it
  // gets its easing time.
  const breathing = useBodyBreath(inputs.live && isAtRest, inputs.live ? easeMs : 0);

  // A leaving shot stays fully drawn until the base has its picture, and fades after that.
  const isShotLeaving = shot?.stage === "leaving" && base.ready;
  // Hidden, not removed: a base that had to load again would leave a gap when the shot goes.
  const isCovered = shot !== null && shot.stage !== "loading" && !isShotLeaving;
  // Listed from the bottom up. A shot that loads without a fade must be hidden until it is
  // reported as shown; one that fades in starts at opacity 0 by itself, and the base stays visible
  // below until that fade is over.
  const layers = [
    { ...base, hidden: isCovered, playing: inputs.live && !isCovered },
    oldBase && { ...oldBase, playing: inputs.live, leaving: base.ready },
    shot && {
      ...shot,
      hidden: shot.stage === "loading" && !shot.fadeIn,
      playing: true,
      leaving: isShotLeaving,
    },
  ];
  return (
    <View style={[styles.placed, box]} testID="video-wyla">
      <View style={[styles.shadow, shadow]} />
      <Animated.View
        style={[StyleSheet.absoluteFill, dark && styles.dimmed, { transformOrigin: [x, y, 0] }, breathing]}
        testID="video-wyla-body"
      >
        {layers.map((layer) => {
          if (!layer) return null;
          const { key, ...look } = layer;
          return (
            <ClipLayer
              {...look}
              key={key}
              onGone={() => player.layerGone(key)}
              onShown={() => player.layerShown(key)}
            />
          );
        })}
      </Animated.View>
    </View>
  );
}

interface LayerProps {
  clip: WylaClip;
  playing: boolean;
  hidden?: boolean;
  fadeIn?: boolean;
  leaving?: boolean;
  onShown(): void;
  onGone(): void;
}

function ClipLayer({
  clip,
  playing,
  hidden = false,
  fadeIn = false,
  leaving = false,
  onShown,
  onGone,
}: LayerProps) {
  const [opacity] = useState(() => new Animated.Value(fadeIn ? 0 : 1));
  const [isLoaded, setLoaded] = useState(false);
  // Reads the current leaving flag and callbacks when it is called, so new callbacks from a render
  // do not restart a running fade.
  const tell = useEffectEvent(() => (leaving ? onGone() : onShown()));
  useEffect(() => {
    // A layer told to leave before its picture came has nothing to fade, so it is gone at once.
    if (!isLoaded) return leaving ? tell() : undefined;
    if (!leaving && !fadeIn) return tell();
    // Fades to 1 when arriving and to 0 when leaving. If it must leave while still fading in, the
    // cleanup stops the first fade and the next goes on from the opacity reached.
    const fade = glide(opacity, Number(!leaving), VIDEO_WYLA_FADE_MS);
    // A stopped fade ends with finished false and must not be reported, or the player would take
    // the layer as shown or gone too early.
    fade.start(({ finished }) => finished && tell());
    return () => fade.stop();
  }, [fadeIn, isLoaded, leaving, opacity]);
  return (
    <View style={[StyleSheet.absoluteFill, hidden && styles.hidden]} testID={`video-wyla-layer-${clip}`}>
      <Animated.View style={[StyleSheet.absoluteFill, { opacity }]}>
        <AnimatedPicture
          onShown={() => setLoaded(true)}
          playing={playing}
          source={clipFiles[clip]}
          testID={`video-wyla-${clip}`}
        />
      </Animated.View>
    </View>
  );
}

const styles = StyleSheet.create({
  placed: { pointerEvents: "none", position: "absolute" },
  shadow: { borderRadius: "50%", position: "absolute" },
  dimmed: { opacity: 0.92 },
  hidden: { opacity: 0 },
});
