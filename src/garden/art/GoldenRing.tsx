/*
 * Draws a gold rim around the pot in two SVG layers, so that a plant can be placed between them.
 * Both halves take their shapes from `liveWyla.potRim` and go through `Layer`, which gives them
 * the same canvas and gradients. The back half has to be rendered before the plant and the front
 * half after it.
 */
import type { PropsWithChildren } from "react";
import { StyleSheet } from "react-native";
import Svg, { Defs, Ellipse, G, LinearGradient, Path, Stop } from "react-native-svg";
import { LIVE_CANVAS, liveWyla } from "@/companion/figure/liveWyla";
import { flowerColors } from "./flowerPalette";

const { x, y, width } = liveWyla.potRim;
const RADIUS = width / 2;
const DEPTH = 0.15 * RADIUS;

/** Along the near half of the rim, or so far below it. */
const front = (below = 0) =>
  `M${x - RADIUS} ${y + below} A${RADIUS} ${DEPTH} 0 0 0 ${x + RADIUS} ${y + below}`;
/**
 * Follows the near rim to the right, narrows by 5 on each side over a height of 40, and returns
 * along a curve that hangs down to `y + 70` in the middle.
 */
const COLLAR = `${front()} l-5 40 C${x + 120} ${y + 80} ${x - 120} ${y + 80} ${x - RADIUS + 5} ${y + 40} Z`;

const GOLD = ["#C98A1F", "#FFE9A6", flowerColors.heart, "#A86F17"];
const EARTH = ["#4A3524", "#7C5C3E"];
const EDGE = { stroke: "#8A5E1C", strokeLinejoin: "round", strokeWidth: 2.5 } as const;

/** The pot's rim in gold, for a complete flower book. What grows in the pot stands between its two halves. */
export function GoldenRing() {
  return (
    <>
      <GoldenRingBack />
      <GoldenRingFront />
    </>
  );
}

export function GoldenRingBack() {
  // The earth covers the gold but for a rim: 14 wide at the sides, 8 at the far edge and 4 at the
  // near one, because the earth sits 2 lower.
  return (
    <Layer>
      <Ellipse cx={x} cy={y} fill="url(#ring-gold)" rx={RADIUS} ry={DEPTH} {...EDGE} />
      <Ellipse cx={x} cy={y + 2} fill="url(#ring-earth)" rx={RADIUS - 14} ry={DEPTH - 6} {...EDGE} />
      <G fill="none" stroke={flowerColors.heart} strokeLinecap="round">
        <Path d={front()} opacity={0.22} strokeWidth={12} />
        <Path d={front()} opacity={0.9} strokeWidth={4} />
      </G>
    </Layer>
  );
}

export function GoldenRingFront() {
  return (
    <Layer>
      <Path d={COLLAR} fill="url(#ring-gold)" {...EDGE} />
      <Path d={front(5)} fill="none" opacity={0.85} stroke="#FFF3CC" strokeWidth={3} />
    </Layer>
  );
}

/** Over the companion's stage, and exactly as large. */
function Layer({ children }: PropsWithChildren) {
  // Spreads the stops evenly: four golds fall at 0, 1/3, 2/3 and 1. A list needs at least two
  // colours, or the division is 0 / 0, and no colour twice, since the colour is the key.
  const shades = (colors: readonly string[]) =>
    colors.map((color, index) => <Stop key={color} offset={index / (colors.length - 1)} stopColor={color} />);
  // Without a kept aspect ratio the canvas stretches to its parent, so the ring stays on the pot
  // only if the parent has the stage's proportions.
  return (
    <Svg
      height="100%"
      preserveAspectRatio="none"
      style={styles.layer}
      viewBox={`0 0 ${LIVE_CANVAS.width} ${LIVE_CANVAS.height}`}
      width="100%"
    >
      <Defs>
        <LinearGradient
          gradientUnits="userSpaceOnUse"
          id="ring-gold"
          x1={x - RADIUS}
          x2={x + RADIUS}
          y1={0}
          y2={0}
        >
          {shades(GOLD)}
        </LinearGradient>
        <LinearGradient gradientUnits="userSpaceOnUse" id="ring-earth" x1={0} x2={0} y1={y - 18} y2={y + 22}>
          {shades(EARTH)}
        </LinearGradient>
      </Defs>
      {children}
    </Svg>
  );
}

const styles = StyleSheet.create({ layer: { inset: 0, pointerEvents: "none", position: "absolute" } });
