/*
 * Draws one flower in its slot on the islet, fading and swinging it in while a reveal runs. The
 * look is first turned into a picture and a tile, and these with the slot and the transform give a
 * box on screen and the root inside it. The sway, the mirroring and the growth pivot on that root,
 * so the flower stays planted as it moves. Without `reveal` the same values fall back to a still,
 * fully shown flower.
 */
import { Animated, StyleSheet } from "react-native";
import { FLOWER_SPRITE_ROOT } from "@/companion/figure/potFlower";
import { flowerFrameSet, openFlowerImage } from "@/garden/art/flowerFrameSet";
import { GLINT_PEAK } from "@/garden/art/FlowerGlint";
import { flowerColors } from "@/garden/art/flowerPalette";
import { flowerStills } from "@/garden/art/flowerStills";
import { PlantPicture } from "@/garden/art/PlantPicture";
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import { glintsOnBloom, type GrowthPlant } from "@/garden/model/growthPlant";
import {
  isletSlotBox,
  type MeadowArt,
  meadowHaze,
  type MeadowSlot,
  meadowSprite,
  type MeadowTone,
  type SceneTransform,
} from "./meadowArt";

const SWING_DEGREES = 4;

interface Props {
  plant: GrowthPlant;
  slot: MeadowSlot;
  art: MeadowArt;
  /** Into its layer. */
  transform: SceneTransform;
  tone: MeadowTone;
  /** From 0 to 1 while it comes in. */
  reveal?: Animated.Value;
  /**
   * Called with the plant's id when the base picture loads, not for its haze or glint copies.
   */
  onDrawn?: (plantId: string) => void;
}

export function MeadowFlower({ plant, slot, art, transform, tone, reveal, onDrawn }: Props) {
  const found = findPicture(art, plant.look);
  if (!found) return null;
  const { picture, tile } = found;
  // The origin is taken out of the box because the rest is spread into the style as it is.
  const { originX, originY, ...box } = isletSlotBox(slot, tile, transform);
  const haze = meadowHaze(slot.mist, tone);
  const { tilt } = slot;
  // A tilt of 3 swings from 7 degrees through about 1.7 and settles at 3, so the end matches the
  // still flower.
  const swing = [tilt + SWING_DEGREES, tilt - SWING_DEGREES / 3, tilt].map((angle) => `${angle}deg`);
  // The rotation stands before the mirroring, so a flipped flower still leans the way its slot's
  // tilt says.
  const motion = [
    { rotate: reveal?.interpolate({ inputRange: [0, 0.6, 1], outputRange: swing }) ?? `${tilt}deg` },
    { scaleX: slot.flip ? -1 : 1 },
    { scale: reveal?.interpolate({ inputRange: [0, 1], outputRange: [0.88, 1] }) ?? 1 },
  ];
  // Falsy without a reveal or for a plant that does not glint, so the extra layer exists only
  // while such a flower comes in. It is brightest at 0.8 and gone by the end.
  const glint =
    glintsOnBloom(plant) && reveal?.interpolate({ inputRange: [0, 0.8, 1], outputRange: [0, GLINT_PEAK, 0] });

  return (
    <Animated.View
      style={[
        styles.flower,
        box,
        { opacity: reveal ?? 1, transform: motion, transformOrigin: [originX, originY, 0] },
      ]}
      testID={`islet-flower-${plant.id}`}
    >
      <PlantPicture onLoad={() => onDrawn?.(plant.id)} source={picture} />
      {haze.opacity > 0 ? (
        <PlantPicture source={picture} style={{ opacity: haze.opacity }} tintColor={haze.color} />
      ) : null}
      {glint ? (
        <Animated.View
          style={[StyleSheet.absoluteFill, { opacity: glint }]}
          testID={`islet-glint-${plant.id}`}
        >
          <PlantPicture source={picture} tintColor={flowerColors.heart} />
        </Animated.View>
      ) : null}
    </Animated.View>
  );
}

/** Without a picture of its own for the islet, a flower takes that of the pot. */
function findPicture(art: MeadowArt, look: FlowerLook) {
  const picture = meadowSprite(art, look);
  if (picture !== null) return { picture, tile: art.tile };
  const set = flowerFrameSet(flowerStills, look.species, look.color);
  const { height } = art.tile;
  // The pot's picture gets a square tile as high as the islet's, 46 by 46 instead of 31 by 46,
  // with its own root, so it stands on the same spot.
  const tile = { width: height, height, rootX: FLOWER_SPRITE_ROOT.x, rootY: FLOWER_SPRITE_ROOT.y };
  // With no frame set for the look either, the result is falsy and the flower draws nothing.
  return set && { picture: openFlowerImage(set, false, false), tile };
}

const styles = StyleSheet.create({ flower: { position: "absolute" } });
