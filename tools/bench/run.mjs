/**
 * Runs the measurements of this folder (`*.bench.ts`, or those whose names are given) on the
 * app's own modules, with the same stand-ins for the phone that the unit tests use.
 */
import { readdirSync, rmSync } from "node:fs";
import { fileURLToPath, pathToFileURL } from "node:url";
import { build } from "esbuild";

const folder = fileURLToPath(new URL(".", import.meta.url));
const wanted = process.argv.slice(2);

for (const name of readdirSync(folder).filter((file) => file.endsWith(".bench.ts"))) {
  if (wanted.length > 0 && !wanted.some((part) => name.includes(part))) continue;
  // Inside the project, so that packages are found.
  const outfile = `${folder}${name}.mjs`;
  try {
    await build({
      entryPoints: [`${folder}${name}`],
      bundle: true,
      format: "esm",
      logLevel: "warning",
      outfile,
      packages: "external",
      platform: "node",
      resolveExtensions: [".fake.ts", ".ts", ".tsx"],
      target: "node20",
    });
    await import(pathToFileURL(outfile).href);
  } finally {
    rmSync(outfile, { force: true });
  }
}
