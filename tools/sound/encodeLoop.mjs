import { spawnSync } from "node:child_process";
import { fileURLToPath } from "node:url";
import { peak } from "./signal.mjs";

const LOUDNESS = -22;
const FRAME = 1024;

/**
 * Brings a stereo loop of whole AAC frames to the common loudness, writes it and measures what comes
 * back out of the file. 48 kHz is what phones play at, so nothing is resampled at the seam.
 */
export function encodeLoop([left, right], rate, file) {
  const path = fileURLToPath(file);
  const raw = ["-f", "f32le", "-ar", rate, "-ac", 2, "-i", "-"];
  const sound = interleaved(left, right);
  const gain = 10 ** ((LOUDNESS - loudness(raw, bytesOf(sound))) / 20);
  const lap = bytesOf(sound.map((x) => x * gain));

  // A frame only sounds right after the one before it. So the loop is encoded three times in a row, the
  // middle lap is kept, and its last frame goes in front as well, to be decoded but not heard.
  const laps = ffmpeg(
    [...raw, "-c:a", "aac", "-b:a", "152k", "-f", "adts", "-"],
    Buffer.concat([lap, lap, lap]),
  );
  const count = left.length / FRAME;
  const frames = adtsFrames(laps.stdout).slice(count + 1, 2 * count + 1);
  const unheard = ["-itsoffset", -FRAME / rate, "-f", "aac", "-i", "-", "-avoid_negative_ts", "disabled"];
  ffmpeg(
    [...unheard, "-c", "copy", "-movie_timescale", rate, "-y", path],
    Buffer.concat([frames.at(-1), ...frames]),
  );

  const heard = ffmpeg(["-i", path, "-f", "f32le", "-"]).stdout;
  const decoded = new Float32Array(heard.buffer, heard.byteOffset, heard.length / 4);
  return {
    seconds: decoded.length / 2 / rate,
    loudness: loudness(raw, heard),
    peakDb: Number((20 * Math.log10(peak(decoded))).toFixed(1)),
    calmerThanSeam: calmerThanSeam(decoded),
  };
}

/** A stereo sound that plays once, at a loudness of its own. */
export function encodeOnce([left, right], rate, file, wanted) {
  const raw = ["-f", "f32le", "-ar", rate, "-ac", 2, "-i", "-"];
  const sound = interleaved(left, right);
  const gain = 10 ** ((wanted - loudness(raw, bytesOf(sound))) / 20);
  const aac = ["-c:a", "aac", "-b:a", "96k", "-movflags", "+faststart", "-y", fileURLToPath(file)];
  ffmpeg([...raw, ...aac], bytesOf(sound.map((x) => x * gain)));
  return { seconds: left.length / rate, peakDb: Number((20 * Math.log10(peak(sound) * gain)).toFixed(1)) };
}

function interleaved(left, right) {
  const sound = new Float32Array(left.length * 2);
  left.forEach((x, i) => sound.set([x, right[i]], i * 2));
  return sound;
}

function bytesOf(sound) {
  return Buffer.from(sound.buffer, sound.byteOffset, sound.byteLength);
}

function ffmpeg(options, input) {
  const run = spawnSync("ffmpeg", ["-hide_banner", "-nostats", ...options.map(String)], {
    input,
    maxBuffer: 2 ** 28,
  });
  if (run.status !== 0) throw new Error(run.error?.message ?? run.stderr.toString());
  return run;
}

function adtsFrames(stream) {
  const frames = [];
  for (let at = 0; at < stream.length; at += frames.at(-1).length) {
    const length = ((stream[at + 3] & 3) << 11) | (stream[at + 4] << 3) | (stream[at + 5] >> 5);
    frames.push(stream.subarray(at, at + length));
  }
  return frames;
}

function loudness(raw, sound) {
  const report = ffmpeg([...raw, "-af", "ebur128", "-f", "null", "-"], sound).stderr.toString();
  return Number(report.slice(report.lastIndexOf("Summary:")).match(/I:\s+(-?[\d.]+) LUFS/)[1]);
}

/** The share of all milliseconds with a smaller kink in the wave than the seam has: near 1 is a click. */
function calmerThanSeam(decoded) {
  const length = decoded.length / 2;
  const at = (i) => decoded[2 * ((i + length) % length)];
  const kink = (centre) => {
    let most = 0;
    for (let i = centre - 24; i < centre + 24; i += 1) {
      const bend = at(i - 2) - 4 * at(i - 1) + 6 * at(i) - 4 * at(i + 1) + at(i + 2);
      most = Math.max(most, Math.abs(bend));
    }
    return most;
  };
  const seam = kink(0);
  const places = Array.from({ length: length / 48 - 1 }, (_, k) => kink((k + 1) * 48));
  return Number((places.filter((x) => x < seam).length / places.length).toFixed(3));
}
