/*
 * Draws two concentric circles, in tertiary colours when low; the 16-unit view box keeps their
 * proportions at each size, and screen readers skip them.
 */
import { useTheme } from "react-native-paper";
import Svg, { Circle } from "react-native-svg";

export function WylaPointMark({ size = 16, low = false }: { size?: number; low?: boolean }) {
  const { colors } = useTheme();
  return (
    <Svg aria-hidden width={size} height={size} viewBox="0 0 16 16">
      <Circle cx={8} cy={8} r={8} fill={low ? colors.tertiaryContainer : colors.primaryContainer} />
      <Circle cx={8} cy={8} r={4.4} fill={low ? colors.tertiary : colors.primary} />
    </Svg>
  );
}
