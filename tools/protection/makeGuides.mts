/**
 * Makes the stand-in's two films of the permission guide, and writes their digests into the test
 * settings: `npx tsx tools/protection/makeGuides.mts`. Needs ffmpeg and a browser.
 */
import { execFileSync } from "node:child_process";
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { chromium } from "playwright-core";
import { guideDigests } from "../../tests/servers/services/protectionGuides";
import { findBrowser } from "../findBrowser";

/** Four pages of six seconds: a title, then its rows. A star marks the row to tap. */
const PAGES = {
  ar: [
    ["إمكانية الوصول", "تحسين الرؤية", "تحسين السمع", "*التطبيقات المثبتة", "إعدادات متقدمة"],
    ["التطبيقات المثبتة", "قارئ الشاشة", "*أوستريل", "المكبّر"],
    ["أوستريل", "*الخدمة: متوقفة", "الاختصار"],
    ["أوستريل", "*الخدمة: تعمل", "الاختصار"],
  ],
  en: [
    ["Accessibility", "Vision", "Hearing", "*Installed apps", "Advanced settings"],
    ["Installed apps", "Screen reader", "*Ostrel", "Magnifier"],
    ["Ostrel", "*Service: off", "Shortcut"],
    ["Ostrel", "*Service: on", "Shortcut"],
  ],
};

/**
 * Written into the style itself, so the page has no file to load. The path counts from the working
 * directory, which must be the project's root.
 */
const font = readFileSync("assets/fonts/Tajawal-Medium.ttf", "base64");
/**
 * Each row has a border from the start, white on white, so marking one changes colours only and
 * shifts nothing.
 */
const STYLE = `
  @font-face { font-family: app; src: url(data:font/ttf;base64,${font}) }
  body { margin: 0; padding: 24px; background: #f1f4f3; color: #172820; font: 26px app }
  h1 { margin: 56px 12px 36px; font: 38px app }
  p { margin: 14px 0; padding: 24px; border: 3px solid #fff; border-radius: 22px; background: #fff }
  .tapped { border-color: #326b57; background: #d8ece4 }`;

async function makeFilms(folder: string) {
  const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
  const page = await browser.newPage({ viewport: { width: 480, height: 720 } });
  for (const [language, pages] of Object.entries(PAGES)) {
    // Starts again at 0 for each language, so the second film's pictures overwrite the first's.
    // That works because both have four pages of three pictures, 0.png to 11.png.
    let frame = 0;
    for (const [title, ...rows] of pages) {
      // Each picture lasts two seconds: a page shows plain for two, then with its row marked for
      // four.
      for (const isTapped of [false, true, true]) {
        // The star is taken out of the text in every picture; only the class waits for `isTapped`.
        const list = rows.map(
          (row) => `<p class="${isTapped && row[0] === "*" ? "tapped" : ""}">${row.replace("*", "")}</p>`,
        );
        await page.setContent(
          `<style>${STYLE}</style><body dir="${language === "ar" ? "rtl" : "ltr"}"><h1>${title}</h1>${list.join("")}`,
        );
        // Without this wait a picture could be taken before the font is applied.
        await page.evaluate("document.fonts.ready");
        await page.screenshot({ path: join(folder, `${frame++}.png`) });
      }
    }
    // Twelve pictures of two seconds make the 24. The pixel format, which most players need, wants
    // even sides, as 480 by 720 has; `faststart` puts the index first, so that playing can begin
    // before all is loaded.
    const encoding = "-t 24 -r 10 -an -c:v libx264 -crf 27 -pix_fmt yuv420p -movflags +faststart".split(" ");
    // A rate of 1/2 holds each picture for two seconds, and `-y` replaces an earlier film without
    // asking.
    const input = ["-y", "-v", "error", "-framerate", "1/2", "-i", join(folder, "%d.png")];
    execFileSync("ffmpeg", [...input, ...encoding, `tests/servers/protection/${language}.mp4`]);
  }
  await browser.close();
}

const frames = mkdtempSync(join(tmpdir(), "ostrel-guides-"));
await makeFilms(frames);
rmSync(frames, { recursive: true });

const SETTINGS = "tools/testSettings.json";
const settings = JSON.parse(readFileSync(SETTINGS, "utf8"));
// Comes after the films are made, so the digests belong to the new ones. The other settings are
// written back with the values they had.
settings.EXPO_PUBLIC_PROTECTION_GUIDE_DIGESTS = guideDigests();
writeFileSync(SETTINGS, `${JSON.stringify(settings, null, 2)}\n`);
