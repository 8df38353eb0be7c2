// Makes the pictures and clips of the stand-in's packs anew, each named by its SHA-256:
//     node --import tsx tests/servers/packs/makeFiles.mjs
// It needs a browser, espeak-ng and ffmpeg.
import { execFileSync } from "node:child_process";
import { createHash } from "node:crypto";
import { mkdirSync, readFileSync, renameSync, rmSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { chromium } from "playwright-core";
import { findBrowser } from "../../../tools/findBrowser.ts";
import { drawings } from "./drawings.mjs";

/**
 * A word's place decides its format: even places become mp3, odd ones m4a, so "focus" is mp3 and
 * "patience" m4a. A word inserted in the middle changes the format of those after it.
 */
const WORDS = ["focus", "patience", "improve", "schedule", "knowledge", "achieve", "habit", "review"];

const folder = join(import.meta.dirname, "files");
// Names come from the contents, so a changed file would not overwrite its predecessor; without
// this the old ones would pile up.
rmSync(folder, { recursive: true, force: true });
mkdirSync(folder);

/** `make` writes the file; answers its id. */
async function keep(extension, make) {
  // The final name is known only once the bytes exist, hence a draft that is renamed. Its
  // extension matters already, since ffmpeg chooses the container by it.
  const draft = join(folder, `draft.${extension}`);
  await make(draft);
  const id = createHash("sha256").update(readFileSync(draft)).digest("hex");
  renameSync(draft, join(folder, `${id}.${extension}`));
  return id;
}

const clips = {};
for (const [index, word] of WORDS.entries()) {
  const format = index % 2 === 0 ? "mp3" : "m4a";
  const input = execFileSync("espeak-ng", ["-v", "en-us", "-s", "135", "--stdout", word]);
  // `-bitexact` keeps the encoder's own marks out of the file, which would otherwise change the
  // hash.
  const encode = (path) =>
    execFileSync("ffmpeg", ["-v", "error", "-i", "-", "-b:a", "40k", "-bitexact", path], { input });
  clips[word] = { id: await keep(format, encode), format };
}

const font = readFileSync(join(import.meta.dirname, "../../../assets/fonts/Tajawal-ExtraBold.ttf"), "base64");
const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const pictures = {};
try {
  for (const [name, { width, height, body }] of Object.entries(drawings)) {
    const page = await browser.newPage({ viewport: { width, height } });
    await page.setContent(`<style>@font-face { font-family: own; src: url(data:font/ttf;base64,${font}) }
      body { margin: 0; font-family: own } svg { display: block }</style>
      <svg width="${width}" height="${height}">${body}</svg>`);
    // A browser loads a font only when it is needed, and a screenshot taken too early would show a
    // substitute. The result is dropped because font objects cannot usefully be passed back from
    // the page.
    await page.evaluate(() => document.fonts.load("20px own").then(() => undefined));
    pictures[name] = {
      id: await keep("jpg", (path) => page.screenshot({ path, quality: 84 })),
      width,
      height,
    };
  }
} finally {
  await browser.close();
}

writeFileSync(join(import.meta.dirname, "files.json"), `${JSON.stringify({ pictures, clips }, null, 2)}\n`);
