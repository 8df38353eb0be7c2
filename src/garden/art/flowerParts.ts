/*
 * Builds a plant as a flat list of shapes, in which a later shape covers an earlier one. The
 * caller turns its size into a detail level and an outline width, asks for the parts of a stage,
 * and places them with the transform. Stage 1 is a sprout on its seed; the later stages share one
 * path of ground, stem and leaves, to which stage 3 adds the bud and stage 4 the bloom and its
 * dew. The species and the dew matter at stage 4 alone.
 */
import { clamp } from "@/core/clamp";
import { DEFAULT_LOOK, type FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { bloomParts, dewParts } from "./bloomParts";
import { circle, FLOWER_BOX, FLOWER_ROOT, type FlowerDetail, type FlowerPart, path } from "./flowerPart";

/** In points. A smaller plant is drawn without veins, highlights and marks. */
export const FLOWER_FULL_DETAIL_SIZE = 40;

/**
 * Serves both callers that give no outline and sizes that cannot be divided by.
 */
const USUAL_OUTLINE = 2.4;
const STEM_WIDTH = 4.6;

/**
 * Stages 3 and 4 share these leaves and differ only in where the stem ends, at y 44 or 48.
 */
const tall = {
  leaves: [
    "M49.5 80 C41 83 27 80 21 68 C33 62 45 68 49.5 80 Z",
    "M50.5 72 C60 74 73 68 78 56 C66 52 55 60 50.5 72 Z",
  ],
  veins: "M47 78 Q36 74 26 69 M53 69 Q64 63 74 57",
};

/** Stem and leaves from the second stage on. */
export const GREENERY = {
  2: {
    stem: "M50 96 C49 86 51 76 50 66",
    leaves: [
      "M50 67 C41 70 28 66 25 54 C37 49 47 56 50 67 Z",
      "M50 67 C59 69 72 64 75 52 C63 47 53 55 50 67 Z",
    ],
    veins: "M48 64 Q39 59 30 56 M52 64 Q61 58 70 54",
  },
  3: { ...tall, stem: "M50 96 C47.5 80 53 62 50 44" },
  4: { ...tall, stem: "M50 96 C47.5 80 53 62 50 48" },
};

/**
 * The stem starts at 51 79, inside the seed's circle of radius 9 round 50 85, so the seed must be
 * drawn after it to hide the end.
 */
export const SPROUT = {
  stem: "M51 79 C51 72 54 67 60 65",
  leaf: "M59 65.5 C62 59 70 58 73 62 C69 67 63 68 59 65.5 Z",
};

/**
 * The shell's base is at y 45 and the stem of stage 3 ends at 44, so the bud covers the joint.
 */
export const BUD = {
  shell: "M50 45 C38 43 37 26 50 13 C63 26 62 43 50 45 Z",
  calyx: "M50 45 C43 45 40 39 41 33 C45 37 48 40 50 45 Z M50 45 C57 45 60 39 59 33 C55 37 52 40 50 45 Z",
  fold: "M51 41 Q46 30 50 17",
};

interface Options {
  detail?: FlowerDetail;
  outline?: number;
  /** The mound of soil, or the shadow under a taller plant. */
  ground?: boolean;
  look?: FlowerLook;
}

/**
 * A size of exactly 40 is still full; NaN fails the comparison and gives compact.
 */
export function flowerDetail(size: number): FlowerDetail {
  return size >= FLOWER_FULL_DETAIL_SIZE ? "full" : "compact";
}

/** In units of the box: about `scale` points on the screen. */
export function flowerOutline(size: number, scale = 1): number {
  // Size 40 gives 100 / 40 = 2.5 units; size 100 would give 1 and is raised to 2.2, size 10 would
  // give 10 and is held at 5. Zero, negative and non-finite sizes never reach the division.
  return Number.isFinite(size) && size > 0 ? clamp((scale * FLOWER_BOX) / size, 2.2, 5) : USUAL_OUTLINE;
}

/** Puts the root of a scaled plant on the point. */
export function flowerTransform({ x, y }: { x: number; y: number }, scale: number): string {
  // The scale acts before the shift, so the root lands at x - 50 * scale + 50 * scale = x, and
  // likewise for y.
  return `translate(${x - FLOWER_ROOT.x * scale} ${y - FLOWER_ROOT.y * scale}) scale(${scale})`;
}

export function flowerSeed({ detail = "full", outline = USUAL_OUTLINE }: Options = {}): FlowerPart[] {
  const seed = circle(50, 85, 9, { fill: "seed", stroke: "seedLine", width: outline });
  return detail === "full" ? [seed, circle(47, 82, 2.6, { fill: "shine", opacity: 0.7 })] : [seed];
}

/** From the back to the front. */
export function flowerParts(
  stage: PlantStage,
  { detail = "full", outline = USUAL_OUTLINE, ground = true, look = DEFAULT_LOOK }: Options = {},
): FlowerPart[] {
  const parts: FlowerPart[] = [];
  const isFull = detail === "full";
  // Stage 1 returns early, which also leaves only 2, 3 and 4 as keys for GREENERY below.
  if (stage === 1) {
    if (ground) parts.push(path("M24 96 C30 85 70 85 76 96 Z", { fill: "soil", opacity: 0.85 }));
    return [
      ...parts,
      path(SPROUT.stem, { stroke: "stem", width: 0.8 * STEM_WIDTH }),
      path(SPROUT.leaf, { fill: "leaf", stroke: "leafLine", width: 0.8 * outline }),
      ...flowerSeed({ detail, outline }),
    ];
  }

  const { stem, leaves, veins } = GREENERY[stage];
  // Pushed first, so that the foot of the stem stands over the shadow.
  if (ground)
    parts.push({ kind: "ellipse", cx: 50, cy: 96.5, rx: 17, ry: 2.6, fill: "ground", opacity: 0.16 });
  parts.push(path(stem, { stroke: "stem", width: STEM_WIDTH }));
  parts.push(...leaves.map((leaf) => path(leaf, { fill: "leaf", stroke: "leafLine", width: outline })));
  if (isFull) parts.push(path(veins, { stroke: "vein", width: 0.7 * outline }));
  if (stage === 3) {
    parts.push(path(BUD.shell, { fill: "bud", stroke: "petalLine", width: outline }));
    parts.push(path(BUD.calyx, { fill: "calyx", stroke: "leafLine", width: 0.8 * outline }));
    if (isFull) parts.push(path(BUD.fold, { stroke: "petalLine", width: 0.7 * outline, opacity: 0.3 }));
  }
  if (stage === 4) {
    parts.push(...bloomParts(look.species, detail, outline));
    // The drops come last, since they lie on the petals.
    if (look.dew) parts.push(...dewParts(detail, outline));
  }
  return parts;
}
