/** Builds the app for browsers into `dist/web`, or into the folder that `OSTREL_WEB` names. */
import { spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { cpSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { basename, join, resolve } from "node:path";
import { fileURLToPath } from "node:url";
import "./install.mjs";

const root = fileURLToPath(new URL("..", import.meta.url));
const web = resolve(root, process.env.OSTREL_WEB ?? "dist/web");

const { status } = spawnSync("npx", ["expo", "export", "--platform", "web", "--output-dir", web], {
  cwd: root,
  stdio: "inherit",
  shell: process.platform === "win32",
});
if (status !== 0) process.exit(status ?? 1);
const page = join(web, "index.html");
writeFileSync(
  page,
  [postponeSharedCode, letWorkerStartFirst, preloadFonts, nameWorkersByContent].reduce(
    (html, change) => change(html),
    readFileSync(page, "utf8"),
  ),
);
leadImportsToSharedCode(join(web, "_expo/static/js/web"));
await compressFonts();

/** Only screens that are loaded later need it; `platform/sharedCode` finds it by this link. */
function postponeSharedCode(html) {
  return html.replace(
    /<script src="([^"]*\/__common-[^"]*)" defer><\/script>/,
    '<link id="shared-code" rel="prefetch" href="$1" />',
  );
}

/**
 * A worker's thread starts only while the page's is free. At a second visit the app's code is there at once,
 * and keeps the page busy so long that the databases, which the start waits for, would begin much later.
 */
function letWorkerStartFirst(html) {
  const scripts = /<script src="([^"]*)" defer><\/script>/g;
  const sources = [...html.matchAll(scripts)].map(([, source]) => source);
  const preloads = sources.map((source) => `<link rel="preload" as="script" href="${source}" />`);
  // What breaks off on its way is asked for again: without it the page would stay empty.
  const start = `
    <script>
      databaseWorkerStart.then(() => {
        const load = ([src, ...next]) => {
          const onload = () => next.length > 0 && load(next);
          const onerror = () => setTimeout(load, 3000, [src, ...next]);
          document.body.append(Object.assign(document.createElement("script"), { src, onload, onerror }));
        };
        load(${JSON.stringify(sources)});
      });
    </script>`;
  return html
    .replace(scripts, "")
    .replace("</head>", `${preloads.join("\n")}\n</head>`)
    .replace("</body>", `${start}\n</body>`);
}

/**
 * The target of an `import()` that a screen also imports outright lies in the shared code, and the bundler,
 * which counts on that being there, gives it no address. Here it gets one that `platform/sharedCode` knows.
 */
function leadImportsToSharedCode(folder) {
  const find = (name) => readdirSync(folder).find((file) => file.startsWith(`${name}-`));
  if (!find("__common")) return;
  const sharedCode = readFileSync(join(folder, find("__common")), "utf8");
  // A module ends with its number and its dependencies, which are an object where it has an `import()`.
  const shared = new Set(
    [...sharedCode.matchAll(/\},(\d+),(?:\[.*\]|\{"0":.*\})\);$/gm)].map(([, id]) => id),
  );
  if (shared.size !== sharedCode.match(/^__d\(/gm)?.length) throw new Error("The shared code has a new form");

  const main = join(folder, find("main"));
  const code = readFileSync(main, "utf8").replace(/\{"0":[\d":,nul]*"paths":\{.*\}\}(?=\);$)/gm, (text) => {
    const { paths, ...dependencies } = JSON.parse(text);
    for (const id of Object.values(dependencies)) if (shared.has(String(id))) paths[id] = "shared-code";
    return JSON.stringify({ ...dependencies, paths });
  });
  writeFileSync(main, code);
}

/**
 * The start waits for the database worker, and a browser would ask the server for each of its files anew.
 * At an address that changes with them it keeps them, like the app's own code. What is started later keeps
 * the address that never changes: an open page may outlive its version.
 */
function nameWorkersByContent(html) {
  const workers = join(web, "workers");
  const files = readdirSync(workers, { recursive: true }).map((path) => join(workers, path));
  const hash = createHash("md5");
  for (const file of files.toSorted()) if (statSync(file).isFile()) hash.update(readFileSync(file));
  const address = `/_expo/static/workers-${hash.digest("hex")}/`;
  cpSync(workers, join(web, address), { recursive: true });
  return html.replace('"/workers/', `"${address}`);
}

/**
 * The launch waits for the fonts and the first screen for its icons. Unpacking them is work for the
 * page's thread, which has nothing else to do while the app's code is on its way.
 */
function preloadFonts(html) {
  const fonts = findFonts();
  const texts = fonts.filter((path) => path.startsWith("assets/fonts/"));
  const icons = fonts.find((path) => path.includes("MaterialCommunityIcons"));
  const faces = texts.map((path) => [basename(path).split(".")[0], `url("/assets/${path}")`]);

  // `platform/fonts` finds the faces by their names. An icon is drawn at once if a rule stands under that id.
  // Otherwise it waits for the font by itself, and stays empty for good when that fails.
  const loading = `
    <link rel="preload" as="font" type="font/ttf" crossorigin fetchpriority="low" href="/assets/${icons}" />
    <style id="expo-generated-fonts">@font-face { font-family: material-community; src: url("/assets/${icons}") }</style>
    <script>
      for (const [family, source] of ${JSON.stringify(faces)}) {
        const face = new FontFace(family, source);
        document.fonts.add(face);
        face.load().catch(() => document.fonts.delete(face));
      }
      // A browser never asks again for a rule's font that broke off on its way.
      document.fonts.load("1px material-community").catch(function load() {
        const face = new FontFace("material-community", 'url("/assets/${icons}")');
        face.load().then(
          () => document.fonts.add(face),
          () => setTimeout(load, 3000),
        );
      });
    </script>`;

  return html.replace("</head>", `${loading}\n</head>`);
}

/**
 * To a third of their size, which saves a slow line 20 seconds. A browser knows a font's format by its
 * first bytes, so their addresses stay.
 */
async function compressFonts() {
  const { default: compress } = await import("wawoff2/compress.js");
  for (const path of findFonts()) {
    const file = join(web, "assets", path);
    writeFileSync(file, await compress(readFileSync(file)));
  }
}

function findFonts() {
  return readdirSync(join(web, "assets"), { recursive: true }).filter((path) => path.endsWith(".ttf"));
}
