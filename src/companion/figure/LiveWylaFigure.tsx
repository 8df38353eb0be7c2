/*
 * Stacks a light and a dark pot picture and draws the animated figure over them. Once the current
 * theme's picture has loaded or failed, the surrounding presentation frame is told, and that
 * starts the reveal. The frame answers through its context: while it has not revealed the figure,
 * or holds it, the clips get live as false. The component must therefore be rendered inside the
 * presentation frame, whose hook throws without one.
 */
import { Image } from "expo-image";
import { useEffect, useEffectEvent, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useTheme } from "react-native-paper";
import type { LiveFigureProps } from "@/companion/portrait/artwork";
import { LIVE_CANVAS, liveFrame } from "./liveWyla";
import { WYLA_POT_STILL_BOX } from "./potFlower";
import { VideoWyla } from "./VideoWyla";
import { useWylaPresentation } from "./WylaPresentationFrame";

const POTS = {
  light: require("@assets/wyla3d-live/wyla-pot-light.webp"),
  dark: require("@assets/wyla3d-live/wyla-pot-dark.webp"),
};
const THEMES = ["light", "dark"] as const;

/** The figure beside its pot; it moves once its frame has revealed it. */
export function LiveWyla({ width, height, dark, onPosture, ...inputs }: LiveFigureProps) {
  const { revealed, held, onImageLoad } = useWylaPresentation();
  const isThemeDark = useTheme().dark;
  const theme = (dark ?? isThemeDark) ? "dark" : "light";
  // A picture that failed counts too: it must not hold the figure back.
  const [settled, setSettled] = useState({ light: false, dark: false });
  const reveal = useEffectEvent(onImageLoad);
  const hasPot = settled[theme];
  // Depends on hasPot alone, so a new callback from the frame does not ask for the reveal again.
  useEffect(() => (hasPot ? reveal() : undefined), [hasPot]);

  const [across, down] = [width / LIVE_CANVAS.width, height / LIVE_CANVAS.height];
  const box = WYLA_POT_STILL_BOX;
  const place = {
    left: box.x * across,
    top: box.y * down,
    width: box.width * across,
    height: box.height * down,
  };
  const { pot } = liveFrame.seated;
  // The seat's point is a fraction of the stage, turned into pixels here, so the pot shrinks
  // towards the same spot at any size.
  const smaller = { transformOrigin: [pot.x * width, pot.y * height, 0], transform: [{ scale: pot.scale }] };
  return (
    <View style={[styles.stage, { width, height }]} testID="live-wyla">
      <View style={[StyleSheet.absoluteFill, inputs.seated && smaller]}>
        {THEMES.map((name) => {
          // Works from the latest state, since both pictures may settle before the next render and
          // neither may overwrite the other's mark.
          const settle = () => setSettled((now) => ({ ...now, [name]: true }));
          return (
            <Image
              accessibilityLabel=""
              key={name}
              loading="eager"
              onError={settle}
              onLoad={settle}
              source={POTS[name]}
              style={[styles.pot, place, (name !== theme || inputs.hidePot) && styles.hidden]}
              testID={`live-wyla-pot-${name}`}
              transition={0}
            />
          );
        })}
      </View>
      <VideoWyla
        dark={theme === "dark"}
        height={height}
        inputs={{ ...inputs, live: inputs.live && revealed && !held }}
        onPosture={onPosture}
        width={width}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  stage: { pointerEvents: "none" },
  pot: { position: "absolute" },
  hidden: { opacity: 0 },
});
