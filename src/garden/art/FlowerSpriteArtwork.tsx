/*
 * Chooses one still picture for a plant by stage, look, progress and silhouette, and falls back to
 * `DrawnPlant` when the manifest has none. A picture may carry a tint or a glint, but it plays
 * nothing: `playKey` and `onBloomEnd` take effect only through the drawing.
 */
import type { FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { DrawnPlant } from "./DrawnPlant";
import {
  bloomFrameIndex,
  type FlowerFrameManifest,
  flowerFrameSet,
  openFlowerImage,
  stageImage,
} from "./flowerFrameSet";
import { FlowerGlint } from "./FlowerGlint";
import { silhouetteColors, type SilhouetteTone } from "./flowerPalette";
import { PlantPicture } from "./PlantPicture";

interface Props {
  size: number;
  look: FlowerLook;
  stage: PlantStage;
  seed: boolean;
  progress: number;
  portrait: boolean;
  silhouette?: SilhouetteTone;
  ground: boolean;
  manifest: FlowerFrameManifest;
  playKey: string | null;
  glintKey: string | null;
  onBloomEnd(): void;
}

/** A plant's still picture, or its drawing where there is none. */
export function FlowerSpriteArtwork({ manifest, portrait, glintKey, ...plant }: Props) {
  const { look, stage, seed, progress, silhouette } = plant;
  const isFlower = stage === 4 && !seed;

  function findPicture() {
    if (!isFlower) return stageImage(manifest, seed ? "seed" : stage);
    const set = flowerFrameSet(manifest, look.species, look.color);
    if (!set) return null;
    // A silhouette ignores dew and progress. Without a picture of its own, a portrait falls back
    // to the plain portrait, tinted the same way.
    if (silhouette) return (portrait && set.silhouette) || openFlowerImage(set, false, portrait);
    // Dew exists only on the fully open flower. With five frames, progress 0.5 gives frame 2, and
    // 0.9 already gives frame 4, still without dew.
    return progress === 1
      ? openFlowerImage(set, look.dew, portrait)
      : set.bloom[bloomFrameIndex(progress, set.bloom.length)]!;
  }

  const picture = findPicture();
  if (picture === null) return <DrawnPlant {...plant} />;
  return (
    <>
      <PlantPicture source={picture} tintColor={silhouette && silhouetteColors[silhouette].fill} />
      {isFlower && !silhouette && glintKey !== null ? (
        <FlowerGlint glintKey={glintKey} source={picture} />
      ) : null}
    </>
  );
}
