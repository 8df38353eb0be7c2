/*
 * Draws a room as a halo, an optional goal ring, a dot for waiting requests, a cluster of small
 * lights with reflections, and a label. Everything is placed in shares of the slot's size, so the
 * whole landmark scales with it. The halo's opacity adds a steady breath from the shared clock to
 * a single flash that may play on mounting. The outer `Fade` handles arrival and leaving for all
 * the parts, while the label has a fade of its own inside it.
 */
import { Fragment, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, {
  Easing,
  interpolate,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import Svg, { Path } from "react-native-svg";
import { AppText } from "@/core/look/AppText";
import { focusRoomsStrings } from "@/core/texts/focusRoomsStrings";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import { phaseFor } from "@/rooms/geometry/phaseFor";
import { isolatedRoomName } from "@/rooms/labels/isolatedRoomName";
import type { PlacedLandmark } from "@/rooms/scene/buildLakeScene";
import { LAKE_ENTRANCE } from "@/rooms/scene/entranceArrivals";
import { CORE_ASPECT, lakeHaloColorsDark, lakeLightColors } from "@/rooms/scene/lakeLightLook";
import { Fade } from "./Fade";
import { type LakeClock, lakeWave } from "./lakeClock";
import { boxAt, LightPicture } from "./LightPicture";
import { sceneLabelStyle } from "./sceneLabelStyle";

const texts = focusRoomsStrings.lake;
/** In shares of the slot's size. */
const CLUSTER = [
  { x: 0, y: 0.02, scale: 1 },
  { x: -0.3, y: 0.06, scale: 0.8 },
  { x: 0.28, y: 0.08, scale: 0.86 },
  { x: -0.14, y: -0.07, scale: 0.64 },
  { x: 0.13, y: -0.06, scale: 0.68 },
  { x: -0.48, y: 0.1, scale: 0.6 },
  { x: 0.46, y: 0.12, scale: 0.62 },
];

export interface LandmarkState extends PlacedLandmark {
  /**
   * Index into both the light and the halo colours. It has to exist in each table, because the
   * lookups are asserted and not checked at run time.
   */
  tint: number;
  /**
   * Null leaves out the ring and the spoken percentage; zero keeps both, with only the faint track
   * drawn.
   */
  goalShare: number | null;
  /** Requests that wait for the user. */
  waiting: number;
}

interface Props {
  landmark: LandmarkState;
  clock: LakeClock;
  motion: boolean;
  isDark: boolean;
  /** It lights up with a flash; counts only when it is mounted. */
  kindle: boolean;
  isLeaving: boolean;
  onGone(): void;
}

/**
 * Absent parts become false or null-like values and are filtered out before joining, so no stray
 * separators are spoken. A share of 0.456 is read as 46%, and a share of zero still as 0%, since
 * that is a non-empty string.
 */
export function landmarkA11y({ name, presentCount, goalShare, waiting }: LandmarkState): string {
  const goal = goalShare !== null && `${Math.round(goalShare * 100)}%`;
  return [texts.landmark(name, presentCount), goal, waiting > 0 && texts.requestsWaiting(waiting)]
    .filter(Boolean)
    .join(focusRoomsStrings.listSeparator);
}

/** The room on the water: a cluster of lights that grows with its people, and its name. */
export function LakeLandmark({ landmark, clock, motion, isDark, kindle, ...leaving }: Props) {
  const { code, name, presentCount, slot, tint, goalShare, waiting } = landmark;
  const { x, y, size, label, labelLines, labelSide } = slot;
  const color = lakeLightColors[tint]!;
  // By day too: a pale halo is lost on the pale water.
  const halo = lakeHaloColorsDark[tint]!;
  // One light more for each doubling of the people: 1 gives three, 2 gives four, 4 gives five, and
  // from 16 on all seven are shown. The lower bound of 1 keeps the logarithm finite for an empty
  // room. The order of `CLUSTER` decides which lights come first.
  const lights = CLUSTER.slice(0, 3 + Math.floor(Math.log2(Math.max(1, presentCount))));
  // Held from the first render, so a later change of `kindle` or `motion` neither starts a flash
  // nor alters the fade times chosen for it.
  const [kindles] = useState(kindle && motion);
  const kindled = useSharedValue(0);
  useEffect(() => {
    if (kindles)
      kindled.set(withTiming(1, { duration: LAKE_ENTRANCE.kindleMs, easing: Easing.inOut(Easing.sin) }));
  }, [kindled, kindles]);
  const phase = phaseFor(code);
  const glowing = useAnimatedStyle(() => {
    // Peaks at 0.34 after two fifths of the way and is back to nothing at the end. It is also zero
    // before the start, so a landmark that doesn't kindle needs no case of its own.
    const flash = interpolate(kindled.get(), [0, 0.4, 1], [0, 0.34, 0]);
    const breath = motion ? lakeWave(clock.get(), 10, phase, 0.5, 0.66) : 0.6;
    // A breath of 0.66 with the full flash reaches an opacity of exactly 1, while the halo grows
    // to 1.17 times its size.
    return { opacity: breath + flash, transform: [{ scale: 1 + 0.5 * flash }] };
  });
  const labelStyle = [sceneLabelStyle(isDark), labelSide === "beside" && styles.beside];
  // For display only; the spoken label uses the plain name.
  const shownName = isolatedRoomName(name);

  return (
    <Fade
      {...leaving}
      inMs={kindles ? 700 : 2000}
      motion={motion}
      outMs={1400}
      style={StyleSheet.absoluteFill}
    >
      <Animated.View style={[boxAt(x, y, 1.9 * size, 0.7 * size), glowing]}>
        <LightPicture picture="glow" tint={halo} />
      </Animated.View>
      {goalShare !== null && labelSide !== "beside" ? (
        <GoalRing color={isDark ? color : halo} share={goalShare} slot={slot} trackColor={color} />
      ) : null}
      {waiting > 0 ? (
        <View
          style={[boxAt(x + 0.5 * size + 4, y - 0.3 * size + 4, 8), styles.dot, { backgroundColor: halo }]}
        />
      ) : null}
      {lights.map((light) => {
        // For a slot of size 100, the second light is 15.2 wide and stands 30 to the left of the
        // centre and 6 below it.
        const width = 0.19 * size * light.scale;
        const height = width * CORE_ASPECT;
        const [left, top] = [x + light.x * size, y + light.y * size];
        return (
          <Fragment key={light.x}>
            <LightPicture
              picture="reflection"
              style={[boxAt(left, top + 1.96 * height, 2.2 * width, 3.2 * height), styles.reflection]}
              tint={color}
            />
            <LightPicture picture="core" style={boxAt(left, top, width, height)} />
          </Fragment>
        );
      })}
      <Fade
        delay={kindles ? 500 : 0}
        inMs={420}
        motion={motion}
        outMs={240}
        style={[
          boxAt(label.x + label.width / 2, label.y + label.height / 2, label.width, label.height),
          { justifyContent: labelSide === "below" ? "flex-start" : "flex-end" },
        ]}
      >
        <AppText maxFontSizeMultiplier={1.2} numberOfLines={Math.max(1, labelLines - 1)} style={labelStyle}>
          {labelLines === 1 ? texts.landmark(shownName, presentCount) : shownName}
        </AppText>
        {labelLines > 1 ? (
          <AppText maxFontSizeMultiplier={1.2} numberOfLines={1} style={labelStyle}>
            {texts.landmarkCount(presentCount)}
          </AppText>
        ) : null}
      </Fade>
    </Fade>
  );
}

/**
 * Draws a flat ellipse twice: a faint full track, and over it one dash as long as the share. A
 * share above 1 is cut to a full ring. At zero the dash is left out altogether, since a round cap
 * could still leave a dot.
 */
function GoalRing({
  slot,
  share,
  color,
  trackColor,
}: {
  slot: LakeSlot;
  share: number;
  color: string;
  trackColor: string;
}) {
  const a = 0.58 * slot.size;
  const b = 0.2 * slot.size;
  // Ramanujan's approximation of an ellipse's perimeter, needed to turn the share into a dash
  // length. For a size of 100 the half axes are 58 and 20 and the length is about 260, so a share
  // of 0.5 draws about 130.
  const length = Math.PI * (3 * (a + b) - Math.sqrt((3 * a + b) * (a + 3 * b)));
  // From the top, against the clock.
  const ellipse = `M${a + 2} 2a${a} ${b} 0 0 0 0 ${2 * b}a${a} ${b} 0 0 0 0 ${-2 * b}`;
  // The 4 extra units leave 2 on every side, matching the offset of 2 in the path, so the stroke
  // isn't clipped at the edge.
  const box = boxAt(slot.x, slot.y + 0.04 * slot.size, 2 * a + 4, 2 * b + 4);
  return (
    <Svg height={box.height} style={box} width={box.width}>
      <Path d={ellipse} fill="none" stroke={trackColor} strokeOpacity={0.22} strokeWidth={1.5} />
      {share > 0 ? (
        <Path
          d={ellipse}
          fill="none"
          stroke={color}
          strokeDasharray={[length * Math.min(1, share), length]}
          strokeLinecap="round"
          strokeOpacity={0.85}
          strokeWidth={1.5}
        />
      ) : null}
    </Svg>
  );
}

const styles = StyleSheet.create({
  beside: { textAlign: "left" },
  dot: { borderRadius: 4 },
  reflection: { opacity: 0.55 },
});
