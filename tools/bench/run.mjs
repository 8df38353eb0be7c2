import { build } from "esbuild";
/**
 * Runs the measurements of this folder (`*.bench.ts`, or those whose names are given) on the
 * app's own modules, with the same stand-ins for the phone that the unit tests use.
 *
 * A phone's engine has no JIT, so each runs a second time without one. Only those that measure
 * the built app (`*.browser.bench.ts`, `*.build.bench.ts`) run once; it is built for them first,
 * unless OSTREL_WEB names a build.
 */
import { execSync, spawnSync } from "node:child_process";
import { readdirSync, rmSync } from "node:fs";
import { availableParallelism, loadavg } from "node:os";
import { fileURLToPath } from "node:url";

const folder = fileURLToPath(new URL(".", import.meta.url));
const wanted = process.argv.slice(2);
const names = readdirSync(folder)
  .filter((name) => name.endsWith(".bench.ts"))
  .filter((name) => wanted.length === 0 || wanted.some((part) => name.includes(part)));
if (names.length === 0) throw new Error(`No measurement is named ${wanted.join(" or ")}.`);

const needsBuild = (name) => /\.(browser|build)\./.test(name);
if (names.some(needsBuild) && !process.env.OSTREL_WEB) execSync("npm run --silent build:test");
if (names.some((name) => name.includes(".build."))) execSync("npm run --silent build:android");

for (const name of names) {
  // Inside the project, so that packages are found.
  const outfile = `${folder}${name}.${process.pid}.mjs`;
  try {
    await build({
      entryPoints: [`${folder}${name}`],
      // The app's settings read the version there, an error report the window; both need a device.
      alias: {
        "expo-constants": `${folder}noConstants.ts`,
        "@/platform/view/window": `${folder}noWindow.ts`,
        "expo-router": `${folder}noScreens.ts`,
        "@expo/vector-icons/MaterialCommunityIcons": `${folder}noScreens.ts`,
      },
      loader: { ".webp": "empty", ".m4a": "empty" },
      bundle: true,
      format: "esm",
      logLevel: "warning",
      outfile,
      packages: "external",
      platform: "node",
      resolveExtensions: [".fake.ts", ".ts", ".tsx"],
      target: "node20",
    });
    report(linesOf([outfile]), needsBuild(name) ? [] : linesOf(["--jitless", "--no-expose-wasm", outfile]));
  } finally {
    rmSync(outfile, { force: true });
  }
}
console.log(`\nLoad of the machine: ${loadavg()[0].toFixed(1)} on ${availableParallelism()} cores`);

/** What a run wrote; a figure is its name and its value, with a tab between them. */
function linesOf(args) {
  const { status, stdout } = spawnSync(process.execPath, args, {
    encoding: "utf8",
    stdio: ["ignore", "pipe", "inherit"],
  });
  if (status !== 0) process.exitCode = 1;
  return stdout
    .trimEnd()
    .split("\n")
    .map((line) => line.split("\t"));
}

function report(lines, linesWithoutJit) {
  const slow = linesWithoutJit.filter((line) => line.length === 2);
  for (const [text, value] of lines) {
    if (value === undefined) {
      console.log(text);
      continue;
    }
    const beside = slow.length > 0 ? `   without a JIT ${slow.shift()[1].padStart(12)}` : "";
    console.log(`  ${text.padEnd(60)} ${value.padStart(12)}${beside}`);
  }
}
