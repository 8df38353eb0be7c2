/*
 * Draws the distant lights in four groups, each group breathing through one animated opacity on a
 * shared parent. The cost of breathing thus stays the same however many lights there are. Within a
 * group each light fades in and out by itself, and its size and brightness vary with its key.
 */
import { StyleSheet } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import { phaseFor } from "@/rooms/geometry/phaseFor";
import { Fade } from "./Fade";
import { type LakeClock, lakeWave } from "./lakeClock";
import { boxAt, LightPicture } from "./LightPicture";
import { useLingering } from "./useLingering";

/** However many there are, only these four breathe. */
const GROUPS = [
  { period: 8, phase: 0 },
  { period: 10, phase: 0.31 },
  { period: 12, phase: 0.62 },
  { period: 15, phase: 0.83 },
];

interface Props {
  clock: LakeClock;
  slots: readonly LakeSlot[];
  tint: string;
  motion: boolean;
}

/** The people further away, as glimmers below the mist. */
export function HorizonLights({ slots, ...rest }: Props) {
  // Slots are dealt out in turn by index: number 5 goes to the second group, with a period of 10.
  // A light's group thus depends on the order of `slots`.
  return GROUPS.map((group, turn) => (
    <HorizonGroup
      {...rest}
      {...group}
      key={group.period}
      slots={slots.filter((_, index) => index % GROUPS.length === turn)}
    />
  ));
}

function HorizonGroup({ clock, slots, tint, motion, period, phase }: Props & (typeof GROUPS)[number]) {
  // Each entry comes back as an item together with its leaving props, which go on to `Fade` below.
  const sprites = useLingering(slots.map((slot) => ({ key: slot.id, slot })));
  const breathing = useAnimatedStyle(() => {
    // Without motion the group rests at 0.85. Otherwise the breath is rounded to fiftieths: 0.733
    // becomes 0.74.
    const breath = motion ? lakeWave(clock.get(), period, phase, 0.62, 1) : 0.85;
    // In steps too fine to see: each change draws the whole width of the horizon anew.
    return { opacity: Math.round(breath * 50) / 50 };
  });
  return (
    <Animated.View style={[StyleSheet.absoluteFill, breathing]}>
      {sprites.map(({ item: { key, slot }, ...leaving }) => {
        // Taken from the key and not from the index, so a light's look doesn't depend on its
        // neighbours. At 0.5 the height equals the slot's size and the picture's opacity is 0.725.
        const chance = phaseFor(key);
        const height = slot.size * (0.75 + 0.5 * chance);
        return (
          <Fade
            {...leaving}
            inMs={2400}
            key={key}
            motion={motion}
            outMs={1600}
            style={boxAt(slot.x, slot.y, 2 * height, height)}
            testID="lake-far-light"
          >
            <LightPicture
              picture="horizon"
              style={[StyleSheet.absoluteFill, { opacity: 0.45 + 0.55 * chance }]}
              tint={tint}
            />
          </Fade>
        );
      })}
    </Animated.View>
  );
}
