/** The launch waits for the fonts and the first screen for its icons, so the built page asks for them together with the app's code. */
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const web = fileURLToPath(new URL("../dist/web/", import.meta.url));
const fonts = readdirSync(`${web}assets`, { recursive: true }).filter((path) => path.endsWith(".ttf"));
const isIcons = (path) => path.includes("MaterialCommunityIcons");

const links = fonts
  .filter((path) => path.startsWith("assets/fonts/") || isIcons(path))
  // The icons are many times as large, and must not hold up the texts.
  .map(
    (path) =>
      `<link rel="preload" as="font" type="font/ttf" crossorigin ${isIcons(path) ? 'fetchpriority="low" ' : ""}href="/assets/${path}" />`,
  );

const page = readFileSync(`${web}index.html`, "utf8");
writeFileSync(`${web}index.html`, page.replace("</head>", `${links.join("\n")}\n</head>`));
