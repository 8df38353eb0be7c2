/*
 * Layers SVG shapes in a square of `size` points: the film disc lies lowest, the sheen with the
 * border covers it, and a tilted highlight comes last. The theme's dark flag picks the colours.
 */
import { useId } from "react";
import { StyleSheet } from "react-native";
import { useTheme } from "react-native-paper";
import Svg, { Circle, Defs, Ellipse, RadialGradient, Stop } from "react-native-svg";
import { bubbleColors } from "./bubbleColors";

/** A soap bubble: a clear middle, a rim that gathers colour, and the light's reflection. */
export function SoapFilm({ size }: { size: number }) {
  const colors = bubbleColors(useTheme().dark);
  // React's ids can hold punctuation that would upset a `url(#...)` reference. What is left still
  // keeps the gradients of several bubbles apart.
  const id = useId().replace(/\W/g, "");
  // One point is left free for the stroke, which reaches 0.6 beyond the circle: at size 104 the
  // radius is 51 and the outer edge 51.6, inside the half of 52.
  const disc = { cx: size / 2, cy: size / 2, r: size / 2 - 1 };
  const spot = { cx: 0.2 * size + 12, cy: 0.14 * size + 5.5 };
  return (
    <Svg height={size} style={StyleSheet.absoluteFill} width={size}>
      <Defs>
        <RadialGradient id={`film${id}`}>
          <Stop offset={0} stopColor={colors.film} stopOpacity={0.94} />
          <Stop offset={0.72} stopColor={colors.film} stopOpacity={0.84} />
          <Stop offset={1} stopColor={colors.rim} stopOpacity={0.62} />
        </RadialGradient>
        <RadialGradient cx="38%" cy="34%" id={`sheen${id}`} r="72%">
          <Stop offset={0.72} stopColor={colors.sheen} stopOpacity={0} />
          <Stop offset={1} stopColor={colors.sheen} stopOpacity={0.6} />
        </RadialGradient>
      </Defs>
      <Circle {...disc} fill={`url(#film${id})`} />
      <Circle {...disc} fill={`url(#sheen${id})`} stroke={colors.border} strokeWidth={1.2} />
      <Ellipse
        {...spot}
        fill={colors.highlight}
        rx={12}
        ry={5.5}
        transform={`rotate(-30 ${spot.cx} ${spot.cy})`}
      />
    </Svg>
  );
}
