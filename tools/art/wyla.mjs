/*
 * Bundles the painting code in memory, loads it into a browser page and calls its painters there
 * by name. The pictures come back to Node as base 64: a still goes through ffmpeg into the assets,
 * while a clip comes as a list of patches that animatedWebp joins into one file. Names on the
 * command line choose what is painted, and with none everything is.
 */
import { build } from "esbuild";
// Paints the companion's clips and stills: node --import tsx tools/art/wyla.mjs [clip | week-pose | stills]...
import { execFileSync } from "node:child_process";
import { mkdirSync, writeFileSync } from "node:fs";
import os from "node:os";
import path from "node:path";
import { chromium } from "playwright-core";
import { findBrowser } from "../findBrowser.ts";
import { animatedWebp } from "./wyla/animatedWebp.mjs";
import { CLIPS, WEEK_CLIPS } from "./wyla/clips.mjs";

os.setPriority(10);

/**
 * The keys must match those of STILLS in wyla/pictures.mjs, where the page looks them up; the
 * extension picks the codec in writeStill.
 */
const STILLS = {
  standing: "images/readiness/companion.png",
  standingClosed: "images/readiness/companion-closed.png",
  peeking: "images/readiness/companion-peek.png",
  peekingClosed: "images/readiness/companion-peek-closed.png",
  badge: "images/readiness/companion-badge.png",
  darkPot: "wyla3d-live/wyla-pot-dark.webp",
  withPot: "wyla3d-live/wyla-still.webp",
};
// Every fourth shade, those of his skin among them: the eye sees no steps, and a PNG shrinks by half.
const FEWER_SHADES = "lutrgb=r=4*trunc(val/4)+1:g=4*trunc(val/4)+1:b=4*trunc(val/4)+2";
const isWanted = (name) => process.argv.length === 2 || process.argv.includes(name);

function asset(name) {
  const file = path.join(import.meta.dirname, "../../assets", name);
  mkdirSync(path.dirname(file), { recursive: true });
  return file;
}

function writeStill(name, png) {
  const codec = name.endsWith(".png")
    ? `png -pred paeth -compression_level 9 -vf ${FEWER_SHADES}`
    : "libwebp -pix_fmt bgra -quality 80";
  // Split at spaces below, so no setting may hold one; the path is added after the split and may.
  const settings = `-v error -y -f image2pipe -c:v png -i - -c:v ${codec} -update 1 -f image2`;
  execFileSync("ffmpeg", [...settings.split(" "), asset(name)], { input: Buffer.from(png, "base64") });
}

function writeClip(name, clip, patches) {
  const file = animatedWebp(patches, clip);
  writeFileSync(asset(`wyla-video/wyla-${name}.webp`), file);
  console.log(`${name}: ${patches.length} frames, ${Math.round(file.length / 1000)} KB`);
}

const { outputFiles } = await build({
  entryPoints: [path.join(import.meta.dirname, "wyla/pictures.mjs")],
  bundle: true,
  write: false,
});
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
try {
  const page = await browser.newPage();
  await page.addScriptTag({ content: outputFiles[0].text });
  // The function is sent to the page as text and sees nothing of this scope, so both names travel
  // as its argument.
  const paint = (painter, name) =>
    page.evaluate((call) => globalThis[call.painter](call.name), { painter, name });

  if (isWanted("stills")) {
    for (const [name, file] of Object.entries(STILLS)) writeStill(file, await paint("paintStill", name));
  }
  for (const [name, clip] of Object.entries(CLIPS)) {
    if (isWanted(name)) writeClip(name, clip, await paint("filmClip", name));
  }
  for (const [name, clip] of Object.entries(WEEK_CLIPS)) {
    // The prefix tells the week's wave from the clip of the same name.
    if (!isWanted(`week-${name}`)) continue;
    writeClip(`week-${name}`, clip, await paint("filmWeekClip", name));
    writeStill(`wyla-video/wyla-week-${name}-still.webp`, await paint("paintWeekStill", name));
  }
} finally {
  await browser.close();
}
