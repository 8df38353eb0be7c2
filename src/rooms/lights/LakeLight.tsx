/*
 * Draws a light as a stack of tinted pictures inside two nested animated views. The slot goes to
 * useLightPlace, which returns the slot seen at mount as the home and a style that carries the
 * light to later slots. That home then sizes every box here and feeds useLightStyles, whose styles
 * animate the inner body and the layers in it. Later siblings paint over earlier ones, so the
 * reflection comes first and the core last.
 */
import { StyleSheet } from "react-native";
import Animated from "react-native-reanimated";
import type { LakeSlot } from "@/rooms/geometry/lakeSlot";
import { CORE_ASPECT, LAKE_CORE_SCALE, lakeSceneColors } from "@/rooms/scene/lakeLightLook";
import type { LakeClock } from "./lakeClock";
import { boxAt, LightPicture } from "./LightPicture";
import type { LightLife } from "./useLightLife";
import { useLightPlace } from "./useLightPlace";
import { useLightStyles } from "./useLightStyles";

/**
 * The props include the whole LightLife, so the component can hand them on undivided to
 * useLightStyles, which passes them to useLightLife.
 */
interface Props extends LightLife {
  slot: LakeSlot;
  /** A move to a place of another kind fades over, where others glide. */
  placeKind?: string;
  clock: LakeClock;
  /**
   * Shifts the waves of the light and picks their periods, so lights with different phases do not
   * move in step.
   */
  phase: number;
  color: string;
  glowColor?: string;
  rippleColor?: string;
  coreScale?: number;
  glowStrength?: number;
  /**
   * The sheen is drawn inside the reflection, so it shows nothing when this is false.
   */
  reflection?: boolean;
  /** What makes a light show on pale water: a sheen on its reflection, a pool at its foot, a wide halo. */
  sheen?: boolean;
  pool?: boolean;
  warmth?: boolean;
}

/** How far below its centre a light meets the water. */
export function lakeWaterlineOffset(size: number, coreScale = LAKE_CORE_SCALE): number {
  // The core is size * coreScale * CORE_ASPECT high, so the waterline lies 0.4 of that height
  // below its centre, a tenth of the height above its lower edge.
  return size * coreScale * CORE_ASPECT * 0.4;
}

/** One person on the lake. It only draws: taps go to the lake's targets, which follow its slot. */
export function LakeLight(props: Props) {
  const { slot, placeKind = "", clock, phase, motion, color, glowColor = color, rippleColor = color } = props;
  const { coreScale = LAKE_CORE_SCALE, glowStrength = 0.92, reflection = true, sheen, pool, warmth } = props;
  // Everything below is measured from the home, not the slot, so a new slot changes only
  // placeStyle and leaves the layout alone.
  const { home, placeStyle } = useLightPlace(slot, placeKind, motion, props.inPlace ?? false);
  const layers = useLightStyles(props, home, clock, phase, glowStrength);
  const { size } = home;
  const middle = size / 2;
  const waterline = middle + lakeWaterlineOffset(size, coreScale);
  // For a size of 40 this is 32 at the shore and 76 elsewhere. The box is centred 0.465 of it
  // below the waterline, so its top edge reaches slightly above the water, 2.66 for a height of
  // 76.
  const mirrored = size * (home.shore ? 0.8 : 1.9);
  // Ripple and echo share this box and stay concentric. A size of 40 gives 88 by 24.75.
  const ring = boxAt(middle, waterline, 2.2 * size, 2.2 * size * 0.28125);
  const core = size * coreScale;
  const fill = StyleSheet.absoluteFill;

  return (
    <Animated.View style={[boxAt(home.x, home.y, size), placeStyle]} testID="lake-light">
      <Animated.View style={[fill, layers.body]}>
        {reflection ? (
          <Animated.View
            style={[boxAt(middle, waterline + 0.465 * mirrored, 0.78 * size, mirrored), layers.reflection]}
          >
            <LightPicture picture="reflection" tint={color} />
            {sheen ? (
              <LightPicture
                picture="reflection"
                style={[fill, styles.sheen]}
                tint={lakeSceneColors.waveSheen}
              />
            ) : null}
          </Animated.View>
        ) : null}
        {pool || warmth ? (
          <Animated.View style={[fill, layers.still]}>
            {pool ? (
              <LightPicture
                picture="glow"
                style={[boxAt(middle, waterline, 1.8 * size, 0.576 * size), styles.pool]}
                tint={glowColor}
              />
            ) : null}
            {warmth ? (
              <LightPicture
                picture="glow"
                style={[boxAt(middle, middle, 1.6 * size), styles.warmth]}
                tint={lakeSceneColors.warmRipple}
              />
            ) : null}
          </Animated.View>
        ) : null}
        <Animated.View style={[ring, layers.ripple]}>
          <LightPicture picture="ripple" tint={rippleColor} />
        </Animated.View>
        <Animated.View style={[ring, layers.echo]}>
          <LightPicture picture="ripple" tint={rippleColor} />
        </Animated.View>
        <Animated.View style={[fill, layers.bloom]} testID="lake-light-bloom">
          <LightPicture picture="glow" tint={glowColor} />
        </Animated.View>
        <Animated.View style={[fill, layers.glow]}>
          <LightPicture picture="glow" tint={glowColor} />
        </Animated.View>
        <Animated.View style={[boxAt(middle, middle, core, core * CORE_ASPECT), layers.flame]}>
          <LightPicture picture="core" />
        </Animated.View>
      </Animated.View>
    </Animated.View>
  );
}

/**
 * These fixed opacities sit on the pictures because the parents animate their own, and the two
 * multiply: a pool under a still layer at 0.5 shows at 0.31.
 */
const styles = StyleSheet.create({
  sheen: { opacity: 0.38 },
  pool: { opacity: 0.62 },
  warmth: { opacity: 0.55 },
});
