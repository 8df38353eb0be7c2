import { clamp } from "@/core/clamp";

export const FOCUS_BAND_MIN_BODY = 96;

export function companionScale(width: number, height: number, fontScale: number): number {
  return width < 600 || height < 700 || fontScale > 1.3 ? 0.72 : 1;
}

/** The standing figure's height on a page. */
export function helpBodyHeight(page: { height: number; footer: number; top: number; scale: number }): number {
  return clamp(0.4 * (page.height - page.footer - page.top), 110, 210) * page.scale;
}

interface SceneStand {
  /** How high the figure is meant to show, and the line of its feet. */
  stand: { visible: number; feet: number };
  ceiling: number;
  /** The share of the stage that lies below the feet. */
  footMargin: number;
  widest: number;
}

/** The height of the stage in a scene: lower under a low ceiling, but never too small to be seen. */
export function sceneStandBody({ stand, ceiling, footMargin, widest }: SceneStand): number {
  const visible = Math.min(stand.visible, stand.feet - ceiling);
  return Math.min(widest, Math.max(FOCUS_BAND_MIN_BODY, visible / (1 - footMargin)));
}

/** The height of a figure in a scene of that height without a place of its own for it. */
export function focusCompanionBody(span: number, widest: number): number {
  return Math.min(widest, clamp(0.16 * span, FOCUS_BAND_MIN_BODY, 180));
}

/** The height of a figure that has the scene to itself. */
export function focusClearBody(height: number): number {
  return clamp(0.34 * height, 130, 280);
}

interface Figure {
  /** The height that it has where there is room enough. */
  nominal: number;
  /** The share of its height that lies below the feet. */
  footMargin?: number;
}

/** The height of a figure between two lines of the scene; null where it would be too small to be seen. */
export function focusBandBody({
  floorTop,
  floor,
  tools,
  nominal,
  footMargin = 0,
}: Figure & { floorTop: number; floor: number; tools: number }): number | null {
  const band = floor - floorTop - tools;
  return band < FOCUS_BAND_MIN_BODY ? null : Math.min(nominal, band / (1 - footMargin));
}

/** He leaves the round's ring for the shore only where he shows clearly larger there. */
const SHORE_MIN_GAIN = 1.15;

interface Band {
  top: number;
  bottom: number;
}

/** Where in the scene the figure stands, and how tall; null where it has no room. */
export function focusStand<Place extends Band>({
  ring,
  shore,
  preferRing = false,
  ...figure
}: Figure & { ring: Place; shore?: Place | null; preferRing?: boolean }):
  | (Place & { place: "ring" | "shore"; body: number })
  | null {
  const bodyIn = ({ top, bottom }: Band) =>
    focusBandBody({ ...figure, floorTop: top, floor: bottom, tools: 0 });
  const ringBody = bodyIn(ring);
  const shoreBody = shore ? bodyIn(shore) : null;
  const staysAtRing = ringBody !== null && (preferRing || (shoreBody ?? 0) < SHORE_MIN_GAIN * ringBody);
  if (shore && shoreBody !== null && !staysAtRing) return { ...shore, place: "shore", body: shoreBody };
  return ringBody === null ? null : { ...ring, place: "ring", body: ringBody };
}
