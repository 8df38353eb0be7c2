import { useEffect, useRef } from "react";
import { Animated } from "react-native";
import Svg, { Circle, Path } from "react-native-svg";
import { ostrelMarkColors } from "@/core/look/theme";
import { createEndlessMotion } from "@/platform/view/endlessMotion";
import { thereAndBack } from "@/platform/view/motionCurves";

const useMarkBreath = createEndlessMotion({ roundMs: 3200, curve: thereAndBack, opacity: [1, 0.65] });

interface Props {
  active: boolean;
  /** Called once, when the mark is certain to be on the screen. */
  onReady?: () => void;
  reduceMotionEnabled: boolean;
  size: number;
  /** Of the ring and the cup, where cream wouldn't be seen. */
  ink?: string;
}

/** The app's mark, which breathes while something loads. The system's splash shows the same drawing. */
export function VererazuLoadingMark({
  active,
  onReady,
  reduceMotionEnabled,
  size,
  ink = ostrelMarkColors.cream,
}: Props) {
  const breathing = useMarkBreath(active && !reduceMotionEnabled);
  useReadyReport(onReady);

  return (
    <Animated.View
      aria-hidden
      accessibilityElementsHidden
      importantForAccessibility="no-hide-descendants"
      style={[{ width: size, height: size, pointerEvents: "none" }, breathing]}
    >
      <Svg width={size} height={size} viewBox="0 0 100 100" fill="none">
        <Path d={longArc} stroke={ink} strokeWidth={9} strokeLinecap="round" />
        <Path d={shortArc} stroke={ostrelMarkColors.green} strokeWidth={9} strokeLinecap="round" />
        <Path d={cup} stroke={ink} strokeWidth={9} strokeLinecap="round" />
        <Circle cx={50} cy={43} r={8} fill={ostrelMarkColors.orange} />
      </Svg>
    </Animated.View>
  );
}

/** Two frames after the first one: the drawing has then reached the screen. */
function useReadyReport(onReady: (() => void) | undefined) {
  const isReported = useRef(false);
  useEffect(() => {
    if (!onReady || isReported.current) return;
    let frame = requestAnimationFrame(() => {
      frame = requestAnimationFrame(() => {
        isReported.current = true;
        onReady();
      });
    });
    return () => cancelAnimationFrame(frame);
  }, [onReady]);
}

/** From one angle to the other, clockwise from the top, on the ring round the centre. */
function arc(from: number, to: number): string {
  const point = (degrees: number) => {
    const angle = ((degrees - 90) * Math.PI) / 180;
    return `${(50 + 41 * Math.cos(angle)).toFixed(2)} ${(50 + 41 * Math.sin(angle)).toFixed(2)}`;
  };
  return `M ${point(from)} A 41 41 0 ${to - from > 180 ? 1 : 0} 1 ${point(to)}`;
}

const longArc = arc(66, 322);
const shortArc = arc(346, 402);
const cup = "M 30 54 Q 50 82 70 54";
