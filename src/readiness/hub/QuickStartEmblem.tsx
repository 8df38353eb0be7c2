/*
 * Draws a decorative emblem of concentric circles in one colour, hidden from screen readers and
 * from touch.
 */
import { View } from "react-native";
import Svg, { Circle } from "react-native-svg";

/**
 * Shares of half the size, from the largest to the dot, as later circles are painted over earlier
 * ones. `share` is also the React key, so no two may be equal.
 */
const CIRCLES = [
  { share: 1, fillOpacity: 0.06, strokeOpacity: 0, strokeWidth: 0 },
  { share: 0.86, fillOpacity: 0, strokeOpacity: 0.12, strokeWidth: 1 },
  { share: 0.68, fillOpacity: 0, strokeOpacity: 0.2, strokeWidth: 1 },
  { share: 0.48, fillOpacity: 0.08, strokeOpacity: 0.55, strokeWidth: 2 },
  { share: 0.1, fillOpacity: 1, strokeOpacity: 0, strokeWidth: 0 },
];

export function QuickStartEmblem({ color, size }: { color: string; size: number }) {
  // Centre and full radius at once. At size 80 it is 40, so the share 0.48 gives a radius of 19.2.
  const half = size / 2;
  return (
    <View aria-hidden style={{ pointerEvents: "none" }}>
      <Svg height={size} width={size}>
        {CIRCLES.map(({ share, ...look }) => (
          <Circle {...look} cx={half} cy={half} fill={color} key={share} r={half * share} stroke={color} />
        ))}
      </Svg>
    </View>
  );
}
