// Turns raw frames into the files the app bundles.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { stat } from "node:fs/promises";
import path from "node:path";

function ffmpeg(args) {
  const child = spawn("ffmpeg", ["-v", "error", "-y", ...args], { stdio: ["pipe", "inherit", "inherit"] });
  const done = once(child, "exit").then(([code]) => {
    if (code !== 0) throw new Error(`ffmpeg ended with ${code}`);
  });
  return { child, done };
}

const rawInput = ({ width, height }, fps) => [
  "-f",
  "rawvideo",
  "-pix_fmt",
  "rgba",
  "-s",
  `${width}x${height}`,
  "-r",
  String(fps),
  "-i",
  "-",
];

/** The best JPEG of the frame that stays within the limit. */
export async function writePoster(frame, file, limitInKilobytes) {
  for (let quality = 2; ; quality += 1) {
    const { child, done } = ffmpeg([
      ...rawInput(frame, 1),
      "-vf",
      "vflip,format=yuvj420p",
      "-q:v",
      String(quality),
      "-huffman",
      "optimal",
      "-frames:v",
      "1",
      "-update",
      "1",
      file,
    ]);
    child.stdin.end(frame.pixels);
    await done;
    const { size } = await stat(file);
    if (size <= limitInKilobytes * 1000) {
      console.log(`${path.basename(file)}: ${Math.round(size / 1000)} KB, quality ${quality}`);
      return;
    }
    if (quality === 31) throw new Error(`${file} does not fit into ${limitInKilobytes} KB`);
  }
}

function difference(a, b) {
  let sum = 0;
  for (let i = 0; i < a.length; i += 1) sum += Math.abs(a[i] - b[i]);
  return sum / a.length;
}

/** A silent loop. Fails when the step from the last frame back to the first is larger than the steps within. */
export async function writeFilm(studio, { seconds, fps, quality = 22 }, file) {
  const count = seconds * fps;
  const first = await studio.frame(0);
  const { child, done } = ffmpeg([
    ...rawInput(first, fps),
    "-vf",
    "vflip,scale=out_color_matrix=bt709:out_range=tv:flags=accurate_rnd+full_chroma_int,format=yuv420p",
    "-c:v",
    "libx264",
    "-preset",
    "slower",
    "-crf",
    String(quality),
    "-threads",
    "4",
    // Adaptive quantisation for dark, flat areas keeps gradients from breaking into bands.
    "-aq-mode",
    "3",
    "-aq-strength",
    "1.1",
    "-g",
    String(fps * 5),
    "-colorspace",
    "bt709",
    "-color_primaries",
    "bt709",
    "-color_trc",
    "bt709",
    "-color_range",
    "tv",
    "-movflags",
    "+faststart",
    "-an",
    file,
  ]);
  let previous = first;
  let largestStep = 0;
  for (let index = 0; index < count; index += 1) {
    const frame = index === 0 ? first : await studio.frame(index / count);
    if (index > 0) largestStep = Math.max(largestStep, difference(previous.pixels, frame.pixels));
    if (!child.stdin.write(frame.pixels)) await once(child.stdin, "drain");
    previous = frame;
  }
  child.stdin.end();
  await done;
  const seam = difference(previous.pixels, first.pixels);
  const { size } = await stat(file);
  console.log(
    `${path.basename(file)}: ${(size / 1e6).toFixed(2)} MB, ${seconds} s; largest step ${largestStep.toFixed(3)}, seam ${seam.toFixed(3)}`,
  );
  if (seam > largestStep * 1.1) throw new Error(`${file} jumps at its seam`);
}
