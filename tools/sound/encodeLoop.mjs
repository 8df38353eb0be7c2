import { spawnSync } from "node:child_process";
import { fileURLToPath } from "node:url";
import { peak } from "./signal.mjs";

const LOUDNESS = -22;

/**
 * Brings a stereo loop to the common loudness, writes it as AAC and measures what comes back out of
 * the file. AAC in an MP4 container carries the exact length, so players cut off the encoder's padding;
 * 48 kHz is what phones play at, so nothing is resampled at the seam.
 */
export function encodeLoop([left, right], rate, file) {
  const path = fileURLToPath(file);
  const raw = ["-f", "f32le", "-ar", rate, "-ac", 2, "-i", "-"];
  const sound = new Float32Array(left.length * 2);
  left.forEach((x, i) => sound.set([x, right[i]], i * 2));

  const gain = 10 ** ((LOUDNESS - loudness(raw, sound)) / 20);
  sound.forEach((x, i) => (sound[i] = x * gain));
  ffmpeg([...raw, "-c:a", "aac", "-b:a", "152k", "-movie_timescale", rate, "-y", path], sound);

  const bytes = ffmpeg(["-i", path, "-f", "f32le", "-"]).stdout;
  const decoded = new Float32Array(bytes.buffer, bytes.byteOffset, bytes.length / 4);
  return {
    seconds: decoded.length / 2 / rate,
    loudness: loudness(raw, decoded),
    peakDb: decibels(peak(decoded)),
    seamDb: errorAt(0, sound, decoded),
    elsewhereDb: errorAt(sound.length / 2, sound, decoded),
  };
}

function ffmpeg(options, sound) {
  const input = sound && Buffer.from(sound.buffer, sound.byteOffset, sound.byteLength);
  const run = spawnSync("ffmpeg", ["-hide_banner", "-nostats", ...options.map(String)], {
    input,
    maxBuffer: 2 ** 28,
  });
  if (run.status !== 0) throw new Error(run.error?.message ?? run.stderr.toString());
  return run;
}

function loudness(raw, sound) {
  const report = ffmpeg([...raw, "-af", "ebur128", "-f", "null", "-"], sound).stderr.toString();
  return Number(report.slice(report.lastIndexOf("Summary:")).match(/I:\s+(-?[\d.]+) LUFS/)[1]);
}

/** What the encoder changed in the 20 ms round a place, against the sound there. A click would exceed 0. */
function errorAt(centre, sound, decoded) {
  let error = 0;
  let power = 0;
  for (let i = centre - 960; i < centre + 960; i += 1) {
    const k = (i + sound.length) % sound.length;
    error += ((decoded[k] ?? 0) - sound[k]) ** 2;
    power += sound[k] ** 2;
  }
  return decibels(Math.sqrt(error / power));
}

function decibels(x) {
  return Number((20 * Math.log10(x)).toFixed(1));
}
