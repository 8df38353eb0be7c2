import { useId } from "react";
import Svg, { Circle, Defs, G, LinearGradient, Path, Stop } from "react-native-svg";
import { clamp } from "@/core/clamp";
import {
  getTimerDialAngle,
  getTimerDialKnobPosition,
  TIMER_DIAL_RADIUS_RATIO,
  TIMER_DIAL_SWEEP_ANGLE,
} from "./timerDialGeometry";
import type { TimerDialAccent } from "./timerDialPalette";

const SHORTEST_ARC = 0.5;
const ARC_WIDTH = 6;

interface Props {
  size: number;
  progress: number;
  /** Where the knob stands for a moment to show that it can be moved. */
  hint: number | null;
  isQuiet: boolean;
  disabled: boolean;
  accent: TimerDialAccent;
  track: string;
  knob: string;
  knobBorder: string;
}

/** The ring in one of its two looks. */
export function TimerDialGraphics({
  size,
  progress,
  hint,
  isQuiet,
  disabled,
  accent,
  track,
  knob,
  knobBorder,
}: Props) {
  const gradient = `dial${useId().replaceAll(/\W/g, "")}`;
  const centre = size / 2;
  const radius = size * TIMER_DIAL_RADIUS_RATIO;
  const sweepLength = (2 * Math.PI * radius * TIMER_DIAL_SWEEP_ANGLE) / 360;
  const shown = clamp(progress, 0, 1);
  const knobPosition = getTimerDialKnobPosition(hint ?? shown, centre, radius);
  const isDrawn = (from: number, to: number) => Math.abs(to - from) * sweepLength > SHORTEST_ARC;
  const arc = { fill: "none", strokeLinecap: "round", strokeWidth: ARC_WIDTH } as const;

  return (
    <Svg height={size} width={size}>
      <Defs>
        <LinearGradient
          gradientUnits="userSpaceOnUse"
          id={gradient}
          x1={centre - radius}
          x2={centre + radius}
          y1={centre - radius}
          y2={centre + radius}
        >
          <Stop offset="0" stopColor={accent.start} />
          <Stop offset="1" stopColor={accent.end} />
        </LinearGradient>
      </Defs>
      <G opacity={disabled ? 0.8 : 1}>
        <Path {...arc} d={arcPath(0, 1, centre, radius)} stroke={track} strokeWidth={isQuiet ? 4 : 5} />
        {isDrawn(0, shown) ? (
          <Path
            {...arc}
            d={arcPath(0, shown, centre, radius)}
            opacity={isQuiet ? 0.96 : 1}
            stroke={`url(#${gradient})`}
          />
        ) : null}
        {hint !== null && isDrawn(shown, hint) ? (
          <Path {...arc} d={arcPath(shown, hint, centre, radius)} stroke={knob} />
        ) : null}
        {disabled ? null : (
          <Circle
            cx={knobPosition.x}
            cy={knobPosition.y}
            fill={knob}
            r={9}
            stroke={knobBorder}
            strokeWidth={3}
          />
        )}
      </G>
    </Svg>
  );
}

/** The part of the ring between two progresses, drawn clockwise. */
function arcPath(from: number, to: number, centre: number, radius: number): string {
  const [low, high] = from < to ? [from, to] : [to, from];
  const start = getTimerDialKnobPosition(high, centre, radius);
  const end = getTimerDialKnobPosition(low, centre, radius);
  const isLarge = getTimerDialAngle(low) - getTimerDialAngle(high) > 180 ? 1 : 0;
  return `M ${start.x} ${start.y} A ${radius} ${radius} 0 ${isLarge} 1 ${end.x} ${end.y}`;
}
