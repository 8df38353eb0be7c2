import { LIVE_CANVAS } from "./liveWyla";
import { VIDEO_WYLA_CANVAS, videoWylaBox } from "./videoWylaBox";

/** In pixels of a clip; the sprout stands on top of the head. */
const HALF_WIDTH = 132;
const CROWN_ABOVE = 174;

function headAt(x: number, y: number) {
  const { width, height } = LIVE_CANVAS;
  const clip = videoWylaBox(width, height);
  const unit = clip.width / VIDEO_WYLA_CANVAS.source.width;
  return {
    x: (clip.left + x * unit) / width,
    y: (clip.top + y * unit) / height,
    halfWidth: (HALF_WIDTH * unit) / width,
    crown: (clip.top + (y - CROWN_ABOVE) * unit) / height,
  };
}

/** The head as the clips paint it, in fractions of the stage: what a halo rings and a bubble keeps clear of. */
export const paintedHeads = { standing: headAt(350, 192), seated: headAt(263, 491) };
