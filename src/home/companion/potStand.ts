import { LIVE_CANVAS, liveFrame } from "@/companion/figure/liveWyla";
import { paintedHeads } from "@/companion/figure/paintedHeads";
import { potFlowerBox, WYLA_POT_STILL_BOX } from "@/companion/figure/potFlower";
import { sceneStandBody } from "@/companion/floating/companionSizes";
import { type CoverTransform, LAKE_VIDEO } from "@/core/background/getCoverTransform";
import { LAKE_ISLET_STAND_Y, LAKE_ISLET_WYLA_HEIGHT } from "@/core/background/islet";
import { clamp } from "@/core/clamp";

/** What he stands on, in pixels of the scene's picture; all the scenes have the lake's size. */
const GROUNDS = {
  islet: { column: 360, feet: LAKE_ISLET_STAND_Y, height: LAKE_ISLET_WYLA_HEIGHT },
  desk: { column: 570, feet: 958, height: 200 },
  sill: { column: 570, feet: 928, height: 200 },
};
const ASPECT = LIVE_CANVAS.width / LIVE_CANVAS.height;
/** Where the pot's part of the stage begins. */
const POT_FROM = 0.56;
const TALLEST = 320;
/** However little room the intention leaves, he stays this high. */
const LEAST_SEEN = 64;
const EDGE_GAP = 6;

export type Ground = keyof typeof GROUNDS;

/** Lines across the window. */
export interface StandRoom {
  /** The lower edge of the timer. */
  top: number;
  /** The lower edge of the intention; null while that is hidden. */
  intention: number | null;
  /** The upper edge of the session's toolbar. */
  bottom: number;
}

export type PotStand = ReturnType<typeof potStand>;

/** Where the stage lies in the scene, with what can be touched and pointed at on it. */
export function potStand(
  transform: CoverTransform,
  room: StandRoom | null,
  ground: Ground,
  isReading: boolean,
) {
  const { scale, offsetX, offsetY } = transform;
  const { footMargin, seated } = liveFrame;
  const scene = {
    width: LAKE_VIDEO.width * scale + 2 * offsetX,
    height: LAKE_VIDEO.height * scale + 2 * offsetY,
  };
  const place = GROUNDS[ground];
  // On the islet the flowers are laid out round him, so there he never gives way.
  const lowest = ground === "islet" || !room ? Infinity : room.bottom - EDGE_GAP;
  const feet = Math.min(place.feet * scale + offsetY, lowest);
  const stand = { feet, visible: place.height * scale };
  const fullHeight = sceneStandBody({ stand, ceiling: room?.top ?? 0, footMargin, widest: TALLEST });
  const middle = Math.min(place.column * scale + offsetX, scene.width - (fullHeight * ASPECT) / 2 - EDGE_GAP);
  const stageOf = (height: number) => ({
    left: middle - (height * ASPECT) / 2,
    top: feet - height * (1 - footMargin),
    width: height * ASPECT,
    height,
  });

  const head = paintedHeads[isReading ? "seated" : "standing"];
  const seen = fullHeight * (1 - footMargin - head.crown);
  const headroom = feet - (room?.intention ?? -Infinity);
  const fit = clamp(Math.max(LEAST_SEEN, headroom) / seen, 0, 1);
  const stage = stageOf(fit * fullHeight);
  const { left, top, width, height } = stage;

  const from = (share: number) => ({ top: top + share * height, height: (1 - share) * height });
  const shrunk = (share: number) => seated.pot.y - (seated.pot.y - share) * seated.pot.scale;
  return {
    scene,
    /** The stage at its own size; it is drawn at `fit` times that, about his feet. */
    drawn: {
      box: stageOf(fullHeight),
      fit,
      origin: [(fullHeight * ASPECT) / 2, fullHeight * (1 - footMargin), 0],
    },
    stage,
    head,
    figure: { left, width: POT_FROM * width, ...from(head.crown) },
    pot: {
      left: left + POT_FROM * width,
      width: Math.max(48, (1 - POT_FROM) * width),
      ...from(shrunk(potFlowerBox.top)),
    },
    potMiddle: left + seated.pot.x * width,
    potRim: top + shrunk(WYLA_POT_STILL_BOX.y / LIVE_CANVAS.height) * height,
  };
}
