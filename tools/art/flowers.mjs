/*
 * Bundles the painting code, runs it in a headless browser page, and turns the PNGs it returns
 * into WebP files with ffmpeg. The pot and the growth stages are painted on every run, the flowers
 * for the species named on the command line or else for all. Afterwards three TypeScript modules
 * are written that list the pictures for the app. These always cover every species, so a run for
 * one species relies on the files of the others being there already. An error while painting ends
 * the run before the lists are touched.
 */
import { build } from "esbuild";
// Paints the garden's pictures and lists them for the app: node --import tsx tools/art/flowers.mjs [species]...
import { execFileSync } from "node:child_process";
import { mkdirSync, writeFileSync } from "node:fs";
import { createRequire } from "node:module";
import os from "node:os";
import path from "node:path";
import { chromium } from "playwright-core";
import { findBrowser } from "../findBrowser.ts";

// A higher number means a lower priority, and on Unix-like systems the browser and ffmpeg started
// below inherit it.
os.setPriority(10);

/**
 * Node can load this TypeScript file only through the `tsx` hook in the command above.
 */
const { FLOWER_SPECIES } = createRequire(import.meta.url)("../../src/garden/model/flowerSpecies.ts");
const COLORS = ["light", "alt", "pearl"];
const STAGES = ["seed", "sprout", "leaves", "bud"];
const FRAMES = 12;
const GROWTH = "images/focus-growth";
const root = path.join(import.meta.dirname, "../..");
const chosen = process.argv.length > 2 ? process.argv.slice(2) : FLOWER_SPECIES;

/** One PNG becomes the file; several are numbered from 1 by the pattern in its name. */
function writeWebp(name, ...pictures) {
  const file = path.join(root, "assets", name);
  mkdirSync(path.dirname(file), { recursive: true });
  // As RGB: the encoder's own conversion keeps the black of clear pixels out of the edges.
  const settings = "-v error -y -f image2pipe -c:v png -i - -c:v libwebp -pix_fmt bgra -quality 76 -f image2";
  // The PNGs are joined end to end in one buffer, and ffmpeg's `image2pipe` splits them into
  // frames again.
  const input = Buffer.concat(pictures.map((picture) => Buffer.from(picture, "base64")));
  execFileSync("ffmpeg", [...settings.split(" "), file], { input });
}

const { outputFiles } = await build({
  entryPoints: [path.join(import.meta.dirname, "flowers/pictures.mjs")],
  bundle: true,
  write: false,
});
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
try {
  const page = await browser.newPage();
  await page.addScriptTag({ content: outputFiles[0].text });
  writeWebp("wyla3d-live/wyla-pot-light.webp", await page.evaluate(() => globalThis.paintPot()));
  const stages = await page.evaluate(() => globalThis.paintStages());
  for (const stage of STAGES) writeWebp(`${GROWTH}/flowers/stages/${stage}.webp`, stages[stage]);

  for (const species of chosen) {
    const silhouette = await page.evaluate((name) => globalThis.paintSilhouette(name), species);
    writeWebp(`${GROWTH}/flowers/${species}/silhouette.webp`, silhouette);
    for (const color of COLORS) {
      // `evaluate` hands over a single argument, so the two travel in an array and are spread in
      // the page.
      const painted = await page.evaluate(
        (wanted) => globalThis.paintLook(...wanted),
        [{ species, color }, FRAMES],
      );
      const folder = `${GROWTH}/flowers/${species}/${color}`;
      // ffmpeg replaces `%d` with 1, 2 and so on. The lists below name the numbers 1 to 11, so
      // `bloom` has to supply that many.
      writeWebp(`${folder}/%d.webp`, ...painted.bloom);
      writeWebp(`${folder}/dew.webp`, painted.dew);
      writeWebp(`${folder}/portrait.webp`, painted.portrait);
      writeWebp(`${folder}/portrait-dew.webp`, painted.portraitDew);
      writeWebp(`${GROWTH}/islet/${species}/${color}.webp`, painted.islet);
    }
    console.log(species);
  }
} finally {
  await browser.close();
}

const MADE = "// Written by tools/art/flowers.mjs.";
/**
 * Gives source text, not a picture: the `require` runs in the app, not here.
 */
const asset = (name) => `require("@assets/${GROWTH}/${name}.webp")`;
const bySpecies = (entry) =>
  FLOWER_SPECIES.map(
    (species) =>
      `${species}: onFirstUse({\n${COLORS.map((color) => `${color}: () => ${entry(`${species}/${color}`)},`).join("\n")} }),`,
  ).join("\n");

function manifest(name, about, frameNumbers) {
  function frameSet(look) {
    // An array put into a template string is joined with commas, which makes these entries valid
    // elements of the written array. The stages below rely on the same.
    const frames = frameNumbers.map((number) => asset(`flowers/${look}/${number}`));
    const [dew, portrait, portraitDew] = ["dew", "portrait", "portrait-dew"].map((still) =>
      asset(`flowers/${look}/${still}`),
    );
    // A look is `species/color`, but the silhouette is shared by all colours, so only the first
    // part is used.
    const silhouette = asset(`flowers/${look.split("/")[0]}/silhouette`);
    return `({ bloom: [stages.bud, ${frames}], dew: ${dew}, portrait: ${portrait}, portraitDew: ${portraitDew}, silhouette: ${silhouette} })`;
  }
  return `${MADE}
    import type { FlowerFrameManifest } from "./flowerFrameSet";
    import { onFirstUse } from "./onFirstUse";

    const stages = { ${STAGES.map((stage) => `${stage}: ${asset(`flowers/stages/${stage}`)}`)} };

    /** ${about} */
    export const ${name}: FlowerFrameManifest = { stages, species: { ${bySpecies(frameSet)} } };`;
}

const lists = {
  "src/garden/art/flowerFrames.ts": manifest(
    "flowerFrames",
    "Too long a list for the app's start: only `useFlowerFrames` loads it.",
    Array.from({ length: FRAMES - 1 }, (_, index) => index + 1),
  ),
  "src/garden/art/flowerStills.ts": manifest(
    "flowerStills",
    "Every picture but the frames between the bud and the open flower.",
    [FRAMES - 1],
  ),
  "src/garden/meadow/isletSprites.ts": `${MADE}
    import { onFirstUse } from "@/garden/art/onFirstUse";
    import type { MeadowArt } from "./meadowArt";

    export const isletSprites: MeadowArt["sprites"] = { ${bySpecies((look) => asset(`islet/${look}`))} };`,
};
for (const [file, text] of Object.entries(lists)) writeFileSync(path.join(root, file), text);
// The text above is put together without regard to layout, so the formatter runs once all three
// files exist.
execFileSync("npx", ["oxfmt", ...Object.keys(lists)], { cwd: root });
