import type { ComponentType } from "react";
import type { FigureInputs, FigurePosture } from "@/companion/figure/figureInputs";
import type { PresentationFrameProps } from "@/companion/figure/WylaPresentationFrame";

export type ArtworkPoint = readonly [x: number, y: number];
export type ArtworkBox = readonly [x: number, y: number, width: number, height: number];

export interface LiveFigureProps extends FigureInputs {
  width: number;
  height: number;
  dark?: boolean;
  onPosture?(posture: FigurePosture | null): void;
}

/** A figure for the portrait; its points are in the picture's own pixels. */
export interface Artwork {
  body: number;
  closedEyes?: number;
  /** Without them it is the standing picture, of which only the middle shows. */
  dimensions?: { width: number; height: number };
  eyes: readonly ArtworkBox[];
  /** Only with it can an expression be drawn over the eyes. */
  skin?: string;
  /** A spark flies from the one to the other. */
  chest?: ArtworkPoint;
  soil?: ArtworkPoint;
  /** Drawn in place of the pictures. */
  figure?: {
    Render: ComponentType<LiveFigureProps>;
    Frame: ComponentType<PresentationFrameProps>;
    /** The pot's place is in fractions of the picture. */
    seated: { chest: ArtworkPoint; pot: { x: number; y: number; scale: number } };
  };
}

/** The standing figure's height over its width. */
export const STANDING_ASPECT = 2.3;
const STANDING_SIZE = { width: 1024, height: 1536 };

/** The picture is as high as the view, and cut at the sides. */
export function placeArtwork({ dimensions }: Pick<Artwork, "dimensions">, size: number) {
  const picture = dimensions ?? STANDING_SIZE;
  const height = size * (dimensions ? dimensions.height / dimensions.width : STANDING_ASPECT);
  const scale = height / picture.height;
  const point = ([x, y]: ArtworkPoint) => ({
    left: size / 2 + (x - picture.width / 2) * scale,
    top: y * scale,
  });
  const box = ([x, y, width, tall]: ArtworkBox) => ({
    ...point([x, y]),
    width: width * scale,
    height: tall * scale,
  });
  return { height, point, box, picture: box([0, 0, picture.width, picture.height]) };
}

export type PlacedBox = ReturnType<typeof placeArtwork>["picture"];
