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
