/** The frame of the companion's clips, and the point by which it is pinned to the stage. */
export const VIDEO_WYLA_CANVAS = {
  source: { width: 720, height: 1200, top: 40 },
  /** For each unit of the stage's height. */
  scale: 0.0008103448275862069,
  anchor: { x: 140, y: 70 },
  at: { x: 0.08, y: 0.028 },
} as const;

/** In pixels of a clip; `width` is that of the shadow on the ground. */
export const VIDEO_WYLA_FEET = { x: 353, y: 1131, width: 300 } as const;
export const VIDEO_WYLA_SEAT_FEET = { x: 318, y: 1124, width: 430 } as const;

/** Where a clip lies on a stage of that size. */
export function videoWylaBox(width: number, height: number) {
  const { source, scale, anchor, at } = VIDEO_WYLA_CANVAS;
  const unit = height * scale;
  return {
    left: width * at.x - anchor.x * unit,
    top: height * at.y + (source.top - anchor.y) * unit,
    width: source.width * unit,
    height: source.height * unit,
  };
}

/** In the clip's pixels, counted from `source.top` above its upper edge. */
export const VIDEO_WYLA_FACE = { x: 350, y: 232, halfWidth: 112, top: 108 } as const;

/** The standing figure's face, in fractions of a stage that is `aspect` times as high as wide. */
export function videoWylaFace(aspect: number) {
  const { scale, anchor, at } = VIDEO_WYLA_CANVAS;
  const { x, y, halfWidth, top } = VIDEO_WYLA_FACE;
  return {
    x: at.x + (x - anchor.x) * scale * aspect,
    y: at.y + (y - anchor.y) * scale,
    halfWidth: halfWidth * scale * aspect,
    top: at.y + (top - anchor.y) * scale,
  };
}
