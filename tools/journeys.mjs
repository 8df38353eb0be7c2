/** Runs the browser journeys whose file names begin with one of the given words, or all. */
import { spawnSync } from "node:child_process";
import { readdirSync, readFileSync } from "node:fs";
import { fileURLToPath } from "node:url";

const folder = fileURLToPath(new URL("../tests/browser/", import.meta.url));
const words = process.argv.slice(2);
const files = readdirSync(folder)
  .filter((name) => name.endsWith(".journey.ts"))
  .filter((name) => words.length === 0 || words.some((word) => name.startsWith(word)));
// The long ones first, so that none is left to run alone at the end.
const length = (name) => {
  const text = readFileSync(folder + name, "utf8");
  return text.includes("isLong") ? Infinity : text.length;
};
files.sort((a, b) => length(b) - length(a));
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
