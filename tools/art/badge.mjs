// Draws the companion's face for round badges: node --import tsx tools/art/badge.mjs
import { fileURLToPath } from "node:url";
import { chromium } from "playwright-core";
import { findBrowser } from "../findBrowser.ts";
import { stoneFigure } from "./stoneFigure.mjs";

const PIXELS = 192;

const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage({ viewport: { width: PIXELS, height: PIXELS } });
// The 100 units of the view box fill the 192 pixels, 1.92 to a unit; a body margin would push the
// figure out of the picture.
await page.setContent(
  `<body style="margin:0"><svg viewBox="0 0 100 100" style="display:block">${stoneFigure}</svg>`,
);
const path = fileURLToPath(new URL("../../assets/images/readiness/companion-badge.png", import.meta.url));
// Without the page's white background, what the figure leaves unpainted stays transparent.
await page.screenshot({ path, omitBackground: true });
await browser.close();
