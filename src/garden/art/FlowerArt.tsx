/*
 * Turns a plant's stage and look into a list of simple shapes and draws each as an SVG element.
 * The shapes name their colours by role, and a palette chosen here supplies the actual ones, so
 * the same shapes serve for flower and silhouette.
 */
import { Circle, Ellipse, G, Path } from "react-native-svg";
import { DEFAULT_LOOK, type FlowerLook } from "@/garden/model/flowerSpecies";
import type { PlantStage } from "@/garden/model/plantStage";
import { type FlowerPalette, flowerPalette, silhouettePalette, type SilhouetteTone } from "./flowerPalette";
import type { FlowerDetail, FlowerPart } from "./flowerPart";
import { flowerParts, flowerSeed } from "./flowerParts";

export interface FlowerArtProps {
  /**
   * Has no effect when `seed` is set.
   */
  stage: PlantStage;
  /** The seed alone. */
  seed?: boolean;
  look?: FlowerLook;
  silhouette?: SilhouetteTone;
  detail?: FlowerDetail;
  outline?: number;
  ground?: boolean;
  /** From `flowerTransform`, where several plants share a canvas. */
  transform?: string;
}

/** A plant as a drawing, for a canvas whose view box is the plant's square. */
export function FlowerArt({
  stage,
  seed,
  look = DEFAULT_LOOK,
  silhouette,
  detail,
  outline,
  ground,
  transform,
}: FlowerArtProps) {
  const palette = silhouette ? silhouettePalette(silhouette === "dark") : flowerPalette(look);
  // A silhouette is always drawn compact and without dew, whatever `detail` and `look` ask for. A
  // seed takes `detail` as given.
  const shown = silhouette ? { detail: "compact" as const, look: { ...look, dew: false } } : { detail, look };
  const parts = seed ? flowerSeed({ detail, outline }) : flowerParts(stage, { ...shown, outline, ground });
  return (
    <G transform={transform}>
      {parts.map((part, index) => (
        <Part key={index} palette={palette} part={part} />
      ))}
    </G>
  );
}

function Part({ part, palette }: { part: FlowerPart; palette: FlowerPalette }) {
  const { fill, stroke, width, opacity } = part;
  // A missing fill must be written as "none", because SVG fills with black by default. A stroke
  // needs both a colour and a width other than 0.
  const paint = {
    fill: fill ? palette[fill] : "none",
    opacity,
    ...(stroke &&
      width &&
      ({
        stroke: palette[stroke],
        strokeWidth: width,
        strokeLinecap: "round",
        strokeLinejoin: "round",
      } as const)),
  };
  if (part.kind === "circle") return <Circle cx={part.cx} cy={part.cy} r={part.r} {...paint} />;
  if (part.kind === "ellipse")
    return <Ellipse cx={part.cx} cy={part.cy} rx={part.rx} ry={part.ry} {...paint} />;
  return <Path d={part.d} {...paint} />;
}
