// Runs in the browser: paints the companion's pictures and hands them out in base 64.
import { paintPot } from "../flowers/pot.mjs";
import { createFigureBrush, ROBE, STONE } from "./brush.mjs";
import { CLIPS, WEEK_CLIPS } from "./clips.mjs";
import { FACE_HEIGHT, paintFigure } from "./figure.mjs";
import { EYE_ROW, paintHead, paintScarf } from "./head.mjs";
import { poseAt } from "./poseAt.mjs";
import { facing, REST } from "./poses.mjs";
import { oval } from "./shapes.mjs";

const FRAME_MS = 50;
const CLOTH_LAG_MS = 110;
const QUALITY = 0.7;
/** The codec's block. Patches that keep to its grid show no seam. */
const BLOCK = 16;

function createCanvas(width, height) {
  const canvas = Object.assign(document.createElement("canvas"), { width, height });
  return canvas.getContext("2d", { willReadFrequently: true });
}

/** Painted `fine` times as large and shrunk. */
export function picture(width, height, paint, { fine = 2, outline } = {}) {
  const large = createCanvas(fine * width, fine * height);
  large.scale(fine, fine);
  paint(createFigureBrush(large, outline));
  const small = createCanvas(width, height);
  small.imageSmoothingQuality = "high";
  small.drawImage(large.canvas, 0, 0, width, height);
  return small;
}

const encoded = ({ canvas }, type, quality) => canvas.toDataURL(type, quality).split(",")[1];

/**
 * Half of paintFigure's 720 by 1200 frame; picture paints at twice this size, so the large canvas
 * has that frame's own scale.
 */
export const clipFrame = (pose, earlier) =>
  picture(360, 600, (brush) => brush.at([0, 0], { scale: 0.5 }, () => paintFigure(brush, pose, earlier)));

/** The blocks in which two frames differ, or null. */
function changedBox(before, { data, width, height }) {
  if (!before) return { x: 0, y: 0, width, height };
  const [was, now] = [new Uint32Array(before.data.buffer), new Uint32Array(data.buffer)];
  let [left, top, right, bottom] = [width, height, -1, -1];
  for (let index = 0; index < now.length; index += 1) {
    if (was[index] === now[index]) continue;
    const [x, y] = [index % width, Math.floor(index / width)];
    [left, top, right, bottom] = [Math.min(left, x), Math.min(top, y), Math.max(right, x), y];
  }
  if (right < 0) return null;
  const [x, y] = [left - (left % BLOCK), top - (top % BLOCK)];
  // Out to the end of the block, but not past the frame. Changes from column 37 to 50 give x 32
  // and width 32; a last column of 355 would give 368 and stops at 360.
  const end = (last, limit) => Math.min(limit, last - (last % BLOCK) + BLOCK);
  return { x, y, width: end(right, width) - x, height: end(bottom, height) - y };
}

/** A clip as patches, each with what has changed and how long it stays. */
function film(clip) {
  const { ms = FRAME_MS } = clip;
  const patches = [];
  let [shown, shownPoses] = [null, ""];
  for (let time = 0; time < ms; time += FRAME_MS) {
    // At time 0 the second pose is asked for at -110, so poseAt must accept times before the
    // start.
    const poses = [poseAt(clip, time), poseAt(clip, time - CLOTH_LAG_MS)];
    // Equal poses paint equal pixels, so a rest skips the painting and only lengthens the last
    // patch.
    if (JSON.stringify(poses) !== shownPoses) {
      shownPoses = JSON.stringify(poses);
      const pixels = clipFrame(...poses).getImageData(0, 0, 360, 600);
      // Transparency is stored without loss, and 16 steps of it take half the room.
      for (let alpha = 3; alpha < pixels.data.length; alpha += 4) {
        // Done before the comparison, so that alpha differences lost in the rounding make no
        // patch. 0 and 255 stay exact; 100 becomes 102.
        pixels.data[alpha] = 17 * Math.round(pixels.data[alpha] / 17);
      }
      const box = changedBox(shown, pixels);
      shown = pixels;
      if (box) {
        const patch = createCanvas(box.width, box.height);
        patch.putImageData(pixels, -box.x, -box.y);
        patches.push({ ...box, ms: 0, webp: encoded(patch, "image/webp", QUALITY) });
      }
    }
    // The first frame has always made a patch, as changedBox returns the whole frame when there is
    // none before it. The sum is the clip's ms: in gaze, 3260 long, the frame at 3250 adds 10.
    patches.at(-1).ms += Math.min(FRAME_MS, ms - time);
  }
  return patches;
}

