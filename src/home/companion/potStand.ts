import { LIVE_CANVAS, liveFrame } from "@/companion/figure/liveWyla";
import { potFlowerBox, WYLA_POT_STILL_BOX } from "@/companion/figure/potFlower";
import { sceneStandBody } from "@/companion/floating/companionSizes";
import { type CoverTransform, LAKE_VIDEO } from "@/core/background/getCoverTransform";

/** In pixels of the lake. */
const ISLET_STAND = { column: 360, feet: 927, height: 285 };
const ASPECT = LIVE_CANVAS.width / LIVE_CANVAS.height;
/** Where the pot's part of the stage begins. */
const POT_FROM = 0.56;
const TALLEST = 320;
/** Over a person's scene he keeps out of the way, at the side. */
const BESIDE_PERSON = { share: 0.17, margin: 16, floor: 0.7 };

export interface StandRoom {
  /** The lower edge of the timer. */
  top: number;
  /** The lowest line on which he may stand. */
  bottom: number;
}

export type PotStand = ReturnType<typeof potStand>;

/** Where the stage lies in the scene, with what can be touched and pointed at on it. */
export function potStand(
  transform: CoverTransform,
  room: StandRoom | null,
  isOnIslet: boolean,
  isReading: boolean,
) {
  const { scale, offsetX, offsetY } = transform;
  const scene = {
    width: LAKE_VIDEO.width * scale + 2 * offsetX,
    height: LAKE_VIDEO.height * scale + 2 * offsetY,
  };
  const stand = isOnIslet
    ? { feet: ISLET_STAND.feet * scale + offsetY, visible: ISLET_STAND.height * scale }
    : {
        feet: room?.bottom ?? BESIDE_PERSON.floor * scene.height,
        visible: BESIDE_PERSON.share * scene.height,
      };
  const { footMargin, seated } = liveFrame;
  const height = sceneStandBody({ stand, ceiling: room?.top ?? 0, footMargin, widest: TALLEST });
  const width = height * ASPECT;
  const left = isOnIslet ? ISLET_STAND.column * scale + offsetX - width / 2 : BESIDE_PERSON.margin;
  const top = stand.feet - height * (1 - footMargin);

  const { head } = isReading ? seated : liveFrame;
  const from = (share: number) => ({ top: top + share * height, height: (1 - share) * height });
  const shrunk = (share: number) => seated.pot.y - (seated.pot.y - share) * seated.pot.scale;
  return {
    scene,
    stage: { left, top, width, height },
    head,
    figure: { left, width: POT_FROM * width, ...from(head.top) },
    pot: {
      left: left + POT_FROM * width,
      width: Math.max(48, (1 - POT_FROM) * width),
      ...from(shrunk(potFlowerBox.top)),
    },
    potRim: top + shrunk(WYLA_POT_STILL_BOX.y / LIVE_CANVAS.height) * height,
  };
}
