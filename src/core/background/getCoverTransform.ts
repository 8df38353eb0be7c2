/** The lake's picture and film in their own pixels, with the far edge and the front of the open water. */
export const LAKE_VIDEO = { width: 720, height: 1280, mistY: 640, frontY: 1150 } as const;

/** A point of the picture lies at its own place times `scale`, plus the offset. */
export interface CoverTransform {
  scale: number;
  offsetX: number;
  offsetY: number;
}

/** How the lake covers a frame: centred, and cut equally on both sides. Measure the frame, not the window. */
export function getCoverTransform(frame: { width: number; height: number }): CoverTransform {
  const width = Math.max(1, frame.width);
  const height = Math.max(1, frame.height);
  const scale = Math.max(width / LAKE_VIDEO.width, height / LAKE_VIDEO.height);
  return {
    scale,
    offsetX: (width - LAKE_VIDEO.width * scale) / 2,
    offsetY: (height - LAKE_VIDEO.height * scale) / 2,
  };
}
