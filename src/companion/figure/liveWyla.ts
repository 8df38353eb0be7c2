/** The stage on which the companion stands beside the pot; the points below are in its pixels. */
export const LIVE_CANVAS = { width: 800, height: 1100 } as const;

export const liveWyla = {
  overscan: 1.259,
  potRim: { x: 611.3, y: 566, width: 281.9 },
  soil: { x: 611.2, y: 582.7 },
  chest: { x: 287.3, y: 332.6 },
  head: { x: 242.1, y: 153.6, halfWidth: 75.4, top: 63.1, mouth: 214 },
  reach: 168,
  feet: 1016.3,
  seated: {
    chest: { x: 128.6, y: 582.2 },
    head: { x: 173.5, y: 442, halfWidth: 75.4, top: 351.9, mouth: 502.4 },
    reach: 90,
    /** Beside the seated figure the pot shrinks toward its foot. */
    pot: { scale: 0.78, x: 610, y: 1070 },
  },
} as const;

const { width, height } = LIVE_CANVAS;
const { seated } = liveWyla;

function frameOf({ head, reach }: typeof liveWyla | typeof seated) {
  return {
    head: {
      x: head.x / width,
      y: head.y / height,
      halfWidth: head.halfWidth / width,
      top: head.top / height,
      bottom: (2 * head.y - head.top) / height,
      mouth: head.mouth / height,
    },
    reach: reach / width,
    hit: { top: head.top / height, width: 0.85 },
  };
}

/** The figure in fractions of the stage; only the seated chest stays in its pixels. */
export const liveFrame = {
  footMargin: (height - liveWyla.feet) / height,
  ...frameOf(liveWyla),
  seated: {
    ...frameOf(seated),
    chest: [seated.chest.x, seated.chest.y] as const,
    pot: { scale: seated.pot.scale, x: seated.pot.x / width, y: seated.pot.y / height },
  },
};
