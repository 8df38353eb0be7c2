/** The launch waits for the fonts, so the built page asks for them together with the app's code. */
import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const web = fileURLToPath(new URL("../dist/web/", import.meta.url));
const links = readdirSync(`${web}assets/assets/fonts`)
  .filter((name) => name.endsWith(".ttf"))
  .map(
    (name) =>
      `<link rel="preload" as="font" type="font/ttf" crossorigin href="/assets/assets/fonts/${name}" />`,
  );

const page = readFileSync(`${web}index.html`, "utf8");
writeFileSync(`${web}index.html`, page.replace("</head>", `${links.join("\n")}\n</head>`));
