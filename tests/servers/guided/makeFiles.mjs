/** Makes the sound, the film and the covers of the stand-in's courses: `node makeFiles.mjs`. Needs ffmpeg. */
import { execFileSync } from "node:child_process";
import { fileURLToPath } from "node:url";

const root = fileURLToPath(new URL("../../../", import.meta.url));

function ffmpeg(name, ...options) {
  const target = `tests/servers/guided/files/${name}`;
  execFileSync("ffmpeg", ["-v", "error", "-y", ...options.flat(), "-bitexact", target], { cwd: root });
}

/** A soft bowl, struck every five seconds. */
function bowl(seconds) {
  const tone = "0.3*exp(-mod(t,5))*min(1,40*mod(t,5))*(sin(2*PI*220*t)+0.4*sin(2*PI*594*t))";
  return ["-f", "lavfi", "-i", `aevalsrc='${tone}':s=16000:d=${seconds}`];
}

const SOUND = ["-c:a", "aac", "-b:a", "12k", "-movflags", "+faststart"];
ffmpeg("short.m4a", bowl(20), SOUND);
ffmpeg("long.m4a", bowl(180), SOUND);

const clock = [
  "drawtext=fontfile=assets/fonts/BarlowCondensed-SemiBold.ttf",
  String.raw`text='0\:%{eif\:t\:d\:2}'`,
  "fontsize=120:fontcolor=0xFCEDDD:x=(w-tw)/2:y=(h-th)/2",
].join(":");
const picture = ["-f", "lavfi", "-i", `color=0x326B57:s=640x360:r=10:d=30,${clock}`];
ffmpeg("film.mp4", picture, bowl(30), ["-c:v", "libx264", "-g", "20", "-pix_fmt", "yuv420p"], SOUND);

/** Squares of the app's own scenes; `top` is the share of the picture's height above them. */
for (const [name, scene, top] of [
  ["lake", "mobile-background-loop-v2-poster-enhanced", 0.2],
  ["shore", "lake-shore-loop-poster", 0.25],
  ["desk", "woman-work-poster", 0.39],
  ["rain", "rain_man_seamless_v2-poster", 0.38],
]) {
  const square = `crop=iw:iw:0:ih*${top},scale=640:640`;
  ffmpeg(`${name}.jpg`, "-i", `assets/images/${scene}.jpg`, "-vf", square, "-q:v", "6");
}
