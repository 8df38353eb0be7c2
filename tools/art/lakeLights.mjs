// Paints the five pictures that the lights on the lake are made of: node tools/art/lakeLights.mjs
// All but the core are white with their shape in the alpha channel, because the app tints them.
import { execFileSync } from "node:child_process";
import { fileURLToPath } from "node:url";

const WHITE = [255, 255, 255];
const FLAME = [255, 246, 226];

const bell = (distance, width) => Math.exp(-((distance / width) ** 2));

function smoothStep(from, to, value) {
  const t = Math.min(1, Math.max(0, (value - from) / (to - from)));
  return t * t * (3 - 2 * t);
}

/** The same number from 0 to 1 for the same arguments, so that a new painting changes nothing. */
function chance(a, b = 0) {
  const wave = Math.sin(a * 127.1 + b * 311.7) * 43758.5453;
  return wave - Math.floor(wave);
}

// Each shape gives the cover at a point; x and y run from -1 to 1, y downwards.

function glow(x, y) {
  const distance = Math.hypot(x, y);
  return (0.55 * bell(distance, 0.3) + 0.5 * bell(distance, 0.62)) * smoothStep(1, 0.62, distance);
}

function core(x, y) {
  const belly = 0.26;
  const isAbove = y < belly;
  const along = isAbove ? (belly - y) / 1.22 : (y - belly) / 0.7;
  const width = isAbove ? 0.9 * (1 - 0.5 * along ** 1.6) : 0.9;
  return smoothStep(1, 0.38, Math.hypot(x / Math.max(0.05, width), along));
}

const STREAKS = Array.from({ length: 21 }, (_, index) => {
  const down = ((index + 0.35 * chance(index, 1)) / 21) ** 1.25;
  return {
    x: (chance(index, 2) - 0.5) * (0.12 + 0.6 * down),
    y: -0.92 + 1.84 * down,
    width: (0.26 + 0.3 * chance(index, 3)) * (1 - 0.25 * down),
    height: 0.013 + 0.014 * down,
    strength: (0.7 + 0.3 * chance(index, 4)) * (1 - down) ** 1.25,
  };
});

function reflection(x, y) {
  const column = 0.3 * bell(x, 0.36) * ((1 - y) / 2) ** 1.8;
  const streaks = STREAKS.reduce(
    (sum, streak) =>
      sum + streak.strength * bell(x - streak.x, streak.width) * bell(y - streak.y, streak.height),
    0,
  );
  return (column + streaks) * smoothStep(1, 0.7, Math.abs(x)) * smoothStep(1, 0.9, Math.abs(y));
}

function ripple(x, y) {
  const distance = Math.hypot(x, y);
  const ring = bell(distance - 0.955, 0.022) + 0.22 * bell(distance - 0.92, 0.06);
  return ring * smoothStep(1, 0.975, distance);
}

function horizon(x, y) {
  const glimmer = bell(Math.hypot(x, y * 0.8), 0.3) + 0.55 * bell(x, 0.62) * bell(y, 0.34);
  return glimmer * smoothStep(1, 0.7, Math.hypot(x, y));
}

function paint(file, width, height, color, shape) {
  const pixels = Buffer.alloc(width * height * 4);
  for (let row = 0; row < height; row += 1) {
    for (let column = 0; column < width; column += 1) {
      const cover = Math.min(1, shape((2 * column) / (width - 1) - 1, (2 * row) / (height - 1) - 1));
      // Rounded by chance: a slow fall would otherwise show as rings.
      pixels.set([...color, Math.floor(cover * 255 + chance(column, row))], (row * width + column) * 4);
    }
  }
  const path = fileURLToPath(new URL(`../../assets/images/${file}`, import.meta.url));
  const raw = ["-f", "rawvideo", "-pix_fmt", "rgba", "-s", `${width}x${height}`, "-i", "-"];
  execFileSync("ffmpeg", ["-v", "error", "-y", ...raw, "-pred", "mixed", path], { input: pixels });
}

paint("lake-glow.png", 256, 256, WHITE, glow);
paint("lake-core.png", 96, 132, FLAME, core);
paint("lake-reflection.png", 128, 312, WHITE, reflection);
paint("lake-ripple.png", 512, 144, WHITE, ripple);
paint("lake-horizon.png", 64, 32, WHITE, horizon);
