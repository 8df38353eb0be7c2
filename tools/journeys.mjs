/** Runs the browser journeys whose file names begin with one of the given words, or all. */
import { spawnSync } from "node:child_process";
import { readdirSync } from "node:fs";
import { fileURLToPath } from "node:url";

const folder = fileURLToPath(new URL("../tests/browser/", import.meta.url));
const words = process.argv.slice(2);
const files = readdirSync(folder)
  .filter((name) => name.endsWith(".journey.ts"))
  .filter((name) => words.length === 0 || words.some((word) => name.startsWith(word)));
if (files.length === 0) throw new Error(`No journey begins with ${words.join(" or ")}.`);

const { status } = spawnSync(
  process.execPath,
  [
    "--import",
    "tsx",
    "--test",
    "--test-reporter=spec",
    "--test-concurrency=4",
    ...files.map((name) => folder + name),
  ],
  { stdio: "inherit" },
);
process.exit(status ?? 1);
