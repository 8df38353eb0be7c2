/*
 * Draws the dial's ring as SVG: the full track, the part done, an optional stretch toward the
 * hint, and the knob. Progress from 0 to 1 is turned into points by the geometry helpers, and
 * `Arc` builds a path between two such points. Where a signal is given, `FollowingArc` reads it by
 * itself, so a new value redraws that arc and not the rest.
 */
import { useId } from "react";
import Svg, { Circle, Defs, G, LinearGradient, Path, type PathProps, Stop } from "react-native-svg";
import { clamp } from "@/core/clamp";
import { type ReadonlySignal, useSignal } from "@/core/state/signal";
import {
  getTimerDialAngle,
  getTimerDialKnobPosition,
  TIMER_DIAL_RADIUS_RATIO,
  TIMER_DIAL_SWEEP_ANGLE,
} from "./timerDialGeometry";
import type { TimerDialAccent } from "./timerDialPalette";

/**
 * Arcs up to this length are left out, as they would show little more than their two round caps.
 */
const SHORTEST_ARC = 0.5;
/**
 * The default for arcs; the track passes its own 4 or 5, which wins because the given look is
 * spread later.
 */
const ARC_WIDTH = 6;

interface Props {
  size: number;
  progress: number;
  followed?: ReadonlySignal<number>;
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
  followed,
  hint,
  isQuiet,
  disabled,
  accent,
  track,
  knob,
  knobBorder,
}: Props) {
  // Both looks can be mounted at once, so each needs its own gradient id. Characters that could
  // break the `url(#...)` reference are removed: `:r1:` becomes `dialr1`.
  const gradient = `dial${useId().replaceAll(/\W/g, "")}`;
  const centre = size / 2;
  const radius = size * TIMER_DIAL_RADIUS_RATIO;
  const shown = clamp(progress, 0, 1);
  // A hint of 0 is a valid place, hence `??`. The arc of what is done stays at `shown` while the
  // knob goes ahead to the hint.
  const knobPosition = getTimerDialKnobPosition(hint ?? shown, centre, radius);
  const done = { centre, radius, opacity: isQuiet ? 0.96 : 1, stroke: `url(#${gradient})` };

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
        <Arc centre={centre} from={0} radius={radius} stroke={track} strokeWidth={isQuiet ? 4 : 5} to={1} />
        {followed ? <FollowingArc {...done} end={followed} /> : <Arc {...done} from={0} to={shown} />}
        {hint === null ? null : <Arc centre={centre} from={shown} radius={radius} stroke={knob} to={hint} />}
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

interface ArcProps extends Pick<PathProps, "opacity" | "stroke" | "strokeWidth"> {
  from: number;
  to: number;
  centre: number;
  radius: number;
}

function Arc({ from, to, centre, radius, ...look }: ArcProps) {
  // Length of the whole ring at this radius. With a radius of 100 and a sweep of, say, 270 degrees
  // it is about 471, so a difference of 0.001 comes to 0.47 and draws nothing.
  const sweepLength = (2 * Math.PI * radius * TIMER_DIAL_SWEEP_ANGLE) / 360;
  if (Math.abs(to - from) * sweepLength <= SHORTEST_ARC) return null;
  return (
    <Path
      fill="none"
      strokeLinecap="round"
      strokeWidth={ARC_WIDTH}
      {...look}
      d={arcPath(from, to, centre, radius)}
    />
  );
}

function FollowingArc({ end, ...arc }: Omit<ArcProps, "from" | "to"> & { end: ReadonlySignal<number> }) {
  return <Arc {...arc} from={0} to={clamp(useSignal(end), 0, 1)} />;
}

/** The part of the ring between two progresses, drawn clockwise. */
function arcPath(from: number, to: number, centre: number, radius: number): string {
  // The ends may come in either order, as a hint can lie before or after the progress.
  const [low, high] = from < to ? [from, to] : [to, from];
  // Progress runs from the lower right over the top to the lower left, against the clock, so a
  // clockwise path has to start at the higher one.
  const start = getTimerDialKnobPosition(high, centre, radius);
  const end = getTimerDialKnobPosition(low, centre, radius);
  // SVG needs to know which of two possible arcs is meant. Angles of 100 for the low end and -100
  // for the high one lie 200 apart, which asks for the large arc.
  const isLarge = getTimerDialAngle(low) - getTimerDialAngle(high) > 180 ? 1 : 0;
  return `M ${start.x} ${start.y} A ${radius} ${radius} 0 ${isLarge} 1 ${end.x} ${end.y}`;
}
