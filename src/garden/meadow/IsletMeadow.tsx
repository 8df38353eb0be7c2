/*
 * Draws one layer of the meadow as a single absolutely placed frame that holds the layer's flowers
 * and, in front, the glow. `frameLayer` measures the frame in the scene's own units and returns
 * its place on the screen with a second transform, by which everything inside is placed. The
 * component keeps no state: the caller owns the animated values and passes the same scene to both
 * layers.
 */
import { Animated, StyleSheet } from "react-native";
import { type MeadowPlacement, meadowLayer } from "./assignMeadowSlots";
import { isletMeadowArt } from "./isletMeadowArt";
import {
  type Box,
  isletSlotBox,
  type MeadowArt,
  type MeadowSlot,
  type MeadowTone,
  placeBox,
  type SceneTransform,
} from "./meadowArt";
import { MeadowFlower } from "./MeadowFlower";
import { SoftEllipse } from "./SoftEllipse";

const GLOW: Box = { left: 128, top: 850, width: 460, height: 124 };
const GLOW_STOPS = [
  [0, 0.5],
  [0.55, 0.2],
  [1, 0],
] as const;
const LAYER_MARGIN = 12;
/**
 * Leaves slot boxes in the scene's units, so that they can be measured together with `GLOW` before
 * any scaling.
 */
const AS_IT_IS = { scale: 1, offsetX: 0, offsetY: 0 };

export interface MeadowScene {
  placed: readonly MeadowPlacement[];
  /** Of the whole meadow, while its week gives way. */
  opacity?: Animated.Value;
  /**
   * Both layers receive it, but only the flower whose plant has this `id` gets the progress.
   */
  reveal?: { id: string; progress: Animated.Value };
  /** Of the light over a meadow that has just been filled. */
  glow?: Animated.Value;
}

interface Props {
  layer: MeadowSlot["layer"];
  scene: MeadowScene;
  transform: SceneTransform;
  tone: MeadowTone;
  art?: MeadowArt;
  /** A flower's picture has loaded. */
  onDrawn?: (plantId: string) => void;
}

/** One of the meadow's two layers; the companion and the pot stand between them. */
export function IsletMeadow({ layer, scene, transform, tone, art = isletMeadowArt, onDrawn }: Props) {
  const frame = frameLayer(art, layer, transform);
  const { placed, opacity = 1, reveal, glow } = scene;
  const flowers = meadowLayer(placed, art.slots, layer);
  // The glow counts by being there, whatever its current value, and it shows even over a front
  // layer without flowers.
  const isGlowing = layer === "front" && glow !== undefined;
  if (!frame || (flowers.length === 0 && !isGlowing)) return null;
  // A layer is kept as one bitmap only while nothing inside it moves, since each step of a reveal
  // or glow would have it drawn anew. The opacity of the whole layer doesn't matter here, as it
  // applies to the finished bitmap.
  const isStill = !reveal && !glow;

  return (
    <Animated.View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      renderToHardwareTextureAndroid={isStill}
      shouldRasterizeIOS={isStill}
      style={[styles.placed, frame.box, { opacity }]}
      testID={`islet-meadow-${layer}`}
    >
      {flowers.map(({ plant, slot }) => (
        <MeadowFlower
          art={art}
          key={plant.id}
          onDrawn={onDrawn}
          plant={plant}
          reveal={reveal?.id === plant.id ? reveal.progress : undefined}
          slot={art.slots[slot]!}
          tone={tone}
          transform={frame.inner}
        />
      ))}
      {isGlowing ? <MeadowGlow box={placeBox(GLOW, frame.inner)} opacity={glow} /> : null}
    </Animated.View>
  );
}

function MeadowGlow({ box, opacity }: { box: Box; opacity: Animated.Value }) {
  return (
    <Animated.View style={[styles.placed, box, { opacity }]} testID="islet-glow">
      <SoftEllipse color="#F4D27E" height={box.height} stops={GLOW_STOPS} width={box.width} />
    </Animated.View>
  );
}

/** Round all slots of the layer, filled or not, so that a new flower never moves it. `inner` leads into it. */
function frameLayer(art: MeadowArt, layer: MeadowSlot["layer"], transform: SceneTransform) {
  const boxes: Box[] = art.slots
    .filter((slot) => slot.layer === layer)
    .map((slot) => isletSlotBox(slot, art.tile, AS_IT_IS));
  // Without boxes, `Math.min` would give Infinity. This comes before the glow is added, so a front
  // layer without slots has no frame and no glow.
  if (boxes.length === 0) return null;
  // Added even while nothing glows, so that the frame keeps its size when the glow comes and goes.
  if (layer === "front") boxes.push(GLOW);
  const left = Math.min(...boxes.map((box) => box.left)) - LAYER_MARGIN;
  const top = Math.min(...boxes.map((box) => box.top)) - LAYER_MARGIN;
  const width = Math.max(...boxes.map((box) => box.left + box.width)) + LAYER_MARGIN - left;
  const height = Math.max(...boxes.map((box) => box.top + box.height)) + LAYER_MARGIN - top;
  // The scale stays the same inside the frame and only the origin moves: with `left` at 100 and a
  // scale of 0.5, `offsetX` is -50, which brings the frame's left edge to 0.
  const { scale } = transform;
  return {
    box: placeBox({ left, top, width, height }, transform),
    inner: { scale, offsetX: -left * scale, offsetY: -top * scale },
  };
}

const styles = StyleSheet.create({ placed: { pointerEvents: "none", position: "absolute" } });
