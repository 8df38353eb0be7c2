// Turns raw frames into the files the app bundles.
import { spawn } from "node:child_process";
import { once } from "node:events";
import { stat } from "node:fs/promises";
import path from "node:path";

const POSTER_LIMIT = 250_000;
const FILM_LIMIT = 2_500_000;

/** Starts ffmpeg on raw frames from standard input, which arrive with their last row first. */
function encoder({ width, height }, fps, filters, settings, file, sound) {
  const input = `-v error -y -f rawvideo -pix_fmt rgba -s ${width}x${height} -r ${fps} -i -`.split(" ");
  if (sound) input.push("-i", path.join(import.meta.dirname, sound));
  const child = spawn("ffmpeg", [...input, ...`-vf vflip,${filters} ${settings}`.split(" "), file], {
    stdio: ["pipe", "inherit", "inherit"],
  });
  const done = once(child, "exit").then(([code]) => {
    if (code !== 0) throw new Error(`ffmpeg ended with ${code}`);
  });
  return { input: child.stdin, done };
}

/** The best JPEG of the frame that stays within the limit. */
export async function writePoster(frame, file) {
  for (let quality = 2; quality <= 31; quality += 1) {
    const settings = `-q:v ${quality} -huffman optimal -frames:v 1 -update 1`;
    const { input, done } = encoder(frame, 1, "format=yuvj420p", settings, file);
    input.end(frame.pixels);
    await done;
    const { size } = await stat(file);
    if (size > POSTER_LIMIT) continue;
    console.log(`${path.basename(file)}: ${Math.round(size / 1000)} KB, quality ${quality}`);
    return;
  }
  throw new Error(`${file} is too large at any quality`);
}

function difference(a, b) {
  let sum = 0;
  for (let i = 0; i < a.length; i += 1) sum += Math.abs(a[i] - b[i]);
  return sum / a.length;
}

const toVideoColours =
  "scale=out_color_matrix=bt709:out_range=tv:flags=accurate_rnd+full_chroma_int,format=yuv420p";
// The adaptive quantisation for dark, flat areas (aq-mode 3) keeps gradients from breaking into bands.
const filmSettings =
  "-c:v libx264 -preset slower -threads 4 -aq-mode 3 -aq-strength 1.1 -g 120 -movflags +faststart " +
  "-colorspace bt709 -color_primaries bt709 -color_trc bt709 -color_range tv";

/**
 * A loop fails when the step from its last frame back to the first is larger than the steps within. A film that
 * plays `once` ends on the moment 1 itself. Only a film with `sound`, a file, has a sound track.
 */
export async function writeFilm(studio, { seconds, fps, take, once: playsOnce, sound, crf = 22 }, file) {
  const first = await studio.frame(0, { take });
  const settings = `${filmSettings} -crf ${crf} ${sound ? "-c:a copy" : "-an"}`;
  const { input, done } = encoder(first, fps, toVideoColours, settings, file, sound);
  const steps = seconds * fps - (playsOnce ? 1 : 0);
  let previous = first;
  let largestStep = 0;
  for (let index = 0; index < seconds * fps; index += 1) {
    const frame = index === 0 ? first : await studio.frame(index / steps, { take });
    largestStep = Math.max(largestStep, difference(previous.pixels, frame.pixels));
    if (!input.write(frame.pixels)) await once(input, "drain");
    previous = frame;
  }
  input.end();
  await done;
  const seam = difference(previous.pixels, first.pixels);
  const { size } = await stat(file);
  console.log(
    `${path.basename(file)}: ${(size / 1e6).toFixed(2)} MB, ${seconds} s; ` +
      `largest step ${largestStep.toFixed(3)}, seam ${seam.toFixed(3)}`,
  );
  if (!playsOnce && seam > largestStep * 1.1) throw new Error(`${file} jumps at its seam`);
  if (size > FILM_LIMIT) throw new Error(`${file} is too large`);
}
