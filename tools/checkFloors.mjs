/** Refuses an import from a higher floor of `src`, and any circle of imports; types count too. */
import { readdirSync, readFileSync } from "node:fs";
import { posix, sep } from "node:path";
import { fileURLToPath } from "node:url";

/** From the top. A folder imports only from those after it. */
const FLOORS = `
  app shell
  home onboarding settings
  chat
  account
  study
  readiness rooms protection prayer habits statistics planning garden
  companion
  campaigns guided
  cards
  timer intentions sound
  core platform`
  .trim()
  .split(/\s+/);

/** Pure modules of core that the device's modules use, so that there is one of each. */
const LENT_TO_PLATFORM = ["core/async/queue.ts", "core/state/listeners.ts"];

const IMPORT = /(?:\bfrom\s+|^import\s+|\b(?:import|require)\(\s*)"((?:@\/|\.\.?\/)[^"]+)"/gm;

const source = process.argv[2] ?? fileURLToPath(new URL("../src", import.meta.url));
const modules = new Set(
  readdirSync(source, { recursive: true })
    .map((path) => path.replaceAll(sep, "/"))
    .filter((path) => /\.tsx?$/.test(path) && path.includes("/")),
);
const imports = new Map([...modules].map((path) => [path, importsOf(path)]));

const faults = [...wrongFloors(), ...circles().map((circle) => `A circle: ${circle.join(" → ")}`)];
console.log(faults.length > 0 ? faults.join("\n") : `${modules.size} modules stand on their floors.`);
process.exitCode = faults.length > 0 ? 1 : 0;

function importsOf(path) {
  return [...readFileSync(`${source}/${path}`, "utf8").matchAll(IMPORT)].flatMap(([, name]) => {
    const base = name.startsWith("@/") ? name.slice(2) : posix.join(posix.dirname(path), name);
    // A browser's module gets its neighbours' twins, and its own phone's file for the types.
    const twins = /\.web\.tsx?$/.test(path) ? [".web.ts", ".web.tsx"] : [];
    const found = [...twins, ".ts", ".tsx"].map((end) => base + end);
    return found.find((other) => other !== path && modules.has(other)) ?? [];
  });
}

function wrongFloors() {
  const floorOf = (path) => FLOORS.indexOf(path.split("/")[0]);
  return [...imports].flatMap(([path, others]) => {
    if (floorOf(path) < 0) return [`${path} lies in a folder without a floor`];
    const isLent = (other) => path.startsWith("platform/") && LENT_TO_PLATFORM.includes(other);
    return others
      .filter((other) => floorOf(other) < floorOf(path) && !isLent(other))
      .map((other) => `${path} imports ${other} from a higher floor`);
  });
}

function circles() {
  const found = [];
  const done = new Set();
  const way = [];
  function visit(path) {
    if (way.includes(path)) return void found.push([...way.slice(way.indexOf(path)), path]);
    if (done.has(path)) return;
    way.push(path);
    new Set(imports.get(path)).forEach(visit);
    done.add(way.pop());
  }
  modules.forEach(visit);
  return found;
}