/** His eyes are at (466, 204) and (554, 204), with flat skin round them for the eyes that the app draws. */
function standing(brush, lids) {
  const [scale, head] = [1.12, 0.92];
  // paintFigure scales the head inside the body's scale, so this divides that out and leaves 0.92.
  const headSize = head / scale;
  // Undoes paintFigure's steps from the neck to the eye row: 204 + 80 * 0.92 + 20 * 1.12 = 300.
  // The stretch then lengthens him until the ground is at 1528.
  const neck = 204 + (FACE_HEIGHT - 20 - EYE_ROW) * head + 20 * scale;
  const stretch = (1528 - neck) / scale - (1131 - 312);
  const eyes = { eyeGap: 88 / head, eyeSize: 22.5 / head, flatRoundEyes: [32.5 / head, 30.5 / head] };
  brush.at([510 - 350 * scale, neck - 312 * scale], { scale }, () =>
    paintFigure(brush, { ...REST, ...eyes, headSize, stretch, lids }),
  );
}

/** Round the left edge, which his hand holds. His eyes are at (120, 462) and (407, 550). */
function peeking(brush, lids) {
  const scale = 2.7;
  const pose = { ...REST, lids, trail: -4, eyeGap: 300 / scale, eyeSize: 24.4, brows: 0.5, blush: 0.4 };
  brush.solid(new Path2D("M-60 700 H230 C300 900 190 1240 -60 1470 Z"), ROBE, { depth: 70, line: scale });
  // The head is moved up by EYE_ROW, so it turns about the point between the eyes: 150 to either
  // side at 17 degrees lands on the two places named above.
  brush.at([264, 506], { turn: 17, scale }, () => {
    brush.at([-8, FACE_HEIGHT - EYE_ROW], { scale: 0.9 }, () => paintScarf(brush, pose));
    brush.at([0, -EYE_ROW], {}, () => paintHead(brush, pose));
  });
  // From the lowest up, so that each finger overlaps the one below.
  for (const finger of [2, 1, 0]) {
    const shape = oval(finger === 1 ? 6 : -4, 900 + 62 * finger, 82, 40, 8 * finger - 8);
    brush.solid(shape, STONE, { depth: 18, shadow: 0.2, line: 2 });
  }
}

function pot(brush, dark) {
  brush.within(() => paintPot(brush.context));
  if (!dark) return;
  // Tints only what the pot has painted. The mode isn't restored, so nothing else should be
  // painted with this brush afterwards.
  brush.context.globalCompositeOperation = "source-atop";
  brush.fill(
    oval(180, 260, 400, 400),
    brush.linear(
      [40, 0],
      [340, 420],
      [
        [0, "#23404F30"],
        [1, "#14283870"],
      ],
    ),
  );
}

const STILLS = {
  standing: () => picture(1024, 1536, (brush) => standing(brush, 0), { fine: 1, outline: 4.4 }),
  standingClosed: () => picture(1024, 1536, (brush) => standing(brush, 1), { fine: 1, outline: 4.4 }),
  peeking: () => picture(663, 1486, (brush) => peeking(brush, 0), { fine: 1, outline: 4.4 }),
  peekingClosed: () => picture(663, 1486, (brush) => peeking(brush, 1), { fine: 1, outline: 4.4 }),
  // Puts the middle of the face, 120 above the neck at (350, 312), on (96, 101).
  badge: () =>
    picture(192, 192, (brush) =>
      brush.at([96 - 350 * 0.52, 101 - 192 * 0.52], { scale: 0.52 }, () =>
        paintFigure(brush, { ...REST, ...facing(0, 0, -4), blush: 0.5 }),
      ),
    ),
  darkPot: () => picture(360, 520, (brush) => pot(brush, true)),
  withPot: () =>
    picture(800, 1100, (brush) => {
      brush.context.drawImage(picture(360, 520, (own) => pot(own, false)).canvas, 430, 550);
      brush.at([-60.8, 4.06], { scale: 0.8914 }, () => paintFigure(brush, REST));
    }),
};

// The page's interface: wyla.mjs calls these by name, and what they return must survive the trip
// to Node, hence base 64 strings and plain objects.
Object.assign(globalThis, {
  filmClip: (name) => film(CLIPS[name]),
  filmWeekClip: (name) => film(WEEK_CLIPS[name]),
  paintStill: (name) => encoded(STILLS[name](), "image/png"),
  paintWeekStill: (name) =>
    encoded(
      picture(720, 1200, (brush) => paintFigure(brush, WEEK_CLIPS[name].from)),
      "image/png",
    ),
});
