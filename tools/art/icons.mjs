// Draws the app's icons from its mark: node --import tsx tools/art/icons.mjs
import { writeFileSync } from "node:fs";
import { chromium } from "playwright-core";
import { findBrowser } from "../findBrowser.ts";

const inColour = { cream: "#FCEDDD", green: "#85B09D", orange: "#FEB34D" };
const inWhite = { cream: "#FFF", green: "#FFF", orange: "#FFF" };

// The same drawing as in src/core/waiting/VererazuLoadingMark.tsx: the system's splash hands over to that
// component, and any difference would show as a jump.
const mark = ({ cream, green, orange }) => `
  <g fill="none" stroke-width="9" stroke-linecap="round">
    <path d="${arc(66, 322)}" stroke="${cream}" />
    <path d="${arc(346, 402)}" stroke="${green}" />
    <path d="M 30 54 Q 50 82 70 54" stroke="${cream}" />
  </g>
  <circle cx="50" cy="43" r="8" fill="${orange}" />`;

function arc(from, to) {
  const point = (degrees) => {
    const angle = ((degrees - 90) * Math.PI) / 180;
    return `${50 + 41 * Math.cos(angle)} ${50 + 41 * Math.sin(angle)}`;
  };
  return `M ${point(from)} A 41 41 0 ${to - from > 180 ? 1 : 0} 1 ${point(to)}`;
}

const water = (corner = 0) => `
  <linearGradient id="water" x2="0" y2="1"><stop stop-color="#557F8C" /><stop offset="1" stop-color="#365662" /></linearGradient>
  <rect width="100" height="100" rx="${corner}" fill="url(#water)" />`;

// `share` is the mark's part of the picture's width. Android cuts the adaptive layers to their middle two
// thirds; the splash mark fills its picture because the launch cover sizes it the same way.
const icons = [
  { file: "icon.png", pixels: 1024, share: 0.7, colours: inColour, ground: water() },
  { file: "adaptive-foreground.png", pixels: 1024, share: 0.5, colours: inColour },
  { file: "adaptive-monochrome.png", pixels: 1024, share: 0.5, colours: inWhite },
  { file: "notification.png", pixels: 96, share: 0.96, colours: inWhite },
  { file: "splash-mark.png", pixels: 1024, share: 1, colours: inColour },
  { file: "../images/icon-calm.png", pixels: 216, share: 0.7, colours: inColour, ground: water() },
];
const site = { pixels: 96, share: 0.84, colours: inColour, ground: water(22) };

const browser = await chromium.launch({ ...findBrowser(), args: ["--disable-background-networking"] });
const page = await browser.newPage();
for (const { file, ...icon } of icons) {
  writeFileSync(new URL(`../../assets/icon/${file}`, import.meta.url), await draw(icon));
}
const picture = await draw(site);
await browser.close();

async function draw({ pixels, share, colours, ground = "" }) {
  const place = `translate(${50 - 50 * share} ${50 - 50 * share}) scale(${share})`;
  await page.setViewportSize({ width: pixels, height: pixels });
  await page.setContent(
    `<body style="margin:0"><svg viewBox="0 0 100 100" style="display:block">${ground}<g transform="${place}">${mark(colours)}</g></svg>`,
  );
  return page.screenshot({ omitBackground: true });
}

// Browsers ask for this one by themselves: a list of a single picture, which begins after 22 bytes.
const head = Buffer.from([0, 0, 1, 0, 1, 0, 96, 96, 0, 0, 1, 0, 32, 0, 0, 0, 0, 0, 22, 0, 0, 0]);
head.writeUInt32LE(picture.length, 14);
writeFileSync(new URL("../../public/favicon.ico", import.meta.url), Buffer.concat([head, picture]));
